/** The doors of Dens: people ask to come in, and each yes holds for one visit. */
import type { DenEntryRequest, DenEntryStatus } from '@/core/wire/dens';
import { areFriends, shareServer } from '../access';
import type { Area } from '../area';
import type { Rooms } from '../lounge/rooms';
import { badRequest, forbidden, notFound } from '../refusal';
import { type DenVisitRecord, newId } from '../state';

/** How long an owner has to answer, and then the visitor to come in. */
const WAIT_MS = 2 * 60_000;
const LOOK_EVERY_MS = 1000;
/** The visitor's page says first that the time is over, and how to go on. */
const GRACE_MS = 2000;

/** What only this run of the server knows of a visit. Its times don't follow the clock of the wall, which somebody may set. */
interface Watch {
  /** The page that asked; after a restart none is known until it comes back. */
  connectionId: string | null;
  /** When the visitor was last where they should be. */
  seenAt: number;
  /** Until when the next step has to be made: the answer, then the entry. */
  nextBy: number;
}

interface DenDoors {
  /** Ends somebody's visit. */
  showOut(userId: string, ownerId: string): void;
}

/** `onEnded` runs when somebody who had been let in no longer is. */
export function denEntryMethods(area: Area, rooms: Rooms, onEnded: () => void): DenDoors {
  const { world, hub, method, every, talkTimes } = area;
  const watches = new Map<string, Watch>();
  function watch(visitId: string, connectionId: string | null): void {
    const time = performance.now();
    watches.set(visitId, { connectionId, seenAt: time, nextBy: time + WAIT_MS });
  }
  // After a restart everybody has the time to come back.
  for (const { id } of world.denVisits.values()) watch(id, null);

  const shown = (visit: DenVisitRecord, status: DenEntryStatus = visit.status): DenEntryRequest => ({
    ...{ id: visit.id, ownerId: visit.ownerId, visitorId: visit.visitorId },
    ...{ status, expiresAt: visit.expiresAt },
    visitorName: world.users.get(visit.visitorId)?.displayName ?? 'Member',
  });
  function tell(visit: DenVisitRecord, status?: DenEntryStatus): void {
    hub.toUsers([visit.ownerId, visit.visitorId], 'DenEntryChanged', shown(visit, status));
  }
  function end(visit: DenVisitRecord, status: 'denied' | 'cancelled'): void {
    const wasInside = visit.status === 'approved';
    world.denVisits.delete(visit.id);
    watches.delete(visit.id);
    tell(visit, status);
    if (wasInside) onEnded();
  }
  function requestOf(userId: string, id: string): DenVisitRecord | undefined {
    const visit = world.denVisits.get(id);
    return visit?.visitorId === userId ? visit : undefined;
  }

  method('RequestDenEntry', ({ user, connection }, given) => {
    const owner = world.users.get(given);
    if (!owner || owner.isBot) throw notFound('That Den');
    if (owner.id === user.id) throw badRequest('That is your own room.');
    if (!areFriends(world, user.id, owner.id) && !shareServer(world, user.id, owner.id)) {
      throw forbidden('Only people who know the owner can ask to enter.');
    }
    for (const visit of [...world.denVisits.values()]) {
      const asker = watches.get(visit.id)?.connectionId ?? null;
      // After a reload, the owner would see them twice: a yes to the former page opens nothing, a no sends them away.
      const hasGone = visit.visitorId === user.id && visit.status === 'pending' && !isThere(visit, asker);
      if (hasGone || asker === connection.id) end(visit, 'cancelled');
    }
    const visit = world.denVisits.add({
      id: newId(),
      ownerId: owner.id,
      visitorId: user.id,
      status: 'pending',
      expiresAt: new Date(Date.now() + WAIT_MS).toISOString(),
      hasEntered: false,
    });
    watch(visit.id, connection.id);
    tell(visit);
    return shown(visit);
  });

  method('ResumeDenEntry', ({ user, connection }, id) => {
    const visit = requestOf(user.id, id);
    const watched = visit && watches.get(visit.id);
    if (!watched) return null;
    watched.connectionId = connection.id;
    return shown(visit);
  });
  method('CancelDenEntry', ({ user }, id) => {
    const visit = requestOf(user.id, id);
    if (visit) end(visit, 'cancelled');
  });

  method('GetDenEntryRequests', ({ user }) =>
    [...world.denVisits.values()]
      .filter(({ ownerId, status }) => ownerId === user.id && status === 'pending')
      .map((visit) => shown(visit)),
  );
  method('RespondDenEntry', ({ user }, id, approve) => {
    const visit = world.denVisits.get(id);
    if (visit?.ownerId !== user.id || visit.status !== 'pending') throw notFound('That request');
    if (!approve) return end(visit, 'denied');
    visit.status = 'approved';
    const watched = watches.get(visit.id);
    if (watched) watched.nextBy = performance.now() + WAIT_MS;
    tell(visit);
  });

  /** Both the page that asked and, once inside, the room itself: a yes is good for one visit only. */
  function isThere({ ownerId, visitorId, hasEntered }: DenVisitRecord, connectionId: string | null): boolean {
    const isConnected = hub.of(visitorId).some(({ id }) => id === connectionId);
    return isConnected && (!hasEntered || rooms.byId(ownerId)?.visitorOf(visitorId) !== undefined);
  }
  every(LOOK_EVERY_MS, () => {
    const time = performance.now();
    for (const visit of [...world.denVisits.values()]) {
      const watched = watches.get(visit.id);
      if (!watched) continue;
      if (isThere(visit, watched.connectionId)) watched.seenAt = time;
      const isLate = !visit.hasEntered && watched.nextBy + GRACE_MS <= time;
      if (isLate || watched.seenAt + talkTimes.guestMs <= time) end(visit, 'cancelled');
    }
  });

  return {
    showOut(userId, ownerId) {
      for (const visit of [...world.denVisits.values()]) {
        if (visit.visitorId === userId && visit.ownerId === ownerId && visit.status === 'approved')
          end(visit, 'cancelled');
      }
    },
  };
}
