import type { Vec3 } from '@/core/three/vec3';
import type { AccessoryPiece } from '../pieces';
import type { AccessoryShape } from './accessoryShapes';

export const ACCESSORY_PAINTS = {
  white: '#fbf7f2',
  dark: '#2d2a33',
  gold: '#f2c14e',
  pink: '#ff9fbf',
  leaf: '#6fbf6a',
  /** Clear: see `accessoryKit`. */
  glass: '#d6ecff',
};

/** `main` is the colour that the person chose. */
export type AccessoryPaint = 'main' | keyof typeof ACCESSORY_PAINTS;

/**
 * Lengths are in head, face, back or hand sizes of whoever wears the accessory; +z is in front of the figure and +x on
 * its left.
 */
export type Piece = AccessoryPiece<AccessoryShape, AccessoryPaint>;

type Place = readonly [p: Vec3, s?: Vec3 | number, r?: Vec3];

export function piece(shape: AccessoryShape, paint: AccessoryPaint, ...[p, s = 1, r]: Place): Piece {
  return { shape, paint, p, s: typeof s === 'number' ? [s, s, s] : s, r };
}

/** The same on the right (-1) and on the left (1). */
export const pair = <Made>(make: (side: number) => Made): Made[] => [make(-1), make(1)];

export const several = (count: number, make: (n: number) => Piece): Piece[] =>
  Array.from({ length: count }, (_, n) => make(n));

/** A round bar from one point to another. */
export function rod(paint: AccessoryPaint, from: Vec3, to: Vec3, radius: number): Piece {
  const [x, y, z] = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
  const length = Math.hypot(x, y, z);
  const middle: Vec3 = [from[0] + x / 2, from[1] + y / 2, from[2] + z / 2];
  // A cylinder along y, turned about z and then x, points there.
  return piece('cyl', paint, middle, [radius, length, radius], [Math.atan2(z, y), 0, -Math.asin(x / length)]);
}
