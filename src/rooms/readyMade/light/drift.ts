import type { Points } from 'three';
import type { Vec3 } from '@/core/three/vec3';

/** Lets the first `count` of many small lights float about their places: how far, and how fast, along each axis. */
export function drift(lights: Points, count: number, reach: Vec3, pace: Vec3): (time: number) => void {
  const at = lights.geometry.getAttribute('position');
  const rest = at.clone();
  return (t) => {
    for (let i = 0; i < count; i++)
      at.setXYZ(
        i,
        rest.getX(i) + reach[0] * Math.sin(pace[0] * t + i),
        rest.getY(i) + reach[1] * Math.sin(pace[1] * t + 2 * i),
        rest.getZ(i) + reach[2] * Math.cos(pace[2] * t + i),
      );
    at.needsUpdate = true;
  };
}
