import { create } from 'zustand';
import type { SpotifyActivity } from '@/core/wire/activity';

interface DetectedActivity {
  game: string | null;
  spotify: SpotifyActivity | null;
}

/** What this computer is seen playing, whether or not it is shared. */
export const useDetectedActivity = create<DetectedActivity>()(() => ({ game: null, spotify: null }));
