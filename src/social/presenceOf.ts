import type { Presence } from '@/core/wire/people';

type Ids = ReadonlySet<string>;

/** What others see of a person: being busy wins over being away. */
export function presenceOf(userId: string, online: Ids, away: Ids, busy: Ids): Presence {
  if (!online.has(userId)) return 'offline';
  if (busy.has(userId)) return 'dnd';
  return away.has(userId) ? 'idle' : 'online';
}
