import { create } from 'zustand';
import { checkGamePings } from '@/core/activity/gamePings';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import { createLatest } from '@/core/state/latest';
import { keepSame, withMember } from '@/core/state/records';
import type { SpotifyActivity } from '@/core/wire/activity';
import type { Presence } from '@/core/wire/people';
import { announceAway, setAwaySender } from './awayTracker';

/** In a large server somebody comes, goes or plays something all the time, and nobody can follow that by the frame. */
const SNAPSHOT_WINDOW_MS = 250;

/** Every list holds user ids. */
interface PresenceState {
  online: string[];
  away: string[];
  dnd: string[];
  /** Inside their own Den. */
  denUsers: string[];
  /** User id to the name of the game being played. */
  activities: Record<string, string>;
  spotifyActivities: Record<string, SpotifyActivity>;
}

/** Who is around, and what they are up to. */
export const usePresenceStore = create<PresenceState>()(() => ({
  online: [],
  away: [],
  dnd: [],
  denUsers: [],
  activities: {},
  spotifyActivities: {},
}));

const { getState: get, setState: set } = usePresenceStore;

// Reading it

const sets = new WeakMap<readonly string[], ReadonlySet<string>>();

/** One set for each list, whoever asks: busy servers look up every member in it. */
function setOf(ids: readonly string[]): ReadonlySet<string> {
  let found = sets.get(ids);
  if (!found) {
    found = new Set(ids);
    sets.set(ids, found);
  }
  return found;
}

/** What others see of a person: being busy wins over being away. */
export function presenceOf(
  userId: string,
  { online, away, dnd }: Pick<PresenceState, 'online' | 'away' | 'dnd'> = get(),
): Presence {
  if (!setOf(online).has(userId)) return 'offline';
  if (setOf(dnd).has(userId)) return 'dnd';
  return setOf(away).has(userId) ? 'idle' : 'online';
}

/** Redraws the view only when this person's presence changes. */
export const usePresence = (userId: string): Presence =>
  usePresenceStore((state) => presenceOf(userId, state));

/** Everyone online, for views of many people; a single person's view asks `usePresence`. */
export const useOnline = () => usePresenceStore((state) => setOf(state.online));

// Following the hub

/** The server repeats whole snapshots often, and an equal one must not redraw anything. */
function replace<K extends keyof PresenceState>(key: K, next: PresenceState[K]): void {
  const kept = keepSame(get()[key], next);
  if (kept !== get()[key]) set({ [key]: kept });
}

const latest = <T>(apply: (snapshot: T) => void) => createLatest(SNAPSHOT_WINDOW_MS, apply);

addLiveFeature({
  attach: (hub) => {
    hub.on(
      'PresenceChanged',
      latest((userIds) => replace('online', userIds)),
    );
    hub.on(
      'AwayChanged',
      latest((userIds) => replace('away', userIds)),
    );
    hub.on(
      'DndChanged',
      latest((userIds) => replace('dnd', userIds)),
    );
    hub.on('DenPresenceState', (userIds) => replace('denUsers', userIds));
    hub.on('DenPresenceChanged', ({ userId, inMyRoom }) =>
      set((state) => ({ denUsers: withMember(state.denUsers, userId, inMyRoom) })),
    );
    hub.on(
      'ActivityChanged',
      latest((games) => {
        checkGamePings(get().activities, games ?? {});
        replace('activities', games ?? {});
      }),
    );
    hub.on(
      'SpotifyActivityChanged',
      latest((music) => replace('spotifyActivities', music ?? {})),
    );
    // Whoever leaves their Den meanwhile is never heard of.
    const forgetDens = () => replace('denUsers', []);
    hub.onreconnecting(forgetDens);
    hub.onclose(forgetDens);
    setAwaySender((away) => (hub.state === HubLinkState.Connected ? hub.invoke('SetAway', away) : undefined));
  },
  rejoin: announceAway,
  catchUp: () => {
    if (getHubConnection().state !== HubLinkState.Connected) return;
    getHubConnection()
      .invoke('RequestPresence')
      .catch(() => undefined);
  },
});
