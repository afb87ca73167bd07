import { create } from 'zustand';
import { api } from '@/core/api/api';
import { createListLoader } from '@/core/state/listLoader';
import type { BotsOverview } from '@/core/wire/media';

interface BotsState {
  /** Null until it has been loaded. */
  overview: BotsOverview | null;
  /** True until the first load has ended. */
  loading: boolean;
  error: string | null;
  load(): Promise<void>;
  /** Both tell whether it was done. */
  add(botId: string, serverId: string): Promise<boolean>;
  remove(botId: string, serverId: string): Promise<boolean>;
}

/** The bots that this platform offers, and the servers they are in. */
export const useBotsStore = create<BotsState>()((set, get) => {
  const list = createListLoader(api.bots, (overview) => set({ overview, error: null }));

  async function change(send: Promise<unknown>, failure: string): Promise<boolean> {
    try {
      await send;
    } catch {
      set({ error: failure });
      return false;
    }
    list.changedHere();
    await get().load();
    return true;
  }

  return {
    overview: null,
    loading: true,
    error: null,
    async load() {
      await list.load().catch(() => set({ error: 'Could not load bots.' }));
      set({ loading: false });
    },
    add: (botId, serverId) =>
      change(api.addBotToServer(botId, serverId), 'Could not add the bot to that server.'),
    remove: (botId, serverId) =>
      change(api.removeBotFromServer(botId, serverId), 'Could not remove the bot.'),
  };
});
