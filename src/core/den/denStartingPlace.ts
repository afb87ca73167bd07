import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { denHalfSize } from './denParts';
import { kindOf } from './itemCatalog';

const STEP = 0.5;
/** People and furniture keep this far apart. */
const ROOM_AROUND = 0.45;
/** From the south wall to where people come in, when nothing stands there. */
const FROM_WALL = 2.5;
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

/** Where somebody who comes into a Den stands: near its south wall, clear of furniture and people, looking into the room. */
export function denStartingPlace(
  den: DenLayout,
  others: readonly FloorPoint[],
): FloorPoint & { heading: number } {
  const half = denHalfSize(den);
  const door = { x: 0, z: half - FROM_WALL };
  const reach = Math.floor((half - 1) / STEP);
  const lines = Array.from({ length: 2 * reach + 1 }, (_, n) => (n - reach) * STEP);
  const far = (from: FloorPoint, to: FloorPoint) => Math.hypot(from.x - to.x, from.z - to.z);
  const places = lines.flatMap((z) => lines.map((x) => ({ x, z })));
  places.sort((a, b) => far(a, door) - far(b, door));

  const clear = places.filter((place) => isFree(den, place));
  const place = clear.find((one) => others.every((other) => far(one, other) > 2 * ROOM_AROUND));
  const { x, z } = place ?? clear[0] ?? door;
  return { x, z, heading: Math.atan2(-x, -z) };
}
