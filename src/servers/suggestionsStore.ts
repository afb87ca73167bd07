import { create } from 'zustand';

interface SuggestionsState {
  /** Ideas that the user has not seen yet. */
  unseen: number;
  /** Attaches the ideas board's hub handlers, once per page. */
  wire(): void;
}

/** The ideas board; empty until it can be opened. */
export const useSuggestionsStore = create<SuggestionsState>()(() => ({ unseen: 0, wire: () => {} }));
