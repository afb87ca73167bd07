/*
 * Shows the switches for who may see a person's activity and hands each change to the sharing
 * store. The switches follow the store's record and keep no state of their own, so one moves only
 * when the server's answer has been accepted. A change is a function rather than a finished
 * record, because the store applies it to what the server holds at that moment. A failure appears
 * among the switches, or as a page notice if they have been closed meanwhile.
 */
import { useEffect } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useServersStore } from '@/core/servers/serversStore';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { SwitchLine } from '@/core/ui/SwitchLine';
import styles from './ActivitySharingControls.module.css';
import { useActivitySharingStore } from './activitySharingStore';

interface ActivitySharingControlsProps {
  /** One level below the heading that they stand under. */
  heading: 'h2' | 'h3';
}

/** Whether others see what this person plays and hears, and who of them. Every change goes to the server at once. */
export function ActivitySharingControls({ heading: Heading }: ActivitySharingControlsProps) {
  // The rest object keeps the store's `save` apart from the local one, which wraps it.
  const { sharing, ready, busy, error, load, ...store } = useActivitySharingStore();
  const isOpen = useIsOpen();
  const { servers, loaded } = useServersStore();
  const connected = useChatStore((state) => state.connected);
  // Before the first answer the switches show mere defaults: on, friends included, no servers.
  // While busy, the store ignores a further save, so a click would be lost.
  const disabled = !ready || busy;

  // Asks again after each reconnection, since the choice may have changed elsewhere in between.
  useEffect(() => {
    if (connected) void load();
  }, [connected, load]);

  async function save(change: Parameters<typeof store.save>[0]) {
    // A refused request does not throw here: the store catches it and keeps a message in `error`.
    // That is read from the store afterwards, as the `error` of this render dates from before the
    // save.
    await store.save(change);
    // Whoever has turned it off would go on to be seen.
    if (useActivitySharingStore.getState().error && !isOpen())
      showOnPage({
        title: 'Activity sharing may not have changed',
        body: 'Look in the settings who sees what you play.',
      });
  }
  const shareWithServer = (id: string, on: boolean) =>
    void save((now) => {
      // Taking the id out first keeps it from being listed twice: with a and b chosen, turning b
      // on gives a, b again, and turning it off leaves a.
      const others = now.serverIds.filter((serverId) => serverId !== id);
      return { ...now, serverIds: on ? [...others, id] : others };
    });

  return (
    <div className={styles.controls}>
      <SwitchLine
        label="Share my activity"
        on={sharing.enabled}
        disabled={disabled}
        onChange={(enabled) => void save((now) => ({ ...now, enabled }))}
      >
        <b className="grow">Share my activity</b>
      </SwitchLine>
      <p>
        Share detected games and supported apps, including Spotify, and titles or episodes you mark watched.
        Activity does not include collection details, ratings or notes. Your presence status stays unchanged.
        Detection stays local when sharing is off.
      </p>
      {error ? (
        <ErrorNote onRetry={() => void load()}>{error}</ErrorNote>
      ) : (
        !ready && <p role="status">Loading sharing preferences…</p>
      )}
      <Heading>Share in</Heading>
      <p>
        Your activity is visible to friends you allow or people who share a selected server with you, wherever
        they view your profile.
      </p>
      <SwitchLine
        label="Share activity with friends"
        on={sharing.friends}
        disabled={disabled}
        onChange={(friends) => void save((now) => ({ ...now, friends }))}
      >
        <span className="grow">Friends</span>
      </SwitchLine>
      {servers.map(({ id, name }) => (
        <SwitchLine
          key={id}
          label={`Share activity in ${name}`}
          on={sharing.serverIds.includes(id)}
          disabled={disabled}
          onChange={(on) => shareWithServer(id, on)}
        >
          <span className="grow cut">{name}</span>
        </SwitchLine>
      ))}
      {!loaded && <p>Open your server list to load available servers.</p>}
      {loaded && servers.length === 0 && <p>Join a server to add it to your audience.</p>}
      {!sharing.friends && sharing.serverIds.length === 0 && (
        <p>No audience selected. Nothing will be shared.</p>
      )}
    </div>
  );
}
