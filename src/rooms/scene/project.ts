import { type Camera, Vector3 } from 'three';

const at = new Vector3();

/** The pixel of an element that shows a point of the room; nothing behind the camera. */
export function project(
  camera: Camera,
  { clientWidth, clientHeight }: HTMLElement,
  x: number,
  y: number,
  z: number,
): { x: number; y: number } | null {
  at.set(x, y, z).project(camera);
  if (at.z > 1) return null;
  return { x: ((at.x + 1) / 2) * clientWidth, y: ((1 - at.y) / 2) * clientHeight };
}
