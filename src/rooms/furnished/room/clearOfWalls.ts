import { clamp } from '@/core/numbers';
import type { DenWall } from '@/core/wire/den';

/** Nearer than this, a lamp burns a white spot into a wall. */
const CLEAR = 1;

/** The first of these places on the line x = 0 that keeps off all inner walls, or else the one farthest from them. */
export function clearOfWalls(walls: readonly DenWall[], places: readonly number[]): number {
  const gap = (z: number) =>
    Math.min(
      ...walls.map(({ x1, x2, z1, z2 }) =>
        Math.hypot(
          clamp(0, Math.min(x1, x2), Math.max(x1, x2)),
          z - clamp(z, Math.min(z1, z2), Math.max(z1, z2)),
        ),
      ),
    );
  const clear = places.find((z) => gap(z) >= CLEAR);
  return clear ?? places.reduce((best, z) => (gap(z) > gap(best) ? z : best));
}
