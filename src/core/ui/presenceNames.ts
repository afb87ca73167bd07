import type { Presence } from '@/core/wire/records';

export const PRESENCE_NAMES: Record<Presence, string> = {
  online: 'Online',
  idle: 'Idle',
  dnd: 'Busy',
  offline: 'Offline',
};
