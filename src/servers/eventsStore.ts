import { create } from 'zustand';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { notify } from '@/core/notifications/notify';
import { useServersStore } from '@/core/servers/serversStore';
import { once } from '@/core/state/once';
import type { ServerEvent } from '@/core/wire/events';
import type { ChatHubEvents } from '@/core/wire/hub';

interface EventsState {
  /** The events of `serverId` only. */
  events: ServerEvent[];
  serverId: string | null;
  /** Never rejects: a failed load leaves an empty list. */
  load(serverId: string): Promise<void>;
  /** Ends a live event; rejects when the server refuses. */
  end(eventId: string): Promise<ServerEvent>;
  /** Attaches the hub handlers, once per page. */
  wire(): void;
}

/** The events of the server that is open. */
export const useEventsStore = create<EventsState>()((set, get) => ({
  events: [],
  serverId: null,

  load: async (serverId) => {
    if (get().serverId !== serverId) set({ serverId, events: [] });
    const events = await api.serverEvents(serverId).catch(() => []);
    // Another server may have been opened meanwhile.
    if (get().serverId === serverId) set({ events });
  },

  end: async (eventId) => {
    const ended = await api.endEvent(eventId);
    set(({ events }) => ({ events: withChanged(events, ended) }));
    return ended;
  },

  wire: once(() => {
    const reload = (serverId: string | null) => {
      if (serverId && serverId === get().serverId) void get().load(serverId);
    };
    addLiveFeature({
      attach: (hub) => {
        hub.on('EventsChanged', ({ serverId }) => reload(serverId));
        hub.on('EventAlert', (alert) => {
          if (!useAuthStore.getState().user) return;
          const server = useServersStore.getState().servers.find(({ id }) => id === alert.serverId);
          notify({ kind: 'notify', ...alertText(alert, server?.name) });
          reload(alert.serverId);
        });
      },
      catchUp: (isFirstConnect) => {
        if (!isFirstConnect) reload(get().serverId);
      },
    });
  }),
}));

/** The list with one event's news in it; an event that is over leaves it. */
function withChanged(events: ServerEvent[], changed: ServerEvent): ServerEvent[] {
  return [...events.filter(({ id }) => id !== changed.id), changed]
    .filter(({ status }) => status === 'Scheduled' || status === 'Active')
    .sort((a, b) => Date.parse(a.startTime) - Date.parse(b.startTime));
}

type Alert = Parameters<ChatHubEvents['EventAlert']>[0];

function alertText({ kind, name, locationName }: Alert, server?: string): { title: string; body: string } {
  const place = locationName ? ` in ${locationName}` : '';
  const on = server ? ` · ${server}` : '';
  switch (kind) {
    case 'created':
      return { title: server ? `New event${on}` : 'New event scheduled', body: name + place };
    case 'startingSoon':
      return { title: `Starting soon: ${name}`, body: `Your event starts soon${place}${on}` };
    default:
      return { title: `${name} is live now`, body: `The event has started${place}${on}` };
  }
}
