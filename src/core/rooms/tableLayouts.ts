import type { RoomTheme } from '@/core/wire/servers';
import { CAMPFIRE_SEATS, CAMPFIRE_TABLE_SIZE, CAMPFIRE_TABLES } from './campfirePlaces';
import { GAME_ROOM_SEATS, GAME_ROOM_TABLE_SIZE, GAME_ROOM_TABLES } from './gameRoomPlaces';
import type { RoomTableLayout, SeatLayout } from './seatLayout';

const FELT_Y = 0.855;
const SEATS_OF_TABLE = 6;

/** Tables whose seats follow each other: four chairs and two stools each. */
const tablesFrom = (
  centres: readonly (readonly [x: number, z: number])[],
  size: number,
  roomSeats: SeatLayout['seats'],
  firstSeat: number,
): RoomTableLayout[] =>
  centres.map(([x, z], table) => {
    const seat = (of: number) => firstSeat + SEATS_OF_TABLE * table + of;
    return {
      centre: { x, z },
      size,
      feltY: FELT_Y,
      roomSeats,
      armchairs: [0, 1, 2, 3].map(seat),
      stools: [4, 5].map(seat),
    };
  });

const GAME_ROOM = tablesFrom(GAME_ROOM_TABLES, GAME_ROOM_TABLE_SIZE, GAME_ROOM_SEATS, 6);
const CAMPFIRE = tablesFrom(CAMPFIRE_TABLES, CAMPFIRE_TABLE_SIZE, CAMPFIRE_SEATS, 12);
const NONE: RoomTableLayout[] = [];

/** The same list on every call. A Den's tables come from its furniture. */
export function tableLayoutsForTheme(theme: RoomTheme): readonly RoomTableLayout[] {
  if (theme === 'GameRoom') return GAME_ROOM;
  return theme === 'Campfire' ? CAMPFIRE : NONE;
}

/** Which table a seat belongs to, as its place in the list. */
export function tableOfSeat(tables: readonly RoomTableLayout[], seat: number | null): number | null {
  if (seat === null) return null;
  const table = tables.findIndex(
    ({ armchairs, stools }) => armchairs.includes(seat) || stools.includes(seat),
  );
  return table < 0 ? null : table;
}
