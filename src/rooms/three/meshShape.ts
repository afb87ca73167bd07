/*
 * Turns plain number lists into an indexed geometry: a list's key becomes the attribute's name,
 * with two numbers a corner for uv and three otherwise.
 */
import { BufferGeometry, Float32BufferAttribute } from 'three';

interface Corners {
  position: number[];
  normal?: number[];
  uv: number[];
  color?: number[];
}

/** Corners, each given by its numbers, joined to triangles. */
export function meshShape(corners: Corners, index: number[]): BufferGeometry {
  const made = new BufferGeometry();
  for (const [name, numbers] of Object.entries(corners))
    made.setAttribute(name, new Float32BufferAttribute(numbers, name === 'uv' ? 2 : 3));
  made.setIndex(index);
  return made;
}
