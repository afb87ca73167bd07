import { denHalfSize } from '@/core/den/denParts';
import { MAX_DOOR_WIDTH, MAX_WALLS, MIN_WALL_LENGTH } from '@/core/den/validateDen';
import { closesDoorway, mountedWallIndex, toGrid } from '@/core/den/walls';
import { clamp } from '@/core/numbers';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenLayout, DenWall } from '@/core/wire/den';
import { Refusal } from './refusal';

export type WallTool = 'wall' | 'door';

/** Every change of the walls comes through here: what hung on a wall that is gone goes with it. */
export function replaceInnerWalls(den: DenLayout, walls: DenWall[]): DenLayout {
  const stays = den.items.filter(
    (item) => mountedWallIndex(item, den.walls) < 0 || mountedWallIndex(item, walls) >= 0,
  );
  return {
    ...den,
    walls: walls.length ? walls : null,
    items: stays.length === den.items.length ? den.items : stays,
  };
}

/** The corner of the grid next to a point, within the room. */
export function gridPoint(den: DenLayout, { x, z }: FloorPoint): FloorPoint {
  const half = denHalfSize(den);
  return { x: clamp(toGrid(x), -half, half), z: clamp(toGrid(z), -half, half) };
}

/** Where a wall ends that begins at a corner of the grid and is drawn towards another one: walls run straight. */
export function wallEnd(den: DenLayout, tool: WallTool, start: FloorPoint, towards: FloorPoint): FloorPoint {
  const longest = tool === 'door' ? MAX_DOOR_WIDTH : 2 * denHalfSize(den);
  const [dx, dz] = [towards.x - start.x, towards.z - start.z];
  return Math.abs(dx) >= Math.abs(dz)
    ? { x: start.x + clamp(dx, -longest, longest), z: start.z }
    : { x: start.x, z: start.z + clamp(dz, -longest, longest) };
}

/** The same Den when the wall would be too short to be one. */
export function addWall(
  den: DenLayout,
  tool: WallTool,
  start: FloorPoint,
  end: FloorPoint,
): DenLayout | Refusal {
  if (Math.abs(end.x - start.x) + Math.abs(end.z - start.z) < MIN_WALL_LENGTH) return den;
  const wall: DenWall = { x1: start.x, z1: start.z, x2: end.x, z2: end.z };
  // Whoever draws a wall over a doorway wants it closed.
  const walls = (den.walls ?? []).filter((old) => tool === 'door' || !old.door || !closesDoorway(wall, old));
  if (walls.length >= MAX_WALLS) return new Refusal(`A room holds up to ${MAX_WALLS} walls.`);
  return replaceInnerWalls(den, [...walls, tool === 'door' ? { ...wall, door: true } : wall]);
}
