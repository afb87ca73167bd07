/** A Den as a room that people walk around in. */
import { denHalfSize } from '@/core/den/denParts';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import { denGameTables } from '@/core/den/denSeats';
import { denStartingPlace } from '@/core/den/denStartingPlace';
import { defaultDen } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';
import type { RoomPlace } from '../lounge/roomPlace';
import type { World } from '../state';
import { guestIds, isInvited } from './guests';
import { stayInDen } from './stayInDen';

/** The Den as its owner left it, or the one that everybody begins with. */
export const denOf = (world: World, ownerId: string): DenLayout & { revision: number } => {
  const layout = world.dens.get(ownerId)?.layout ?? defaultDen();
  return { ...layout, revision: layout.revision ?? 0 };
};

/** `before` is how the Den was for those who are inside. */
export function denRoom(world: World, ownerId: string, before?: DenLayout): RoomPlace | undefined {
  if (!world.users.has(ownerId)) return undefined;
  const den = denOf(world, ownerId);
  const seats = denRoomLayout(den);
  return {
    id: ownerId,
    ownerId,
    plan: JSON.stringify([denHalfSize(den), seats.seats, den.walls]),
    seats,
    tables: denGameTables(den),
    startingPlace: (others) => denStartingPlace(den, others),
    stay: (pose, others) => before && stayInDen(before, den, pose, others),
    admits: (userId) => isInvited(world, userId, ownerId),
    letsPlay: () => true,
    moderates: (userId) => userId === ownerId,
    viewerIds: () => [ownerId, ...guestIds(world, ownerId)],
    renewed: () => denRoom(world, ownerId, den),
  };
}
