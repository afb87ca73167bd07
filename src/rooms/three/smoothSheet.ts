import type { BufferGeometry } from 'three';
import { meshShape } from './meshShape';

/** Corners joined to one smooth surface. Without `uv`, one spot of a picture covers it all. */
export function smoothSheet(
  position: number[],
  index: number[],
  uv = new Array<number>((position.length / 3) * 2).fill(0),
): BufferGeometry {
  const made = meshShape({ position, uv }, index);
  made.computeVertexNormals();
  return made;
}
