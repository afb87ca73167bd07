import type { PerspectiveCamera } from 'three';
import type { Vec3 } from '@/core/three/vec3';

/** Where a picture is taken from. */
export interface View {
  from: Vec3;
  to: Vec3;
  /** Vertical angle in degrees: 75 for people's own eyes, 58 behind their avatar, 43 from above. */
  lens?: number;
  /** Lifts the ceiling off. */
  above?: boolean;
}

export function aim(camera: PerspectiveCamera, { from, to, lens = 58 }: View) {
  camera.fov = lens;
  camera.position.set(...from);
  camera.lookAt(...to);
  camera.updateProjectionMatrix();
}
