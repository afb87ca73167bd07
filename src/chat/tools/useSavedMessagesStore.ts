import { create } from 'zustand';
import { api } from '@/core/api/api';

interface SavedMessagesStore {
  ids: ReadonlySet<number>;
  /** A load has started or finished well. */
  loaded: boolean;
  load: () => Promise<void>;
  /** Saves or unsaves a message. */
  toggle: (messageId: number) => Promise<void>;
}

export const useSavedMessagesStore = create<SavedMessagesStore>()((set, get) => {
  const mark = (id: number, saved: boolean) =>
    set(({ ids }) => {
      const next = new Set(ids);
      if (saved) next.add(id);
      else next.delete(id);
      return { ids: next };
    });

  return {
    ids: new Set(),
    loaded: false,
    load: async () => {
      if (get().loaded) return;
      set({ loaded: true });
      try {
        set({ ids: new Set((await api.savedMessages()).map(({ id }) => id)) });
      } catch {
        set({ loaded: false });
      }
    },
    toggle: async (id) => {
      const saved = get().ids.has(id);
      mark(id, !saved);
      try {
        await (saved ? api.unsaveMessage(id) : api.saveMessage(id));
      } catch {
        mark(id, saved);
      }
    },
  };
});
