import { exitsAround } from './seatExits';
import type { Cushion, SeatLayout } from './seatLayout';

const { PI } = Math;

export const GAME_ROOM_TABLES: readonly (readonly [x: number, z: number])[] = [
  [5.2, -1.2],
  [5.2, 4.4],
];
export const GAME_ROOM_TABLE_SIZE = 1.7;
export const GAME_ROOM_RISER = { x: 0, z: -2.8, width: 3.6, depth: 1.7, height: 0.3 };
export const GAME_ROOM_BOUNDS = { x: 11.5, z: 9.5 };

/** Four chairs and two stools, all facing the middle of their table. */
export const GAME_ROOM_SEAT_HEADINGS = [0, PI, PI / 2, -PI / 2, -PI / 4, (3 * PI) / 4];

export const GAME_ROOM_SEATS: SeatLayout['seats'] = [
  // The front sofa, and the one on the riser behind it
  [-0.82, -5.4],
  [0, -5.4],
  [0.82, -5.4],
  [-0.82, -2.85],
  [0, -2.85],
  [0.82, -2.85],
  // The game tables
  [5.2, -2.95],
  [5.2, 0.55],
  [3.45, -1.2],
  [6.95, -1.2],
  [6.6, -2.6],
  [3.8, 0.2],
  [5.2, 2.65],
  [5.2, 6.15],
  [3.45, 4.4],
  [6.95, 4.4],
  [6.6, 3],
  [3.8, 5.8],
  // Stools at the bar
  [10.3, -8.4],
  [10.3, -7.2],
  [10.3, -6],
  // Single places along the walls
  [-8.41, 8.3],
  [-7.59, 8.3],
  [-10.5, 5.9],
  [-1.5, 8.5],
  [-10.6, -6.2],
  [-8.1, -7.1],
];

const LATER_HEADINGS = [PI / 2, PI / 2, PI / 2, PI, PI, PI / 2, 0, 2.18, -PI / 2];

export function gameRoomSeatHeading(seat: number): number {
  if (seat < 6) return PI;
  return (seat < 18 ? GAME_ROOM_SEAT_HEADINGS[(seat - 6) % 6] : LATER_HEADINGS[seat - 18]) ?? 0;
}

export function gameRoomSeatHeight(seat: number): number {
  if (seat >= 3 && seat < 6) return 0.55 + GAME_ROOM_RISER.height;
  return seat === 25 ? 0.42 : 0.55;
}

const STOOLS = [10, 11, 16, 17, 18, 19, 20, 26];

export const gameRoomCushion = (seat: number): Cushion | undefined =>
  STOOLS.includes(seat) ? undefined : { front: seat === 25 ? 0.42 : 0.52, top: 0.06 };

export const gameRoomSeatExits = exitsAround(1.15, [
  0,
  PI / 3,
  -PI / 3,
  PI / 2,
  -PI / 2,
  (2 * PI) / 3,
  (-2 * PI) / 3,
]);
