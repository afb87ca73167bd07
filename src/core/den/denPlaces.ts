import type { FloorPoint } from '@/core/rooms/seatLayout';

/** What the drawn room reads of a Den's document. */
export interface DenPlaces {
  /** Side of the square floor in metres. */
  size?: number;
  tv?: FloorPoint & { rot: number };
  tvColor?: string;
  walls?: DenWall[];
  items: DenThing[];
}

export interface DenWall {
  x1: number;
  z1: number;
  x2: number;
  z2: number;
  /** It has a way through. */
  door?: boolean;
  /** `open` is a way through without a door in it. */
  style?: string;
}

export interface DenThing extends FloorPoint {
  type: string;
  /** Quarter turns. */
  rot: number;
  /** Photos of its own. */
  pins?: unknown[];
}

export const denHalfSize = ({ size }: DenPlaces): number => (size || 12) / 2;

export const denTvPlacement = (den: DenPlaces): FloorPoint & { rot: number } =>
  den.tv ?? { x: 0, z: -(denHalfSize(den) - 0.15), rot: 0 };

export const isDoorWall = ({ door, style }: DenWall): boolean => Boolean(door) && style !== 'open';

/** The doors that are closed until the room's server says which are. */
export const closedDoorWalls = ({ walls = [] }: DenPlaces): Set<number> =>
  new Set(walls.flatMap((wall, index) => (isDoorWall(wall) ? index : [])));

/** Whether an inner wall stands between two points of the floor. Ways through hide nothing. */
export function isWallBetween({ walls = [] }: DenPlaces, a: FloorPoint, b: FloorPoint): boolean {
  const [dx, dz] = [b.x - a.x, b.z - a.z];
  return walls.some(({ x1, z1, x2, z2, door }) => {
    const [wx, wz] = [x2 - x1, z2 - z1];
    const cross = dx * wz - dz * wx;
    if (door || Math.abs(cross) < 1e-9) return false;
    const sight = ((x1 - a.x) * wz - (z1 - a.z) * wx) / cross;
    const wall = ((x1 - a.x) * dz - (z1 - a.z) * dx) / cross;
    return sight > 0 && sight < 1 && wall >= 0 && wall <= 1;
  });
}
