import { create } from 'zustand';
import { api } from '@/core/api/api';
import type { BotsOverview } from '@/core/wire/media';

interface BotsState {
  overview: BotsOverview;
  load(): Promise<void>;
}

/** The bots that this platform offers. */
export const useBotsStore = create<BotsState>()((set) => ({
  overview: { bots: [], servers: [] },
  async load() {
    const overview = await api.bots().catch(() => null);
    if (overview) set({ overview });
  },
}));
