import { create } from 'zustand';
import type { GameCard } from '@/core/wire/media';

interface GameDetailsState {
  /** The game whose details are open. */
  game: GameCard | null;
}

export const useGameDetailsStore = create<GameDetailsState>()(() => ({ game: null }));
