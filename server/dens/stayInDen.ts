import { denRoomLayout } from '@/core/den/denRoomLayout';
import { denPlaceNear, isFree } from '@/core/den/denStartingPlace';
import { kindOf } from '@/core/den/itemCatalog';
import { standingWalls } from '@/core/den/walls';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import type { Pose } from '../lounge/roomPlace';

/** A piece that now covers this much of where somebody stands is in their way. */
const BODY_M = 0.15;

const seatsIn = (items: readonly DenItem[]) =>
  items.flatMap((item) => (kindOf(item.type)?.seats ?? []).map((_, place) => ({ item, place })));
const wallsOf = ({ walls }: DenLayout) => standingWalls(walls).map(({ wall }) => wall);
const placeOf = ({ type, x, z, rot }: DenItem) => `${type} ${x} ${z} ${rot}`;

/** What is in the list, but not in the other one. */
function without<T>(list: readonly T[], other: readonly T[], text: (one: T) => string): T[] {
  const known = new Set(other.map(text));
  return list.filter((one) => !known.has(text(one)));
}

/** The same seat in the Den as it is now; -1 when it is gone. Furniture that was moved takes along who sits on it. */
function seatAfter(before: DenLayout, den: DenLayout, seat: number): number {
  const sat = seatsIn(before.items)[seat];
  if (!sat) return -1;
  const ofKind = ({ items }: DenLayout) => items.filter(({ type }) => type === sat.item.type);
  const [old, now] = [ofKind(before), ofKind(den)];
  const [gone, come] = [without(old, now, placeOf), without(now, old, placeOf)];
  const moved = gone.length === come.length ? come[gone.indexOf(sat.item)] : undefined;
  const piece = now.find((item) => placeOf(item) === placeOf(sat.item)) ?? moved;
  return seatsIn(den.items).findIndex(({ item, place }) => item === piece && place === sat.place);
}

/**
 * Where somebody goes on in a Den that was furnished anew while they were inside: where they were, unless that is no
 * place to be any more, and then close by.
 */
export function stayInDen(
  before: DenLayout,
  den: DenLayout,
  pose: Pose,
  others: readonly FloorPoint[],
): Pose | undefined {
  const { x, z, heading } = pose;
  const { seats, bounds, heading: facing } = denRoomLayout(den);
  const seat = pose.seat === null ? -1 : seatAfter(before, den, pose.seat);
  const at = seats[seat];
  if (at) return { x: at[0], z: at[1], heading: facing(seat), seat };

  const isInside = Math.abs(x) <= bounds.x && Math.abs(z) <= bounds.z;
  // People may stand close to furniture, but not where their seat was between other pieces.
  const news: DenLayout = {
    ...den,
    items: without(den.items, before.items, placeOf),
    walls: without(wallsOf(den), wallsOf(before), (wall) => JSON.stringify(wall)),
  };
  const stays = pose.seat === null ? isFree(news, pose, BODY_M) : isFree(den, pose);
  if (isInside && stays) return { x, z, heading, seat: null };
  const near = denPlaceNear(den, pose, others);
  return near && { ...near, heading, seat: null };
}
