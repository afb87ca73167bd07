import { round2 } from './round2';
import type { Cushion, FloorPoint, SeatLayout } from './seatLayout';

/** The Cinema's hall, tiers and seats. Tiers are rings round a point behind the screen. */

export const CINEMA_HALL = { halfWidth: 9.5, halfDepth: 14, height: 8.4 };
export const CINEMA_TIER_RADIUS = 13.5;
export const CINEMA_TIER_DEPTH = 1.8;
export const CINEMA_TIER_RISE = 0.3;
export const CINEMA_SEAT_SPACING = 1.3;
export const CINEMA_TOP_FLOOR = 2.1;
export const CINEMA_STAGE = { front: -11.6, height: 0.5 };
export const CINEMA_SCREEN = { z: -13.6, width: 10.4, height: 6, centerY: 4.2 };
export const CINEMA_SOFAS = { x: 5.5, z: 9, gap: 1.6 };
export const CINEMA_BOUNDS = { x: 9.1, z: 13.6 };
/** The middle of all rings. */
export const CINEMA_FOCUS_Z = -21;

const ROWS = 6;
const SEATS_IN_ROW = 8;

type Spot = readonly [x: number, z: number];

export const cinemaTierIndex = (x: number, z: number): number =>
  Math.floor((Math.hypot(x, z - CINEMA_FOCUS_Z) - CINEMA_TIER_RADIUS) / CINEMA_TIER_DEPTH);

export function cinemaFloorHeight(x: number, z: number): number {
  const tier = cinemaTierIndex(x, z);
  return tier < 0 ? 0 : round2(Math.min(tier + 1, ROWS + 1) * CINEMA_TIER_RISE);
}

export function cinemaRowSeat(row: number, index: number): Spot {
  const radius = CINEMA_TIER_RADIUS + CINEMA_TIER_DEPTH * row + 1.05;
  const angle = ((index - (SEATS_IN_ROW - 1) / 2) * CINEMA_SEAT_SPACING) / radius;
  return [round2(Math.sin(angle) * radius), round2(CINEMA_FOCUS_Z + Math.cos(angle) * radius)];
}

export const isCinemaPremiumSeat = (row: number, index: number): boolean =>
  (row === 2 || row === 3) && index > 0 && index < SEATS_IN_ROW - 1;

const rowSeats = (premium: boolean): Spot[] =>
  Array.from(
    { length: ROWS * SEATS_IN_ROW },
    (_, i) => [Math.floor(i / SEATS_IN_ROW), i % SEATS_IN_ROW] as const,
  )
    .filter(([row, index]) => isCinemaPremiumSeat(row, index) === premium)
    .map(([row, index]) => cinemaRowSeat(row, index));

const sofaSeats = [-1, 1].flatMap((side) =>
  [-0.6, 0.6].map(
    (along): Spot => [round2(CINEMA_SOFAS.x + along), round2(CINEMA_SOFAS.z + side * CINEMA_SOFAS.gap)],
  ),
);
const FIRST_SOFA_SEAT = ROWS * SEATS_IN_ROW;

/** The best seats come first, the sofas last. */
export const CINEMA_SEATS: SeatLayout['seats'] = [...rowSeats(true), ...rowSeats(false), ...sofaSeats];

export function cinemaSeatHeading(seat: number): number {
  if (seat >= FIRST_SOFA_SEAT) return seat < FIRST_SOFA_SEAT + 2 ? 0 : Math.PI;
  const [x, z] = CINEMA_SEATS[seat] ?? [0, 0];
  return Math.atan2(-x, CINEMA_FOCUS_Z - z);
}

export function cinemaSeatHeight(seat: number): number {
  const [x, z] = CINEMA_SEATS[seat] ?? [0, 0];
  return round2(cinemaFloorHeight(x, z) + (seat < FIRST_SOFA_SEAT ? 0.5 : 0.48));
}

export const cinemaCushion = (seat: number): Cushion =>
  seat < FIRST_SOFA_SEAT ? { front: 0.36, top: 0.02 } : { front: 0.46, top: 0.09 };

const EXIT_STEPS = [
  { ahead: 0.9, side: 0 },
  { ahead: -0.9, side: 0 },
  { ahead: 1.1, side: 0.5 },
  { ahead: 1.1, side: -0.5 },
  { ahead: -0.9, side: 0.5 },
  { ahead: -0.9, side: -0.5 },
];

/** Before or behind the row: there is nothing but seats to the sides. */
export function cinemaExitSpots(x: number, z: number, heading: number): FloorPoint[] {
  const sin = Math.sin(heading);
  const cos = Math.cos(heading);
  return EXIT_STEPS.map(({ ahead, side }) => ({
    x: x + sin * ahead + cos * side,
    z: z + cos * ahead - sin * side,
  }));
}
