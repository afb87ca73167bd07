import { exitsAround } from './seatExits';
import type { Cushion, SeatLayout } from './seatLayout';

export const DEFAULT_LOUNGE_SEATS: SeatLayout['seats'] = [
  [-5.2, 0],
  [-4.5, -2.6],
  [-2.6, -4.5],
  [0, -5.2],
  [2.6, -4.5],
  [4.5, -2.6],
  [5.2, 0],
  [4.5, 2.6],
  [2.6, 4.5],
  [0, 5.2],
  [-2.6, 4.5],
  [-4.5, 2.6],
  [-0.86, -8.5],
  [0, -8.5],
  [0.86, -8.5],
];

/** The armchairs look at the coffee table, the long sofa at the television. */
export function loungeSeatHeading(seat: number): number {
  const [x, z] = DEFAULT_LOUNGE_SEATS[seat] ?? [0, 0];
  return seat < 12 ? Math.atan2(-x, -z) : Math.PI;
}

export const loungeSeatHeight = (): number => 0.55;
export const loungeCushion = (): Cushion => ({ front: 0.47, top: 0.16 });

export const LOUNGE_BOUNDS = { x: 10.6, z: 12.6 };

export const loungeSeatExits = exitsAround(1.05, [0]);
