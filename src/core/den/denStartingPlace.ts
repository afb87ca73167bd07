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
const distance = (a: FloorPoint, b: FloorPoint) => Math.hypot(a.x - b.x, a.z - b.z);
/** Carpets lie, and pictures hang: nobody runs into them. */
const isInTheWay = ({ type }: DenItem) => {
  const kind = kindOf(type);
  return !!kind && kind.group !== 'Rugs' && kind.group !== 'Wall';
};

/** Whether nothing stands within `around` metres of a place. */
export function isFree({ items, walls }: DenLayout, { x, z }: FloorPoint, around = ROOM_AROUND): boolean {
  const isBeside = (item: DenItem) => {
    const { w = 0, d = 0 } = kindOf(item.type) ?? {};
    const [wide, deep] = item.rot % 2 ? [d, w] : [w, d];
    return Math.abs(x - item.x) < wide / 2 + around && Math.abs(z - item.z) < deep / 2 + around;
  };
  const isAtWall = (walls ?? []).some(
    ({ x1, x2, z1, z2 }) =>
      x > Math.min(x1, x2) - around &&
      x < Math.max(x1, x2) + around &&
      z > Math.min(z1, z2) - around &&
      z < Math.max(z1, z2) + around,
  );
  return !isAtWall && !items.some((item) => isInTheWay(item) && isBeside(item));
}

/** Free places on so many lines each way. */
function freePlaces(den: DenLayout, lines: number): FloorPoint[] {
  const reach = denHalfSize(den) - 1;
  const at = Array.from({ length: lines }, (_, n) => toMillimetre(reach * ((2 * n) / (lines - 1) - 1)));
  return at.flatMap((z) => at.map((x) => ({ x, z }))).filter((place) => isFree(den, place));
}

const isClearOf = (others: readonly FloorPoint[]) => (place: FloorPoint) =>
  others.every((other) => distance(place, other) > 2 * ROOM_AROUND);

/** The nearest place where somebody can stand. */
export function denPlaceNear(
  den: DenLayout,
  point: FloorPoint,
  others: readonly FloorPoint[],
): FloorPoint | undefined {
  const places = freePlaces(den, CLOSE_LINES).filter(isClearOf(others));
  return places.sort((a, b) => distance(a, point) - distance(b, point))[0];
}

/** Where somebody who comes into a Den stands: clear of furniture and people, with the best of the room before them. */
export function denStartingPlace(
  den: DenLayout,
  others: readonly FloorPoint[],
): FloorPoint & { heading: number } {
  const isAlone = isClearOf(others);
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
