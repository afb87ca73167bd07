import { Vector3 } from 'three';
import { pointsOf } from './cutShape';
import type { PartShape } from './partShape';

/** Moves one point of space. */
export type Bend = (point: Vector3) => void;

const STEP = 0.002;

/** Moves all points, and turns normals as their surroundings turn: sculpted ones look rounder than computed ones. */
export function bendShape(shape: PartShape, bend: Bend): PartShape {
  const position = shape.position.slice();
  const normal = shape.normal.slice();
  const at = new Vector3();
  const facing = new Vector3();
  const across = new Vector3();
  const along = new Vector3();
  const moved = new Vector3();
  for (let i = 0; i < pointsOf(shape) * 3; i += 3) {
    at.fromArray(position, i);
    facing.fromArray(normal, i);
    bend(moved.copy(at));
    // Two directions in the surface, as they lie after the move.
    if (Math.abs(facing.y) < 0.9) across.set(facing.z, 0, -facing.x).normalize();
    else across.set(0, -facing.z, facing.y).normalize();
    along.crossVectors(facing, across);
    for (const way of [across, along]) {
      way.multiplyScalar(STEP).add(at);
      bend(way);
      way.sub(moved);
    }
    facing.crossVectors(across, along).normalize();
    moved.toArray(position, i);
    if (facing.lengthSq()) facing.toArray(normal, i);
  }
  return { ...shape, position, normal };
}
