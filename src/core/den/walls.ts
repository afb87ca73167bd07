import type { DenItem, DenLayout, DenWall, WallSide } from '@/core/wire/den';
import type { FloorPoint } from '../rooms/seatLayout';
import { kindOf } from './itemCatalog';

export const DEN_GRID = 0.5;
/** From the middle of an inner wall to the back of what hangs on it or stands against it. */
export const INNER_WALL_GAP = 0.09;
export const DOOR_HEIGHT = 2.15;

/** To the nearest multiple of the grid, halves upwards. */
export const toGrid = (value: number): number => Math.round(value / DEN_GRID) * DEN_GRID;
export const toMillimetre = (value: number): number => Math.round(value * 1000) / 1000;

/** Whether two walls stand in the same place, however they are painted. */
export const isSameWall = (a: DenWall, b: DenWall): boolean =>
  a.x1 === b.x1 && a.z1 === b.z1 && a.x2 === b.x2 && a.z2 === b.z2;

const spanOf = ({ x1, z1, x2, z2 }: DenWall) => {
  const ends = x1 === x2 ? [z1, z2] : [x1, x2];
  return { line: x1 === x2 ? x1 : z1, from: Math.min(...ends), to: Math.max(...ends) };
};

/** What a doorway leaves of a wall. */
function besideDoorway(wall: DenWall, doorway: DenWall): DenWall[] {
  const upright = wall.x1 === wall.x2;
  const [{ line, from, to }, gap] = [spanOf(wall), spanOf(doorway)];
  const isInWall = upright === (doorway.x1 === doorway.x2) && gap.line === line;
  if (!isInWall || gap.to <= from || gap.from >= to) return [wall];
  const part = (start: number, end: number): DenWall[] =>
    start < end ? [{ ...wall, ...(upright ? { z1: start, z2: end } : { x1: start, x2: end }) }] : [];
  return [...part(from, gap.from), ...part(gap.to, to)];
}

/** Whether a solid wall that is drawn there leaves nothing of the doorway. */
export const closesDoorway = (wall: DenWall, doorway: DenWall): boolean =>
  besideDoorway(doorway, wall).length === 0;

/**
 * The inner walls as they stand, with their places in the list. A doorway leads through the walls in which it lies:
 * none, one or several parts of each are left, until the doorway is taken away.
 */
export function standingWalls(
  walls: readonly DenWall[] | null | undefined,
): { wall: DenWall; index: number }[] {
  const doorways = walls?.filter(({ door }) => door) ?? [];
  return (walls ?? []).flatMap((whole, index) => {
    let parts = [whole];
    if (!whole.door)
      for (const doorway of doorways) parts = parts.flatMap((part) => besideDoorway(part, doorway));
    return parts.map((wall) => ({ wall, index }));
  });
}

/** One side of a solid inner wall. */
export interface WallFace {
  /** Place of the wall among the Den's walls. */
  wall: number;
  /** How a piece is turned that hangs here. */
  faceRot: number;
  /** The wall runs along x. */
  horizontal: boolean;
  /** The coordinate that all of the wall shares. */
  plane: number;
  sign: -1 | 1;
  min: number;
  max: number;
}

/** Every piece of a room asks for the same ones. */
const faces = new WeakMap<readonly DenWall[], readonly WallFace[]>();

export function wallFaces(walls: readonly DenWall[] | null | undefined): readonly WallFace[] {
  if (!walls) return [];
  let found = faces.get(walls);
  if (!found) {
    found = facesOf(walls);
    faces.set(walls, found);
  }
  return found;
}

function facesOf(walls: readonly DenWall[]): WallFace[] {
  return standingWalls(walls).flatMap(({ wall: { x1, z1, x2, z2, door }, index: wall }): WallFace[] => {
    if (door) return [];
    const horizontal = z1 === z2;
    const [from, to] = horizontal ? [x1, x2] : [z1, z2];
    const side = (faceRot: number, sign: -1 | 1): WallFace => ({
      wall,
      faceRot,
      horizontal,
      plane: horizontal ? z1 : x1,
      sign,
      min: Math.min(from, to),
      max: Math.max(from, to),
    });
    return horizontal ? [side(2, -1), side(0, 1)] : [side(3, -1), side(1, 1)];
  });
}

/** A point seen from a wall: how far along it, and on which line beside it. */
export const besideFace = (
  { horizontal }: WallFace,
  { x, z }: FloorPoint,
): { along: number; across: number } => (horizontal ? { along: x, across: z } : { along: z, across: x });

/** The side of an inner wall on which something hangs. */
export function mountedFace(
  item: DenItem,
  walls: readonly DenWall[] | null | undefined,
): WallFace | undefined {
  const kind = kindOf(item.type);
  if (!kind?.wall) return undefined;
  return wallFaces(walls).find((one) => {
    const { along, across } = besideFace(one, item);
    const expected = one.plane + one.sign * (INNER_WALL_GAP + kind.d / 2);
    const isOn = along >= one.min - 0.01 && along <= one.max + 0.01;
    return one.faceRot === item.rot && isOn && Math.abs(across - expected) < 0.02;
  });
}

/** The inner wall on which something hangs, or -1. */
export const mountedWallIndex = (item: DenItem, walls: readonly DenWall[] | null | undefined): number =>
  mountedFace(item, walls)?.wall ?? -1;

/** The room's point for a place on an outer wall, or on a line beside it. */
export function windowToRoom(wall: WallSide, along: number, across: number): FloorPoint {
  if (wall === 'S') return { x: along, z: across };
  if (wall === 'N') return { x: -along, z: -across };
  return wall === 'E' ? { x: across, z: -along } : { x: -across, z: along };
}

/** The room's point for one seen from a piece, whose front is +z. */
export function itemPoint(
  { x, z, rot }: Pick<DenItem, 'x' | 'z' | 'rot'>,
  ox: number,
  oz: number,
): [x: number, z: number] {
  const turn = (rot * Math.PI) / 2;
  return [
    toMillimetre(x + ox * Math.cos(turn) + oz * Math.sin(turn)),
    toMillimetre(z - ox * Math.sin(turn) + oz * Math.cos(turn)),
  ];
}

/** The inner walls that nobody looks through, with the doors that are closed. Glass doors hide nothing. */
export const sightWalls = (
  walls: readonly DenWall[] | null | undefined,
  closed: ReadonlySet<number>,
): DenWall[] =>
  standingWalls(walls)
    .filter(({ wall: { door, style }, index }) => !door || (closed.has(index) && style !== 'glass'))
    .map(({ wall }) => ({ ...wall, door: false }));

/** Whether an inner wall stands between two points of the floor. Ways through hide nothing. */
export function isWallBetween({ walls }: Pick<DenLayout, 'walls'>, a: FloorPoint, b: FloorPoint): boolean {
  const [dx, dz] = [b.x - a.x, b.z - a.z];
  return (walls ?? []).some(({ x1, z1, x2, z2, door }) => {
    const [wx, wz] = [x2 - x1, z2 - z1];
    const cross = dx * wz - dz * wx;
    if (door || Math.abs(cross) < 1e-9) return false;
    const sight = ((x1 - a.x) * wz - (z1 - a.z) * wx) / cross;
    const wall = ((x1 - a.x) * dz - (z1 - a.z) * dx) / cross;
    return sight > 0 && sight < 1 && wall >= 0 && wall <= 1;
  });
}
