import type { RoomTheme } from '@/core/wire/servers';

export const ROOM_THEME_LABELS: Record<RoomTheme, string | null> = {
  None: null,
  Lounge: 'Lounge',
  NightLounge: 'Night Lounge',
  Campfire: 'Campfire',
  GameRoom: 'Game Room',
  Cinema: 'Cinema',
  Den: 'Den',
};

export const ROOM_THEME_EMOJI: Record<RoomTheme, string> = {
  None: '🎙️',
  Lounge: '🛋️',
  NightLounge: '🌙',
  Campfire: '🔥',
  GameRoom: '🎲',
  Cinema: '🎬',
  Den: '🏡',
};
