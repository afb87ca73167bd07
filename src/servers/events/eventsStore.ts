import { create } from 'zustand';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { addOnce } from '@/core/messages/addOnce';
import { notify } from '@/core/notifications/notify';
import { useServersStore } from '@/core/servers/serversStore';
import { createLatest } from '@/core/state/latest';
import { createListLoader } from '@/core/state/listLoader';
import { ownChanges } from '@/core/state/ownChanges';
import { keepSameEntries } from '@/core/state/records';
import type { EventPlan, ServerEvent } from '@/core/wire/events';
import type { ChatHubEvents } from '@/core/wire/hub';

/** Everybody hears of every click on "Interested", and a popular event gets many at once. */
const RELOAD_EVERY_MS = 350;

interface EventsState {
  /** The events of `serverId` only. */
  events: ServerEvent[];
  serverId: string | null;
  loading: boolean;
  /** Why the newest load failed. The list from before stays. */
  error: string | null;
  /** Never rejects. */
  load(serverId: string): Promise<void>;

  /** These reject when the server refuses, and then change nothing. */
  create(serverId: string, plan: EventPlan): Promise<ServerEvent>;
  /** `check` may refuse the changes once it sees the event as it is by then. */
  update(
    eventId: string,
    changes: Partial<EventPlan>,
    check?: (now: ServerEvent) => void,
  ): Promise<ServerEvent>;
  remove(eventId: string): Promise<void>;
  toggleInterest(eventId: string, interested: boolean): Promise<ServerEvent>;
  start(eventId: string): Promise<ServerEvent>;
  end(eventId: string): Promise<ServerEvent>;
}

/** The events of the server that is open. */
export const useEventsStore = create<EventsState>()((set, get) => {
  const listOf = (serverId: string) => {
    const list = createListLoader(
      () => api.serverEvents(serverId),
      (events) => {
        if (list === open) set((state) => ({ events: keepSameEntries(state.events, events), error: null }));
      },
    );
    return list;
  };
  let open: ReturnType<typeof listOf> | undefined;
  let newestLoad = 0;

  /** Takes over what the server answers, unless another server has been opened meanwhile. */
  async function change<T>(request: Promise<T>, apply: (events: ServerEvent[], answer: T) => ServerEvent[]) {
    const list = open;
    const answer = await request;
    if (list && list === open) {
      list.changedHere();
      set(({ events }) => ({ events: apply(events, answer) }));
    }
    return answer;
  }

  return {
    events: [],
    serverId: null,
    loading: false,
    error: null,

    load: async (serverId) => {
      if (get().serverId !== serverId || !open) {
        open = listOf(serverId);
        set({ serverId, events: [], error: null });
      }
      const thisLoad = ++newestLoad;
      set({ loading: true });
      const error = await open.load().then(
        () => null,
        (reason) => failureText(reason, 'The events could not be loaded.'),
      );
      if (thisLoad === newestLoad) set({ loading: false, error });
    },

    create: (serverId, plan) =>
      change(createOnce(serverId, plan, get().events), (events, created) =>
        serverId === get().serverId ? withChanged(events, created) : events,
      ),
    update: (...edit) => change(saveChanges(...edit), withChanged),
    remove: (eventId) =>
      change(api.deleteEvent(eventId), (events) => events.filter(({ id }) => id !== eventId)),
    toggleInterest: (eventId, interested) => change(api.setEventInterest(eventId, interested), withChanged),
    start: (eventId) => change(api.startEvent(eventId), withChanged),
    end: (eventId) => change(api.endEvent(eventId), withChanged),
  };
});

async function createOnce(serverId: string, plan: EventPlan, known: readonly ServerEvent[]) {
  const isMine = ({ creator }: ServerEvent) => creator.id === useAuthStore.getState().user?.id;
  // Whoever reloads the page before the answer finds the same plan still to be sent.
  const made = known.find((event) => isMine(event) && Object.keys(ownChanges(plan, event)).length === 0);
  if (made) return made;
  return addOnce(() => api.createEvent(serverId, plan), {
    known,
    load: () => api.serverEvents(serverId),
    isThis: (event) =>
      isMine(event) &&
      event.name === plan.name.trim() &&
      Date.parse(event.startTime) === Date.parse(plan.startTime),
  });
}

/** Whole plans are sent, and somebody else may have changed the rest of this one. */
async function saveChanges(
  eventId: string,
  changes: Partial<EventPlan>,
  check?: (now: ServerEvent) => void,
): Promise<ServerEvent> {
  const now = await api.getEvent(eventId);
  check?.(now);
  const plan: EventPlan = {
    name: now.name,
    description: now.description,
    locationType: now.locationType,
    channelId: now.channelId,
    externalLocation: now.externalLocation,
    startTime: now.startTime,
    frequency: now.frequency,
    coverImageUrl: now.coverImageUrl,
  };
  return api.updateEvent(eventId, { ...plan, ...changes });
}

const openServerId = () => useEventsStore.getState().serverId;

function reload(serverId: string | null): void {
  if (serverId && serverId === openServerId()) void useEventsStore.getState().load(serverId);
}
const reloadSoon = createLatest(RELOAD_EVERY_MS, reload);

function outdated(serverId: string | null): void {
  // Another server's news must not take the place of this one's.
  if (serverId === openServerId()) reloadSoon(serverId);
}

addLiveFeature({
  attach: (hub) => {
    hub.on('EventsChanged', ({ serverId }) => outdated(serverId));
    // Events carry the names of their channels.
    hub.on('ChannelsChanged', () => outdated(openServerId()));
    hub.on('EventAlert', (alert) => {
      if (!useAuthStore.getState().user) return;
      const server = useServersStore.getState().servers.find(({ id }) => id === alert.serverId);
      notify({
        kind: 'notify',
        onPage: true,
        target: { type: 'events', serverId: alert.serverId },
        ...alertText(alert, server?.name),
      });
      outdated(alert.serverId);
    });
  },
  catchUp: () => reload(openServerId()),
});

/** The list with one event's news in it; an event that is over leaves it. */
function withChanged(events: ServerEvent[], changed: ServerEvent): ServerEvent[] {
  const isKnown = events.some(({ id }) => id === changed.id);
  // In its old place, where it stays among others that start with it.
  const all = isKnown
    ? events.map((event) => (event.id === changed.id ? changed : event))
    : [...events, changed];
  return all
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
