import { create } from 'zustand';

interface BotsState {
  overview: { bots: { id: string }[] };
  load(): Promise<void>;
}

/** The bots that this platform offers; none yet. */
export const useBotsStore = create<BotsState>()(() => ({ overview: { bots: [] }, load: async () => {} }));
