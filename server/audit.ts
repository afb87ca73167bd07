/** What moderators have done, for those who may look it up. */
import type { AuditEntry } from '@/core/wire/servers';
import { newId, now, type UserRecord, type World } from './state';

const MAX_KEPT = 500;

export function audit(
  world: World,
  serverId: string,
  actor: UserRecord,
  entry: Pick<AuditEntry, 'action' | 'target' | 'detail'>,
): void {
  const id = newId();
  world.auditLog.set(id, { id, serverId, actor: actor.displayName, createdAt: now(), ...entry });
  const kept = [...world.auditLog.values()].filter((one) => one.serverId === serverId);
  for (const { id: old } of kept.slice(0, -MAX_KEPT)) world.auditLog.delete(old);
}

const UNITS = [
  ['week', 7 * 24 * 3600],
  ['day', 24 * 3600],
  ['hour', 3600],
  ['minute', 60],
  ['second', 1],
] as const;

/** In the largest unit that fits evenly: "90 seconds", "1 week". */
export function duration(seconds: number): string {
  const [unit, length] = UNITS.find(([, size]) => seconds % size === 0) ?? ['second', 1];
  const count = seconds / length;
  return `${count} ${unit}${count === 1 ? '' : 's'}`;
}
