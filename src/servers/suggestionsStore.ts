import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection, onHubReconnected } from '@/core/hub/hub';
import { notify } from '@/core/notifications/notify';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { once } from '@/core/state/once';
import type { Suggestion } from '@/core/wire/suggestions';
import { statusLook } from './suggestionStatuses';
import { readSeenAt, unseenCount, writeSeenAt } from './suggestionsSeen';

interface SuggestionsState {
  items: Suggestion[];
  /** Ideas that the person has not seen yet. */
  unseen: number;
  /** Never rejects: what is known stays when the board cannot be loaded. */
  load(): Promise<void>;
  /** While the board is on screen, everything on it counts as seen. */
  setBoardOpen(open: boolean): void;
  /** Attaches the hub handlers, once per page, and loads the board. */
  wire(): void;
}

let boardOpen = false;
const alerts = () => useSettingsStore.getState().suggestionAlerts;
const userId = () => useAuthStore.getState().user?.id;

/** The platform's ideas board. */
export const useSuggestionsStore = create<SuggestionsState>()((set, get) => ({
  items: [],
  unseen: 0,

  load: async () => {
    const answer = await api.suggestions().catch(() => null);
    if (!answer) return;
    // A device starts with everything seen, or its first look would count years of ideas.
    if (boardOpen || !readSeenAt()) writeSeenAt();
    set({
      items: answer.items,
      unseen: unseenCount(answer.items, { userId: userId(), seenAt: readSeenAt(), alerts: alerts() }),
    });
  },

  setBoardOpen: (open) => {
    boardOpen = open;
    if (!open) return;
    writeSeenAt();
    set({ unseen: 0 });
  },

  wire: () => {
    attachHandlers();
    void get().load();
  },
}));

const attachHandlers = once(() => {
  const hub = getHubConnection();
  const load = () => void useSuggestionsStore.getState().load();
  hub.on('SuggestionsChanged', load);
  onHubReconnected(load);
  hub.on('SuggestionAdded', ({ authorId, authorName, title }) => {
    if (authorId === userId() || alerts() !== 'all' || boardOpen) return;
    notify({ kind: 'notify', title: '💡 New suggestion', body: `${authorName}: ${title}` });
  });
  hub.on('SuggestionStatusChanged', ({ status, title, note }) => {
    if (alerts() === 'off') return;
    const { icon, label } = statusLook(status);
    notify({
      kind: 'notify',
      title: `${icon} ${label}: ${title}`,
      body: note ?? 'Your suggestion was updated.',
    });
  });
  hub.on('SuggestionDeleted', ({ title }) => {
    if (alerts() === 'off') return;
    notify({
      kind: 'notify',
      title: '🗑️ Suggestion removed',
      body: `“${title}” was removed from the board.`,
    });
  });
});
