import { create } from 'zustand';
import type { ServerEvent } from '@/core/wire/records';

interface EventsState {
  /** The events of `serverId` only. */
  events: ServerEvent[];
  serverId: string | null;
  load(serverId: string): Promise<void>;
  /** Ends a live event; fails when the server refuses. */
  end(eventId: string): Promise<ServerEvent>;
  /** Attaches the event hub handlers, once per page. */
  wire(): void;
}

/** Events of the current server. Without a way to plan one there are none to show. */
export const useEventsStore = create<EventsState>()((set) => ({
  events: [],
  serverId: null,
  load: async (serverId) => set({ serverId, events: [] }),
  end: async () => {
    throw new Error('This event is no longer running.');
  },
  wire: () => {},
}));
