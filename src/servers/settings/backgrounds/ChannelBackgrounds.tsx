/*
 * Lists a server's channels from the shared layout, one row each, with messages for loading,
 * failure and a server without channels. The rows edit that same layout, so a changed background
 * comes back here as a new value.
 */
import { serverLayout, useServerData } from '@/core/servers/serverLists';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ServerPageProps } from '../serverPages';
import { BackgroundRow } from './BackgroundRow';

export function ChannelBackgrounds({ server }: ServerPageProps) {
  const { state, value, reload } = useServerData(serverLayout, server.id);
  const { channels } = value;
  // Channels already at hand count in any state. If a reload fails with five of them present, the
  // error, the hint and all five rows show; while loading with none, there is only the status
  // line.
  const isKnown = state === 'ready' || channels.length > 0;
  return (
    <SettingsCard
      title="Channel Backgrounds"
      hint={
        isKnown &&
        "Give each text or voice channel its own background image. You can crop it before it's applied, and a dark overlay keeps names and messages easy to read. Still images only — no GIFs."
      }
    >
      {state === 'failed' && <ErrorNote onRetry={() => void reload()}>Could not load channels.</ErrorNote>}
      {!isKnown && state === 'loading' && (
        <p className="dim" role="status">
          Loading channels…
        </p>
      )}
      {state === 'ready' && channels.length === 0 && <p className="dim">This server has no channels.</p>}
      <ul>
        {channels.map((channel) => (
          <BackgroundRow key={channel.id} channel={channel} />
        ))}
      </ul>
    </SettingsCard>
  );
}
