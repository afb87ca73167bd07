import { Ray, type Sphere, Vector3 } from 'three';

/** Nearer than this, the person themselves would fill the picture. */
const NEAREST_METRES = 1.2;
const GAP_METRES = 0.2;

const sight = new Ray();
const met = new Vector3();

/** How far a camera may stand off from what it looks at without leaves between them. */
export function clearDistance(crowns: readonly Sphere[], target: Vector3, camera: Vector3): number {
  let clear = camera.distanceTo(target);
  sight.origin.copy(target);
  sight.direction.copy(camera).sub(target).normalize();
  for (const crown of crowns) {
    // Who stands under a tree is seen between its leaves.
    if (crown.containsPoint(target) || !sight.intersectSphere(crown, met)) continue;
    clear = Math.min(clear, Math.max(NEAREST_METRES, met.distanceTo(target) - GAP_METRES));
  }
  return clear;
}
