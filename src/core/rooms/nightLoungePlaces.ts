import { exitsAround } from './seatExits';
import type { Cushion, FloorPoint, SeatLayout } from './seatLayout';

const { PI } = Math;

export const NIGHT_LOUNGE_CARD_TABLE = { x: -5.7, z: -5.7, width: 1.65, height: 0.94 };
export const NIGHT_LOUNGE_SIDE_TABLE = { x: -5.6, z: 5.9 };
export const NIGHT_LOUNGE_BOUNDS = { x: 9.5, z: 9.5 };

export const NIGHT_LOUNGE_SEATS: SeatLayout['seats'] = [
  // Booths round the table in the middle
  [-1.35, -3],
  [-0.05, -3],
  [-0.05, 3],
  [-1.35, 3],
  [-4, 0.65],
  [-4, -0.65],
  [2.6, -0.65],
  [2.6, 0.65],
  // Armchairs round the side table, then round the card table
  [-7.3, 4.7],
  [-3.9, 4.7],
  [-7.3, 7.1],
  [-3.9, 7.1],
  [-5.7, -7.4],
  [-7.4, -5.7],
  [-4, -5.7],
  [-5.7, -4],
  // Poufs at the window
  [8.4, -5],
  [8.4, -2.5],
  [8.4, 0],
  [8.4, 2.5],
  [8.4, 5],
  // The sofa before the television
  [-0.95, -7],
  [0, -7],
  [0.95, -7],
];

const BOOTH_HEADINGS = [0, 0, PI, PI, PI / 2, PI / 2, -PI / 2, -PI / 2];

export function nightLoungeSeatHeading(seat: number): number {
  if (seat >= 21) return PI;
  if (seat >= 16) return -PI / 2;
  if (seat < 8) return BOOTH_HEADINGS[seat] ?? 0;
  const [x, z] = NIGHT_LOUNGE_SEATS[seat] ?? [0, 0];
  const table = seat < 12 ? NIGHT_LOUNGE_SIDE_TABLE : NIGHT_LOUNGE_CARD_TABLE;
  return Math.atan2(table.x - x, table.z - z);
}

export const nightLoungeSeatHeight = (seat: number): number => (seat >= 16 && seat < 21 ? 0.65 : 0.55);

export const nightLoungeCushion = (seat: number): Cushion =>
  seat >= 16 && seat < 21 ? { front: 0.61, top: 0.18 } : { front: 0.52, top: 0.11 };

const forward = exitsAround(1.15, [0, PI / 3, -PI / 3, PI / 2, -PI / 2]);
/** The card table is right in front of its chairs. */
const sideways = exitsAround(1.15, [PI / 3, -PI / 3, PI / 2, -PI / 2, 0]);

export const nightLoungeExitSpots = (x: number, z: number, heading: number, seat: number): FloorPoint[] =>
  (seat >= 12 && seat < 16 ? sideways : forward)(x, z, heading);
