/*
 * Shows the current game ping as a toast with ways to join the friend's voice channel, write to
 * them or see the game's store button. The outer component decides whether there is anything to
 * show, and the inner one runs the actions. Joining and writing both wait for an answer, then
 * check that the toast is still open and that the person has not moved on, and only then dismiss
 * it and lead on. What fails is told in place of the subtitle.
 */
import { PING_SHOWN_MS, useGamePingStore } from '@/core/activity/gamePings';
import { onPageEvent } from '@/core/pageEvents';
import { isTabletAway } from '@/core/rooms/roomStore';
import { findServerOf } from '@/core/servers/serverLists';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { leadToConversation } from '@/core/social/leadToConversation';
import { Button } from '@/core/ui/Button';
import { useAction } from '@/core/ui/hooks/useAction';
import { requestOpenTarget } from '@/core/ui/openTarget';
import type { PersonSummary } from '@/core/wire/people';
import { SteamStoreButton } from '@/people/SteamStoreButton';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { ActivityToast } from './toasts/ActivityToast';

/** Tells that a friend has started a game which this person plays too. */
export function GamePingToast() {
  const ping = useGamePingStore((state) => state.ping);
  const wanted = useSettingsStore((state) => state.gameActivityNotifications);
  // A ping from another friend or for another game gets a new key and so a fresh toast, without
  // the error or running action of the last one.
  return ping && wanted && <Invitation key={`${ping.friend.id} ${ping.game}`} {...ping} />;
}

function Invitation({ friend, game }: { friend: PersonSummary; game: string }) {
  const { dismiss } = useGamePingStore.getState();
  const { error, run } = useAction();
  /** Where the friend talks, unless the person is there already. */
  const voiceChannelId = useVoiceStore(({ presence, channelId }) =>
    Object.keys(presence).find((id) => id !== channelId && presence[id]?.includes(friend.id)),
  );

  const joinVoice = (channelId: string) =>
    run(
      async (isOpen) => {
        // Compared again after the wait: null before and 'attic' after means that the person has
        // chosen a channel, and is left there.
        const { channelId: before } = useVoiceStore.getState();
        let hasTakenCall = false;
        const stopListening = onPageEvent('velmora:talk-begins', (talk) => {
          // Once a call has begun this stays true, whatever talk begins after it.
          hasTakenCall ||= talk === 'call';
        });
        // `finally` takes the listener away on failure too, else each failed press would leave one
        // behind.
        const serverId = await findServerOf(channelId).finally(stopListening);
        if (!serverId) throw new Error('The channel is gone.');
        // Whoever has joined another one meanwhile, or taken a call, stays there.
        if (!isOpen() || hasTakenCall || useVoiceStore.getState().channelId !== before) return;
        // Dismissed only now, since until here the toast may still have to show an error.
        dismiss();
        useVoiceInviteStore.setState({ invitedTo: channelId });
        useVoiceInviteStore.getState().go(serverId, channelId);
      },
      () => 'Could not join voice.',
    );

  const message = () =>
    run(
      async (isOpen) => {
        // Only putting the tablet away during the wait stops this. If it was away at the press
        // already, the conversation still opens.
        const wasAway = isTabletAway();
        const found = await leadToConversation(friend.id, (conversationId) => {
          // Whoever has put the tablet away meanwhile would write their steps there.
          if (!isOpen() || (isTabletAway() && !wasAway)) return;
          dismiss();
          requestOpenTarget({ type: 'dm', conversationId });
        });
        // Staying put in the callback above is no failure; only a missing result is.
        if (!found) throw new Error('There is no conversation.');
      },
      () => 'Could not open the conversation.',
    );

  return (
    <ActivityToast
      person={friend}
      kind="game"
      title={
        <>
          <b>{friend.displayName}</b> started {game}
        </>
      }
      subtitle={error ?? 'You play it too. Make it a game night.'}
      durationMs={PING_SHOWN_MS}
      onDismiss={dismiss}
    >
      {voiceChannelId && (
        <Button size="s" onClick={() => joinVoice(voiceChannelId)}>
          Join voice
        </Button>
      )}
      <Button size="s" onClick={message}>
        Message
      </Button>
      <SteamStoreButton game={game} compact />
    </ActivityToast>
  );
}
