/*
 * Shows a select with the waits for each text channel of a server and sends a new choice to the
 * API. The rows draw their values from the shared serverLayout and keep only the pending choice
 * themselves. A change ends with the refresh handed in by the page, which loads that layout again
 * and so brings the row its new value.
 */
import { Hash } from 'lucide-react';
import { useState } from 'react';
import { api } from '@/core/api/api';
import { serverLayout, useServerData } from '@/core/servers/serverLists';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { SelectBox } from '@/core/ui/SelectBox';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { Channel } from '@/core/wire/servers';
import styles from './ModerationPage.module.css';
import { moderationFailure } from './moderationFailure';

/** In seconds. */
const WAITS: readonly (readonly [number, string])[] = [
  [0, 'Off'],
  [5, '5 seconds'],
  [15, '15 seconds'],
  [30, '30 seconds'],
  [60, '1 minute'],
  [300, '5 minutes'],
  [3600, '1 hour'],
];

/** Another client may have set a wait that is not offered here. */
const waitsWith = (seconds: number) =>
  WAITS.some(([wait]) => wait === seconds) ? WAITS : [...WAITS, [seconds, `${seconds} seconds`] as const];

interface SlowmodeCardProps {
  serverId: string;
  refresh: () => Promise<void>;
}

export function SlowmodeCard({ serverId, refresh }: SlowmodeCardProps) {
  const { state, value, reload } = useServerData(serverLayout, serverId);
  return (
    <SettingsCard
      title="Slowmode"
      hint="Members wait this long between messages in a channel. Moderators are exempt."
    >
      {state === 'failed' && <ErrorNote onRetry={() => void reload()}>Could not load channels.</ErrorNote>}
      <ul>
        {value.channels
          .filter(({ type }) => type === 'Text')
          .map((channel) => (
            <ChannelWait key={channel.id} channel={channel} refresh={refresh} />
          ))}
      </ul>
    </SettingsCard>
  );
}

function ChannelWait({ channel, refresh }: { channel: Channel; refresh: () => Promise<void> }) {
  // A channel without the field counts as 0, which is shown as "Off".
  const { id, serverId, name, slowmodeSeconds = 0 } = channel;
  const { busy, error, run } = useAction();
  /** Shown until the server's answer is there. */
  const [wanted, setWanted] = useState(slowmodeSeconds);
  // Going from 5 to 30 shows 30 while busy and the layout's value afterwards: 30 once the reload
  // has brought it, 5 again if the server refused. An old choice left in wanted does no harm,
  // since it is not read while idle.
  const seconds = busy ? wanted : slowmodeSeconds;

  function choose(next: number) {
    setWanted(next);
    void run(
      async () => {
        try {
          await api.setSlowmode(serverId, id, next);
        } finally {
          // Part of the action, so that the row stays busy until the layout is there; ended
          // earlier, it would jump back to the old wait for a moment. It runs after a refusal too.
          await refresh();
        }
      },
      moderationFailure,
      `The slowmode of ${name} was not changed`,
    );
  }

  return (
    <li className={styles.row}>
      <Hash className="s" aria-hidden />
      <b className="grow cut">{name}</b>
      <SelectBox
        label={`Slowmode for ${name}`}
        options={waitsWith(seconds)}
        value={seconds}
        acts
        disabled={busy}
        onChange={choose}
      />
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
    </li>
  );
}
