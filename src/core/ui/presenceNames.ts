/*
 * Gives the words to show for each presence value, `dnd` as Busy.
 */
import type { Presence } from '@/core/wire/people';

export const PRESENCE_NAMES: Record<Presence, string> = {
  online: 'Online',
  idle: 'Idle',
  dnd: 'Busy',
  offline: 'Offline',
};
