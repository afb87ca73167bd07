/*
 * Turns the furniture of a Den into seats in room coordinates, and its game tables into table
 * layouts that name those seats by index. Both functions walk the items and their kinds' seats in
 * the same order, so an index counted in denGameTables is valid only in the list that denSeats
 * gives for the same items.
 */
import type { DenLayout } from '@/core/wire/den';
import type { Cushion, RoomTableLayout } from '../rooms/seatLayout';
import { kindOf } from './itemCatalog';
import { itemPoint } from './walls';

const TABLE_SIZE = 1.6;
const FELT_Y = 0.785;

export interface DenSeat {
  x: number;
  z: number;
  heading: number;
  height: number;
  cushion?: Cushion;
  lie?: true;
}

/** The seats of all furniture, in the order of the items: a new piece renumbers those after it. */
export function denSeats({ items }: Pick<DenLayout, 'items'>): DenSeat[] {
  return items.flatMap((item) => {
    const kind = kindOf(item.type);
    return (kind?.seats ?? []).map(([ox, oz], n): DenSeat => {
      const [x, z] = itemPoint(item, ox, oz);
      return {
        x,
        z,
        heading: (item.rot * Math.PI) / 2 + (kind?.seatHeadings?.[n] ?? 0),
        height: kind?.seatHeight ?? 0.5,
        ...(kind?.cushion ? { cushion: kind.cushion } : {}),
        ...(kind?.lie ? { lie: true } : {}),
      };
    });
  });
}

export function denGameTables(den: Pick<DenLayout, 'items'>): RoomTableLayout[] {
  const roomSeats = denSeats(den).map(({ x, z }) => [x, z] as const);
  let nextSeat = 0;
  return den.items.flatMap((item): RoomTableLayout[] => {
    // Counted before the type check, as seats of other furniture use up numbers too: after one
    // sofa, a game table gets 2, 3, 4 and 5.
    const seats = (kindOf(item.type)?.seats ?? []).map(() => nextSeat++);
    if (item.type !== 'gameTable') return [];
    const centre = { x: item.x, z: item.z };
    return [{ centre, size: TABLE_SIZE, feltY: FELT_Y, roomSeats, armchairs: seats, stools: [] }];
  });
}
