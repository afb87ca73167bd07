import { BufferGeometry, Float32BufferAttribute } from 'three';

/** Corners joined to one smooth surface. Without `uv`, one spot of a picture covers it all. */
export function smoothSheet(position: number[], index: number[], uv?: number[]): BufferGeometry {
  const made = new BufferGeometry();
  made.setAttribute('position', new Float32BufferAttribute(position, 3));
  made.setAttribute('uv', new Float32BufferAttribute(uv ?? new Float32Array((position.length / 3) * 2), 2));
  made.setIndex(index);
  made.computeVertexNormals();
  return made;
}
