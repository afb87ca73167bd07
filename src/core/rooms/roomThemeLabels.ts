import type { RoomTheme } from '@/core/wire/servers';

/** What people call the themes, in the order in which they choose among them. */
export const ROOM_THEME_LABELS: Readonly<Record<Exclude<RoomTheme, 'None'>, string>> = {
  Lounge: 'Lounge',
  NightLounge: 'Night Lounge',
  GameRoom: 'Game Room',
  Campfire: 'Campfire',
  Cinema: 'Cinema',
  Den: 'Den',
};

export const roomThemeLabel = (theme: RoomTheme): string | null =>
  theme === 'None' ? null : (ROOM_THEME_LABELS[theme] ?? null);
