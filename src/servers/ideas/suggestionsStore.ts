import { create } from 'zustand';
import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import type { ChatHubConnection } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { addOnce } from '@/core/messages/addOnce';
import { notify } from '@/core/notifications/notify';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { createLatest } from '@/core/state/latest';
import { createListLoader } from '@/core/state/listLoader';
import { keepSameEntries } from '@/core/state/records';
import type { Suggestion, SuggestionStatus } from '@/core/wire/suggestions';
import { statusLook } from './suggestionStatuses';
import { readSeenAt, unseenCount, writeSeenAt } from './suggestionsSeen';

/** Everybody hears of every vote. */
const RELOAD_EVERY_MS = 350;

/** What is left out stays as it is. */
export interface StatusChange {
  status?: SuggestionStatus;
  note?: string;
}

interface SuggestionsState {
  items: Suggestion[];
  /** Ideas that the person has not seen yet. */
  unseen: number;
  /** May move ideas, comment on them and delete them. */
  canModerate: boolean;
  /** The first load has succeeded. */
  loaded: boolean;
  /** Why the last load, vote or move failed; empty when all is well. */
  error: string;
  /** The idea of the last vote or move that failed. */
  errorOf?: string;
  /** Never rejects: what is known stays when the board cannot be loaded. */
  load(): Promise<void>;
  /** While the board is on screen, everything on it counts as seen. */
  setBoardOpen(open: boolean): void;

  /** These show at once, and are taken back when the server refuses. A refused move also rejects. */
  vote(id: string): Promise<void>;
  move(id: string, status: SuggestionStatus): Promise<void>;

  /** These reject when the server refuses. */
  create(title: string, body: string, images: string[]): Promise<void>;
  /** `check` may refuse the change once it sees the idea as it is by then. */
  setStatus(idea: Suggestion, change: StatusChange, check?: (now: Suggestion) => void): Promise<void>;
  remove(id: string): Promise<void>;
  /** With a status, those stay that somebody has moved on meanwhile. */
  removeMany(ids: string[], status?: SuggestionStatus): Promise<void>;
}

let boardOpen = false;
const alerts = () => useSettingsStore.getState().suggestionAlerts;
const userId = () => useAuthStore.getState().user?.id;
const textOf = (error: unknown) => failureText(error, 'Something went wrong.');

