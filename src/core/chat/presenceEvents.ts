import type { StoreApi } from 'zustand';
import { checkGamePings } from '@/core/activity/gamePings';
import { getHubConnection } from '@/core/hub/hub';
import { createLatest } from '@/core/state/latest';
import { keepSame, withMember } from '@/core/state/records';
import type { ChatStore, PresenceSnapshot } from './chatStore';

/** In a large server somebody comes, goes or plays something all the time, and nobody can follow that by the frame. */
const SNAPSHOT_WINDOW_MS = 250;

/** Follows who is where. */
export function attachPresenceEvents(store: StoreApi<ChatStore>): void {
  const hub = getHubConnection();
  const { getState: get, setState: set } = store;

  /** The server repeats whole snapshots often, and an equal one must not redraw anything. */
  const replace = <K extends keyof PresenceSnapshot>(key: K, next: PresenceSnapshot[K]) => {
    const kept = keepSame(get()[key], next);
    if (kept !== get()[key]) set({ [key]: kept });
  };
  const latest = <T>(apply: (snapshot: T) => void) => createLatest(SNAPSHOT_WINDOW_MS, apply);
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
}
