/** What the moderators of a server did over the last days. */
import type { AuditEntry } from '@/core/wire/servers';
import { newId, type World } from '../state';

const HOUR_MS = 3_600_000;

/**
 * Actors and targets are display names or a channel with its hash sign, not ids. Kit's timeout is
 * lifted 0.1 hours later, after six of its ten minutes, so those two entries must keep their order
 * in time.
 */
const DEEDS: readonly (Pick<AuditEntry, 'actor' | 'action' | 'target' | 'detail'> & { hoursAgo: number })[] =
  [
    {
      hoursAgo: 122,
      actor: 'Ada',
      action: 'ban',
      target: 'FreeGiftCards4U',
      detail: 'spam in every channel',
    },
    { hoursAgo: 49, actor: 'Theo', action: 'timeout', target: 'Kit', detail: '10 minutes' },
    { hoursAgo: 48.9, actor: 'Theo', action: 'timeout_clear', target: 'Kit' },
    { hoursAgo: 26, actor: 'Theo', action: 'message_delete', target: 'Dan' },
    { hoursAgo: 2, actor: 'Ada', action: 'slowmode', target: '#memes', detail: 'off' },
  ];

export function addDeeds(world: World, serverId: string): void {
  for (const { hoursAgo, ...deed } of DEEDS) {
    const createdAt = new Date(Date.now() - hoursAgo * HOUR_MS).toISOString();
    // The rest of the deed goes in unchanged, so an entry without a detail has no such field.
    world.auditLog.add({ id: newId(), serverId, createdAt, ...deed });
  }
}
