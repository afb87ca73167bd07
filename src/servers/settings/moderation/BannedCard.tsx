/*
 * Shows who is banned from a server, with a button in each row to lift the ban. The list is loaded
 * by the caller; a row sends its own request and then asks the caller to refresh, rather than
 * taking itself out of the list.
 */
import { api } from '@/core/api/api';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { Loaded } from '@/core/ui/hooks/useLoaded';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { Ban } from '@/core/wire/servers';
import styles from './ModerationPage.module.css';
import { moderationFailure } from './moderationFailure';

interface BannedCardProps {
  serverId: string;
  bans: Loaded<Ban[]>;
  refresh: () => Promise<void>;
}

export function BannedCard({ serverId, bans, refresh }: BannedCardProps) {
  return (
    <SettingsCard title="Banned">
      {bans.state === 'loading' && (
        <p className="dim" role="status">
          Loading…
        </p>
      )}
      {bans.state === 'failed' && (
        <ErrorNote onRetry={bans.reload}>The list of bans could not be loaded. {bans.error}</ErrorNote>
      )}
      {bans.state === 'ready' && bans.value.length === 0 && <p className="dim">Nobody is banned.</p>}
      {bans.state === 'ready' && (
        <ul>
          {bans.value.map((ban) => (
            <BannedPerson key={ban.userId} serverId={serverId} ban={ban} refresh={refresh} />
          ))}
        </ul>
      )}
    </SettingsCard>
  );
}

function BannedPerson({ serverId, ban, refresh }: Omit<BannedCardProps, 'bans'> & { ban: Ban }) {
  // Belongs to the row, so one pending request leaves the other buttons usable and an error shows
  // beside the person it concerns.
  const { busy, error, run } = useAction();

  const unban = () =>
    run(
      async () => {
        // There is no catch, so a failed request still reaches run, where moderationFailure finds
        // the words for it.
        try {
          await api.unbanMember(serverId, ban.userId);
        } finally {
          // Runs after a failure too, since the ban may have been lifted elsewhere and the list be
          // out of date. It is not awaited, so the button need not stay busy until the list is
          // back.
          void refresh();
        }
      },
      moderationFailure,
      `${ban.name} was not unbanned`,
    );

  return (
    <li className={styles.row}>
      <span className="grow two">
        <b className="cut">{ban.name}</b>
        {ban.reason && <small>{ban.reason}</small>}
      </span>
      <Button
        size="s"
        variant="quiet"
        aria-label={`Unban ${ban.name}`}
        busy={busy}
        onClick={() => void unban()}
      >
        Unban
      </Button>
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
    </li>
  );
}
