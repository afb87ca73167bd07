import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { createFirstLook } from './denFirstLook';
import { denHalfSize } from './denParts';
import { kindOf } from './itemCatalog';
import { toMillimetre } from './walls';

/** Places to try, each way. */
const LINES = 11;
const CLOSE_LINES = 31;
/** People and furniture keep this far apart. */
const ROOM_AROUND = 0.45;
/** Carpets lie, and pictures hang: nobody runs into them. */
const isInTheWay = ({ type }: DenItem) => {
  const kind = kindOf(type);
  return !!kind && kind.group !== 'Rugs' && kind.group !== 'Wall';
};

function isFree({ items, walls }: DenLayout, { x, z }: FloorPoint): boolean {
  const isBeside = (item: DenItem) => {
    const { w = 0, d = 0 } = kindOf(item.type) ?? {};
    const [wide, deep] = item.rot % 2 ? [d, w] : [w, d];
    return Math.abs(x - item.x) < wide / 2 + ROOM_AROUND && Math.abs(z - item.z) < deep / 2 + ROOM_AROUND;
  };
  const isAtWall = (walls ?? []).some(
    ({ x1, x2, z1, z2 }) =>
      x > Math.min(x1, x2) - ROOM_AROUND &&
      x < Math.max(x1, x2) + ROOM_AROUND &&
      z > Math.min(z1, z2) - ROOM_AROUND &&
      z < Math.max(z1, z2) + ROOM_AROUND,
  );
  return !isAtWall && !items.some((item) => isInTheWay(item) && isBeside(item));
}

/** Free places on so many lines each way. */
function freePlaces(den: DenLayout, lines: number): FloorPoint[] {
  const reach = denHalfSize(den) - 1;
  const at = Array.from({ length: lines }, (_, n) => toMillimetre(reach * ((2 * n) / (lines - 1) - 1)));
  return at.flatMap((z) => at.map((x) => ({ x, z }))).filter((place) => isFree(den, place));
}

/** Where somebody who comes into a Den stands: clear of furniture and people, with the best of the room before them. */
export function denStartingPlace(
  den: DenLayout,
  others: readonly FloorPoint[],
): FloorPoint & { heading: number } {
  const isAlone = ({ x, z }: FloorPoint) =>
    others.every((other) => Math.hypot(x - other.x, z - other.z) > 2 * ROOM_AROUND);
  let places = freePlaces(den, LINES).filter(isAlone);
  // Rooms full of furniture or people need a closer search, and may have no place apart.
  if (!places.length) {
    const close = freePlaces(den, CLOSE_LINES);
    const alone = close.filter(isAlone);
    places = alone.length ? alone : close;
  }
  const lookFrom = createFirstLook(den);
  let best = { x: 0, z: denHalfSize(den) - 2.5, heading: Math.PI, worth: Number.NEGATIVE_INFINITY };
  for (const place of places) {
    const look = lookFrom(place);
    if (look.worth > best.worth) best = { ...place, ...look };
  }
  const { x, z, heading } = best;
  return { x, z, heading };
}
