/*
 * Turns the place of the pointer into an item with its final position and turn. The footprint
 * decides the way: wall pieces go flat against an outer or inner wall and take their turn from it,
 * while the rest stay where they are dropped, on the grid, unless an inner wall is close enough to
 * pull them. Nothing here looks at other furniture; wallArtOverlaps is a separate question for the
 * caller to ask.
 */
import { clamp } from '@/core/numbers';
import type { DenItem, DenWall } from '@/core/wire/den';
import { itemLimit, limitOf } from './denParts';
import { todayDate } from './fig';
import { kindOf } from './itemCatalog';
import { besideFace, INNER_WALL_GAP, toGrid, toMillimetre, type WallFace, wallFaces } from './walls';

/** Where a piece lands that is dropped somewhere. */

const OUTER_WALL_GAP = 0.15;
/** A piece this near to an inner wall is pushed against it. */
const PULL = 0.35;

/** The television is placed like a flat piece on the wall. */
const TV_FOOTPRINT = { w: 2.6, d: 0, wall: true } as const;
export const footprintOf = (type: string) => (type === 'tv' ? TV_FOOTPRINT : kindOf(type));

export const snapToGrid = (value: number, limit = itemLimit(6)): number =>
  clamp(toGrid(value), -limit, limit);

/** From the middle of the room to that of a piece against an outer wall. */
export const outerWallDistance = (half: number, depth: number): number =>
  toMillimetre(half - OUTER_WALL_GAP - depth / 2);
/** How far from a wall's middle a piece of that width may hang. */
export const wallAlongLimit = (half: number, width: number): number =>
  Math.min(half - 1.2, half - OUTER_WALL_GAP - width / 2);

/** `x` and `z` are where the pointer is, not yet on the grid. */
export function placeDenItem(
  type: string,
  x: number,
  z: number,
  rot: number,
  half = 6,
  walls?: readonly DenWall[] | null,
): DenItem {
  const faces = wallFaces(walls);
  return footprintOf(type)?.wall ? onWall(type, x, z, half, faces) : onFloor(type, x, z, rot, half, faces);
}

function onFloor(
  type: string,
  x: number,
  z: number,
  rot: number,
  half: number,
  faces: readonly WallFace[],
): DenItem {
  const limit = limitOf(type, half);
  const item: DenItem = {
    type,
    x: snapToGrid(x, limit),
    z: snapToGrid(z, limit),
    rot: ((rot % 4) + 4) % 4,
    ...(type === 'figTree' ? { planted: todayDate() } : {}),
  };
  const size = kindOf(type);
  if (!size) return item;
  const [halfX, halfZ] = item.rot % 2 ? [size.d / 2, size.w / 2] : [size.w / 2, size.d / 2];
  // Shrinks with each face that fits, so the closest one wins whatever the order of the faces.
  let nearest = PULL;
  for (const face of faces) {
    const { along, across } = besideFace(face, { x, z });
    const [halfAlong, halfAcross] = face.horizontal ? [halfX, halfZ] : [halfZ, halfX];
    const isBeside = along >= face.min - halfAlong && along <= face.max + halfAlong;
    // Positive means in front of the face. The 5 centimetres of tolerance still accept a pointer
    // slightly inside the wall.
    if (!isBeside || (across - face.plane) * face.sign < -0.05) continue;
    const flush = face.plane + face.sign * (INNER_WALL_GAP + halfAcross);
    // Measured to where the middle of the piece would rest, not to the wall itself, so a deep
    // piece is pulled from further out.
    const gap = Math.abs(across - flush);
    if (gap >= nearest) continue;
    nearest = gap;
    const place = snapToGrid(along, limit);
    const against = clamp(toMillimetre(flush), -limit, limit);
    Object.assign(item, face.horizontal ? { x: place, z: against } : { x: against, z: place });
  }
  return item;
}

function onWall(type: string, x: number, z: number, half: number, faces: readonly WallFace[]): DenItem {
  const { w, d } = footprintOf(type) ?? TV_FOOTPRINT;
  const far = outerWallDistance(half, d);
  const limit = wallAlongLimit(half, w);
  const slide = (value: number) => clamp(toGrid(value), -limit, limit);
  let spot: DenItem =
    Math.abs(x) > Math.abs(z)
      ? { type, x: x < 0 ? -far : far, z: slide(z), rot: x < 0 ? 1 : 3 }
      : { type, x: slide(x), z: z < 0 ? -far : far, rot: z < 0 ? 0 : 2 };
  // A television hangs on outer walls only, so inner faces are not tried for it.
  if (type === 'tv') return spot;

  // Starts as the pointer's distance to the closest outer wall, so an inner wall has to be nearer
  // to win. With a half size of 6 and the pointer at (1, 2), that is 4 metres.
  let nearest = half - Math.max(Math.abs(x), Math.abs(z));
  for (const face of faces) {
    // Keeps 0.1 metres free at both ends. A wall shorter than the piece plus 0.2 gives low > high
    // and is passed over.
    const [low, high] = [face.min + w / 2 + 0.1, face.max - w / 2 - 0.1];
    const { along, across } = besideFace(face, { x, z });
    const distance = Math.abs(across - face.plane);
    const isBeside = along >= face.min - 0.3 && along <= face.max + 0.3;
    if (low > high || !isBeside || (across - face.plane) * face.sign < -0.05 || distance >= nearest) continue;
    nearest = distance;
    const place = clamp(toGrid(along), low, high);
    const against = toMillimetre(face.plane + face.sign * (INNER_WALL_GAP + d / 2));
    spot = {
      type,
      rot: face.faceRot,
      ...(face.horizontal ? { x: place, z: against } : { x: against, z: place }),
    };
  }
  return spot;
}

/** Whether a picture on the wall would cover another one. */
export const wallArtOverlaps = (item: DenItem, items: readonly DenItem[], skip = -1): boolean =>
  item.type === 'wallArt' &&
  items.some((other, index) => {
    if (index === skip || other.type !== 'wallArt' || other.rot !== item.rot) return false;
    const [dx, dz] = [Math.abs(other.x - item.x), Math.abs(other.z - item.z)];
    const [along, across] = item.rot % 2 ? [dz, dx] : [dx, dz];
    const height = Math.abs((other.heightOffset ?? 0) - (item.heightOffset ?? 0));
    // Just under 1.2, the width of a picture, so that two hung edge to edge do not count as
    // overlapping through rounding.
    return across < 0.2 && along < 1.199 && height < 0.899;
  });
