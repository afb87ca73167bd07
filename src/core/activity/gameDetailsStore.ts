import { create } from 'zustand';
import { rememberGameArt } from './gameArt';

interface GameDetailsState {
  /** The name of the game whose details are open. */
  game: string | null;
  /** Its number and picture in the store, if whoever opened it knew them: several products can share a name. */
  appId: number | null;
  image: string | null;
  open(game: string, appId?: number, image?: string | null): void;
  close(): void;
}

const CLOSED = { game: null, appId: null, image: null };

/** Any view that names a game can open what is known of it. */
export const useGameDetailsStore = create<GameDetailsState>()((set) => ({
  ...CLOSED,
  open(game, appId, image) {
    if (appId) rememberGameArt(game, appId, image || null);
    set({ game, appId: appId ?? null, image: image || null });
  },
  close: () => set(CLOSED),
}));
