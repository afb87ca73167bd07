import type { FloorPoint } from './seatLayout';

const DEGREE = Math.PI / 180;
const RING_TURNS = [0, 30, -30, 60, -60, 90, -90, 120, -120, 150, -150, 180].map((turn) => turn * DEGREE);
const RINGS = [1.05, 1.15, 1.6, 2.1, 2.5];

/** A point seen from a seat, `turn` away from the way it faces. */
const pointAround = (x: number, z: number, direction: number, far: number): FloorPoint => ({
  x: x + Math.sin(direction) * far,
  z: z + Math.cos(direction) * far,
});

/** Where people may land who stand up: all equally far from the seat, in these directions. */
export const exitsAround =
  (far: number, turns: readonly number[]) =>
  (x: number, z: number, heading: number): FloorPoint[] =>
    turns.map((turn) => pointAround(x, z, heading + turn, far));

/** The room's own proposals, then rings around the seat for when furniture or people stand there. */
export const exitCandidates = (
  spots: readonly FloorPoint[],
  x: number,
  z: number,
  heading: number,
): FloorPoint[] => [...spots, ...RINGS.flatMap((far) => exitsAround(far, RING_TURNS)(x, z, heading))];
