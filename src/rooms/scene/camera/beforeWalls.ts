import { Box3, type Ray, Vector3 } from 'three';
import { DOOR_HEIGHT, standingWalls } from '@/core/den/walls';
import type { DenWall } from '@/core/wire/den';

/** From the middle of a wall to where the camera stops, which sees a little to its sides. */
const REACH = 0.25;
const ABOVE_ROOM = 10;

const met = new Vector3();

/** What of a Den's inner walls a camera can't see through. Of open doorways, that is the part above them. */
export const wallBoxes = (
  walls: readonly DenWall[] | null | undefined,
  closed: ReadonlySet<number>,
): Box3[] =>
  standingWalls(walls).map(({ wall: { x1, z1, x2, z2, door }, index }) => {
    const [alongX, alongZ] = z1 === z2 ? [0, REACH] : [REACH, 0];
    const low = door && !closed.has(index) ? DOOR_HEIGHT : 0;
    return new Box3(
      new Vector3(Math.min(x1, x2) - alongX, low, Math.min(z1, z2) - alongZ),
      new Vector3(Math.max(x1, x2) + alongX, ABOVE_ROOM, Math.max(z1, z2) + alongZ),
    );
  });

/** How far one can go that way before a wall. Whoever stands in a curtain is in none. */
export function distanceToWall(walls: readonly Box3[], way: Ray): number {
  let far = Number.POSITIVE_INFINITY;
  for (const wall of walls)
    if (!wall.containsPoint(way.origin) && way.intersectBox(wall, met))
      far = Math.min(far, met.distanceTo(way.origin));
  return far;
}
