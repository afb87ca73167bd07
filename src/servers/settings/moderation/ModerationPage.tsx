/*
 * Lays out the moderation page of one server: slowmode, moderated members, bans and the audit log.
 * Bans and log are loaded here and not in the cards, so that one shared refresh can renew both
 * after an action in any of the three cards above the log. The channels come from the shared
 * serverLayout, which the same refresh loads again.
 */
import { useCallback } from 'react';
import { api } from '@/core/api/api';
import { serverLayout, useMembers } from '@/core/servers/serverLists';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { settleMoved } from '@/core/ui/settleMoved';
import type { ServerPageProps } from '../serverPages';
import { AuditLog } from './AuditLog';
import { BannedCard } from './BannedCard';
import { ModeratedMembers } from './ModeratedMembers';
import styles from './ModerationPage.module.css';
import { isForbidden } from './moderationFailure';
import { SlowmodeCard } from './SlowmodeCard';

/** Its lists stand below each other, and what others add to one moves "Ban" in the next. */
const settleLists = (page: Element | null) => settleMoved(page, false, 'li');

export function ModerationPage(props: ServerPageProps) {
  const { server, viewer, personId, onRemoveMember } = props;
  const members = useMembers(server.id);
  const bans = useLoaded(useCallback(() => api.bans(server.id), [server.id]));
  const log = useLoaded(
    useCallback(
      () =>
        api.auditLog(server.id).catch((error) => {
          // The empty log says which right it takes.
          if (isForbidden(error)) return [];
          // An empty list here would pass a failed load off as a log without entries.
          throw error;
        }),
      [server.id],
    ),
  );
  const { reload: reloadBans } = bans;
  const { reload: reloadLog } = log;

  /** Settles once the channels are up to date. */
  const refresh = useCallback(() => {
    // These two are started but not awaited. The promise handed back is that of the layout alone,
    // so a caller that awaits refresh may go on before bans and log have arrived.
    reloadBans();
    reloadLog();
    return serverLayout.load(server.id);
  }, [reloadBans, reloadLog, server.id]);

  return (
    <div className={styles.page}>
      <div ref={settleLists}>
        <SlowmodeCard serverId={server.id} refresh={refresh} />
        <ModeratedMembers
          serverId={server.id}
          members={members}
          currentUserId={viewer.id}
          personId={personId}
          onRemove={onRemoveMember}
          refresh={refresh}
        />
        <BannedCard serverId={server.id} bans={bans} refresh={refresh} />
      </div>
      <AuditLog log={log} />
    </div>
  );
}
