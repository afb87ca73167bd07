import { create } from 'zustand';
import { api } from '@/core/api/api';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { createListLoader } from '@/core/state/listLoader';
import type { ChatMessage } from '@/core/wire/messages';

interface SavedMessagesStore {
  ids: ReadonlySet<number>;
  /** A load has started or finished well. */
  loaded: boolean;
  /** Loads them once. Never rejects. */
  load: () => Promise<void>;
  /** Loads the messages themselves, and takes over which are saved. */
  fetch: () => Promise<ChatMessage[]>;
  /** Saves or unsaves a message at once. If the server refuses, takes that back and rejects. */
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

  /** What the server is being told, by message. */
  const settling = new Map<number, Promise<void>>();
  /** As last answered. */
  let messages: ChatMessage[] = [];
  const loader = createListLoader(
    () => api.savedMessages(),
    (answered) => {
      messages = answered;
      const ids = new Set(answered.map(({ id }) => id));
      for (const id of settling.keys()) {
        if (get().ids.has(id)) ids.add(id);
        else ids.delete(id);
      }
      set({ ids, loaded: true });
    },
  );

  /** Tells the server until it has what the person wants: fast presses must not overtake each other. */
  async function settle(id: number, onServer: boolean): Promise<void> {
    let refusal: unknown;
    for (let told = onServer; get().ids.has(id) !== told; ) {
      const wanted = !told;
      try {
        await (wanted ? api.saveMessage(id) : api.unsaveMessage(id));
        told = wanted;
        loader.changedHere();
      } catch (error) {
        mark(id, told);
        refusal = error;
      }
    }
    settling.delete(id);
    if (refusal) throw refusal;
  }

  addLiveFeature({
    attach: (hub) =>
      hub.on('MessageDeleted', ({ messageId }) => {
        if (get().ids.has(messageId)) mark(messageId, false);
      }),
  });

  return {
    ids: new Set(),
    loaded: false,
    load: async () => {
      if (get().loaded) return;
      set({ loaded: true });
      await get()
        .fetch()
        .catch(() => set({ loaded: false }));
    },
    fetch: async () => {
      await loader.load();
      return messages;
    },
    toggle: async (id) => {
      const saved = get().ids.has(id);
      mark(id, !saved);
      const running = settling.get(id) ?? settle(id, saved);
      settling.set(id, running);
      await running;
    },
  };
});