/** The platform's ideas board. */
export const useSuggestionsStore = create<SuggestionsState>()((set, get) => {
  /** Settles once the server knows all that was done here. */
  let written: Promise<unknown> = Promise.resolve();
  /** As the server last gave them. */
  let known: Suggestion[] = [];
  let newestLoad = 0;

  const list = createListLoader(
    async () => {
      // A list from before would for a moment undo what the person just did.
      await written;
      return api.suggestions();
    },
    ({ items, canModerate }) => {
      // A device starts with everything seen, or its first look would count years of ideas.
      if (boardOpen || !readSeenAt()) writeSeenAt();
      set((state) => ({
        items: keepSameEntries(
          state.items,
          items.map((idea) => ({ ...idea, images: idea.images ?? [] })),
        ),
        canModerate,
        loaded: true,
        error: '',
        unseen: unseenCount(items, { userId: userId(), seenAt: readSeenAt(), alerts: alerts() }),
      }));
      known = get().items;
    },
  );

  const find = (id: string) => get().items.find((idea) => idea.id === id);

  /** What others, or the same person elsewhere, have changed is heard here late, above all after a lost line. */
  async function newest(idea: Suggestion): Promise<Suggestion> {
    await written;
    return (await api.suggestions()).items.find(({ id }) => id === idea.id) ?? idea;
  }

  async function sendStatus(
    idea: Suggestion,
    { status, note }: StatusChange,
    check?: (now: Suggestion) => void,
  ): Promise<void> {
    const now = await newest(idea);
    check?.(now);
    await api.setSuggestionStatus(idea.id, status ?? now.status, note ?? now.statusNote ?? '');
  }

  /** Shows a change at once. A failed one leaves its reason on the board, beside the server's truth. */
  async function changeNow(id: string, change: Partial<Suggestion>, request: () => Promise<void>) {
    list.changedHere();
    set(({ items }) => ({ items: items.map((idea) => (idea.id === id ? { ...idea, ...change } : idea)) }));
    const sent = request();
    written = Promise.allSettled([written, sent]);
    try {
      await sent;
    } catch (error) {
      const refusal = { error: textOf(error), errorOf: id };
      set(refusal);
      await get().load();
      // On a lost line nothing was loaded, and what has not arrived must not look done.
      const before = known.find((idea) => idea.id === id);
      set(({ items }) => ({
        items: items.map((idea) => (before && idea.id === id ? before : idea)),
        ...refusal,
      }));
      if (!boardOpen) showOnPage({ title: 'The ideas board was not changed', body: refusal.error });
      throw error;
    }
  }

  return {
    items: [],
    unseen: 0,
    canModerate: false,
    loaded: false,
    error: '',

    load: async () => {
      const thisLoad = ++newestLoad;
      await list.load().catch((error) => {
        if (thisLoad === newestLoad) set({ error: failureText(error, 'The ideas could not be loaded.') });
      });
    },

    setBoardOpen: (open) => {
      boardOpen = open;
      if (!open) return;
      writeSeenAt();
      set({ unseen: 0 });
    },

    vote: async (id) => {
      const idea = find(id);
      if (!idea) return;
      const voted = !idea.voted;
      const votes = idea.votes + (voted ? 1 : -1);
      await changeNow(id, { voted, votes }, async () => {
        // The server turns a vote round, whichever way it stands.
        if ((await newest(idea)).voted !== voted) await api.voteSuggestion(id);
      }).catch(() => undefined);
    },
    move: async (id, status) => {
      const idea = find(id);
      if (!idea || idea.status === status) return;
      await changeNow(id, { status }, () => sendStatus(idea, { status }));
      await get().load();
    },

    create: async (title, body, images) => {
      await addOnce(() => api.createSuggestion(title, body, images), {
        known: get().loaded ? get().items : undefined,
        load: async () => (await api.suggestions()).items,
        isThis: (idea) => idea.authorId === userId() && idea.title === title && idea.body === body,
      });
      await get().load();
    },
    setStatus: async (...change) => {
      await sendStatus(...change);
      await get().load();
    },
    remove: (id) => get().removeMany([id]),
    removeMany: async (ids, status) => {
      if (status !== undefined) await list.load();
      try {
        for (const id of ids) {
          if (status !== undefined && find(id)?.status !== status) continue;
          await api.deleteSuggestion(id).catch((error) => {
            // Somebody else was quicker.
            if (!(error instanceof ApiError && error.status === 404)) throw error;
          });
        }
      } finally {
        await get().load();
      }
    },
  };
});

const load = () => useSuggestionsStore.getState().load();
const loadSoon = createLatest(RELOAD_EVERY_MS, () => void load());

addLiveFeature({ attach, catchUp: load });

const announce = (title: string, body: string) =>
  notify({ kind: 'notify', onPage: true, target: { type: 'ideas' }, title, body });

function attach(hub: ChatHubConnection): void {
  hub.on('SuggestionsChanged', () => loadSoon(undefined));
  hub.on('SuggestionAdded', ({ authorId, authorName, title }) => {
    if (authorId === userId() || alerts() !== 'all' || boardOpen) return;
    announce('💡 New suggestion', `${authorName}: ${title}`);
  });
  hub.on('SuggestionStatusChanged', ({ status, title, note }) => {
    if (alerts() === 'off') return;
    const { icon, label } = statusLook(status);
    announce(`${icon} ${label}: ${title}`, note ?? 'Your suggestion was updated.');
  });
  hub.on('SuggestionDeleted', ({ title }) => {
    if (alerts() === 'off') return;
    announce('🗑️ Suggestion removed', `“${title}” was removed from the board.`);
  });
}
