/** Who may be in whose Den. */
import { forbidden, notFound } from '../refusal';
import type { World } from '../state';

/** Whom the owner has let in, for as long as their visits last. */
export const guestIds = (world: World, ownerId: string): string[] =>
  [...world.denVisits.values()].flatMap((visit) =>
    visit.ownerId === ownerId && visit.status === 'approved' ? visit.visitorId : [],
  );

export const isInvited = (world: World, userId: string, ownerId: string): boolean =>
  userId === ownerId || guestIds(world, ownerId).includes(userId);

/** Refuses whoever has not been let in. */
export function requireGuest(world: World, userId: string, ownerId: string): void {
  if (!world.users.has(ownerId)) throw notFound('That Den');
  if (!isInvited(world, userId, ownerId)) throw forbidden('Ask the owner to let you in first.');
}
