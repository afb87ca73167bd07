import type { RoomTheme } from '@/core/wire/servers';

export const ROOM_THEME_EMOJI: Record<RoomTheme, string> = {
  None: '🎙️',
  Lounge: '🛋️',
  NightLounge: '🌙',
  Campfire: '🔥',
  GameRoom: '🎲',
  Cinema: '🎬',
  Den: '🏡',
};
