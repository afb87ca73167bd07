import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  DynamicDrawUsage,
  Points,
  PointsMaterial,
  type Texture,
} from 'three';

export interface ParticleLook {
  mask: Texture;
  /** Metres. */
  size: number;
  colour: string;
}

export type ParticleCloud = ReturnType<typeof createParticleCloud>;

/** Glowing particles, drawn in one go. All start dark. */
export function createParticleCloud(count: number, { mask, size, colour }: ParticleLook) {
  const geometry = new BufferGeometry();
  const positions = new BufferAttribute(new Float32Array(count * 3), 3).setUsage(DynamicDrawUsage);
  // Light goes into the fourth value, opacity: a black particle would still darken the page behind a clear canvas.
  const colours = new BufferAttribute(new Float32Array(count * 4).fill(1), 4).setUsage(DynamicDrawUsage);
  for (let n = 0; n < count; n++) colours.setW(n, 0);
  geometry.setAttribute('position', positions);
  geometry.setAttribute('color', colours);
  const material = new PointsMaterial({
    alphaMap: mask,
    size,
    color: colour,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: AdditiveBlending,
  });
  const object = new Points(geometry, material);
  object.frustumCulled = false;
  return {
    object,
    put(n: number, x: number, y: number, z: number) {
      positions.setXYZ(n, x, y, z);
      positions.needsUpdate = true;
    },
    raise(n: number, by: number) {
      positions.setY(n, positions.getY(n) + by);
      positions.needsUpdate = true;
    },
    /** From 0 (dark) to 1. */
    light(n: number, brightness: number) {
      colours.setW(n, brightness);
      colours.needsUpdate = true;
    },
    dispose() {
      object.removeFromParent();
      geometry.dispose();
      material.dispose();
    },
  };
}
