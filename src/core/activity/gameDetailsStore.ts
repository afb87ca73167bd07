import { create } from 'zustand';

interface GameDetailsState {
  /** The name of the game whose details are open. */
  game: string | null;
  open(game: string): void;
  close(): void;
}

/** Any view that names a game can open what is known of it. */
export const useGameDetailsStore = create<GameDetailsState>()((set) => ({
  game: null,
  open: (game) => set({ game }),
  close: () => set({ game: null }),
}));
