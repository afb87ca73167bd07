/** The doors of Dens: people ask to come in, and each yes holds for one visit. */
import type { DenEntryRequest, DenEntryStatus } from '@/core/wire/dens';
import { areFriends, shareServer } from '../access';
import type { Area } from '../area';
import { badRequest, forbidden, notFound } from '../refusal';
import { type DenVisitRecord, newId } from '../state';

/** How long an owner has to answer. */
const WAIT_MS = 2 * 60_000;
/** A lost connection is back by then, or the visit is over. */
const HOLD_MS = 30_000;
const LOOK_EVERY_MS = 1000;
/** The visitor's page says first that the time is over, and how to go on. */
const GRACE_MS = 2000;

interface DenDoors {
  /** Ends somebody's visit. */
  showOut(userId: string, ownerId: string): void;
}

/** `onEnded` runs when somebody who had been let in no longer is. */
export function denEntryMethods(area: Area, onEnded: () => void): DenDoors {
  const { world, hub, method, every, onDisconnect } = area;
  /** Which connection stands behind each request, or until when one is waited for. */
  const behind = new Map<string, { connectionId: string } | { until: number }>();
  // After a restart everybody has the time to come back.
  for (const { id } of world.denVisits.values()) behind.set(id, { until: Date.now() + HOLD_MS });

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
    behind.delete(visit.id);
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
      const by = behind.get(visit.id);
      if (by && 'connectionId' in by && by.connectionId === connection.id) end(visit, 'cancelled');
    }
    const visit = world.denVisits.add({
      id: newId(),
      ownerId: owner.id,
      visitorId: user.id,
      status: 'pending',
      expiresAt: new Date(Date.now() + WAIT_MS).toISOString(),
      hasEntered: false,
    });
    behind.set(visit.id, { connectionId: connection.id });
    tell(visit);
    return shown(visit);
  });

  method('ResumeDenEntry', ({ user, connection }, id) => {
    const visit = requestOf(user.id, id);
    if (!visit) return null;
    behind.set(visit.id, { connectionId: connection.id });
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
    tell(visit);
  });

  onDisconnect((connection) => {
    for (const [id, by] of behind) {
      if ('connectionId' in by && by.connectionId === connection.id)
        behind.set(id, { until: Date.now() + HOLD_MS });
    }
  });
  every(LOOK_EVERY_MS, () => {
    const now = Date.now();
    for (const visit of [...world.denVisits.values()]) {
      const by = behind.get(visit.id);
      const isGone = by && 'until' in by && by.until <= now;
      const isLate = visit.status === 'pending' && Date.parse(visit.expiresAt) + GRACE_MS <= now;
      if (isGone || isLate) end(visit, 'cancelled');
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
