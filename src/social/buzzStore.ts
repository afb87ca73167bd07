import { create } from 'zustand';

interface BuzzState {
  /** Attaches the buzz hub handler, once per page. */
  wire(): void;
}

/** Buzzes between friends; none arrive yet. */
export const useBuzzStore = create<BuzzState>()(() => ({ wire: () => {} }));
