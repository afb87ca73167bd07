import type { BufferGeometry } from 'three';
import { Euler, Matrix4, Quaternion, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Vec3 } from '@/core/three/vec3';

/** One simple solid of an accessory or pet: scaled, then turned, then moved. */
export interface AccessoryPiece<Shape extends string = string, Paint extends string = string> {
  shape: Shape;
  paint: Paint;
  p: Vec3;
  s?: Vec3;
  /** Radians about x, y and z, in this order. */
  r?: Vec3;
}

/** Melts pieces into one geometry. The shapes are copied, so they can be shared. */
export function mergePieces<Shape extends string>(
  pieces: readonly AccessoryPiece<Shape>[],
  shapeOf: (shape: Shape) => BufferGeometry,
): BufferGeometry {
  const place = new Matrix4();
  const turn = new Quaternion();
  // Extruded shapes come without an index, and all have to agree.
  const plain = pieces.some(({ shape }) => !shapeOf(shape).index);
  const copies = pieces.map(({ shape, p, s = [1, 1, 1], r = [0, 0, 0] }) => {
    place.compose(new Vector3(...p), turn.setFromEuler(new Euler(...r)), new Vector3(...s));
    const source = shapeOf(shape);
    const copy = plain && source.index ? source.toNonIndexed() : source.clone();
    return copy.applyMatrix4(place);
  });
  const merged = mergeGeometries(copies);
  for (const copy of copies) copy.dispose();
  return merged;
}
