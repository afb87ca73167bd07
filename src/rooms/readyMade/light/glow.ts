import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  DynamicDrawUsage,
  Float32BufferAttribute,
  Group,
  Mesh,
  MeshBasicMaterial,
  Points,
  PointsMaterial,
  Sprite,
  SpriteMaterial,
} from 'three';
import { canvasOf } from '@/core/three/paint';
import { softDisc } from '@/core/three/softDisc';
import type { Vec3 } from '@/core/three/vec3';
import { glowing } from '@/rooms/three/glowing';

export interface Lamp {
  at: Vec3;
  /** Width of the halo in metres. */
  size: number;
  colour: string;
  strength?: number;
}

/** A light that shines in the baked picture alone, and so costs nothing. A room lists them in `userData.bakedLamps`. */
export interface BakedLamp {
  at: Vec3;
  colour: string;
  intensity: number;
  range: number;
  /** Half of its extent in metres. */
  size?: Vec3;
  /** Its colour is then the room's `flicker` uniform. */
  flickers?: boolean;
}

/** Soft light around lamps, in place of screen effects. Tone mapping would bleach its colour, so it has none. */
export function haloes(lamps: Lamp[]): Group {
  const group = new Group();
  for (const { at, size, colour, strength = 0.5 } of lamps) {
    const sprite = new Sprite(new SpriteMaterial(glowing(colour, strength)));
    sprite.position.set(...at);
    sprite.scale.setScalar(size);
    group.add(sprite);
  }
  return group;
}

/** Many small lights in one draw: strings of bulbs, fireflies, sparks. */
export function sparkle(places: number[], size: number, colour: string, strength = 1): Points {
  const geometry = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(places, 3));
  return new Points(
    geometry,
    new PointsMaterial({
      ...glowing(colour, strength),
      size,
    }),
  );
}

const UV = [0, 0, 1, 0, 1, 1, 0, 1];
const ORDER = [0, 1, 2, 0, 2, 3];

/** Soft shadows under people, all in one draw. Without them characters float over baked floors. */
export function footShadows(most: number) {
  const map = new CanvasTexture(
    canvasOf(
      128,
      128,
      softDisc(128, [
        [0, 'rgba(0,0,0,.75)'],
        [0.3, 'rgba(0,0,0,.66)'],
        [0.65, 'rgba(0,0,0,.2)'],
        [1, 'rgba(0,0,0,0)'],
      ]),
    ),
  );
  const sheets = new BufferGeometry();
  const corners = new BufferAttribute(new Float32Array(most * 12), 3).setUsage(DynamicDrawUsage);
  sheets.setAttribute('position', corners);
  sheets.setAttribute(
    'uv',
    new BufferAttribute(
      Float32Array.from({ length: most * 8 }, (_, i) => UV[i % 8] ?? 0),
      2,
    ),
  );
  sheets.setIndex(Array.from({ length: most * 6 }, (_, i) => 4 * Math.floor(i / 6) + (ORDER[i % 6] ?? 0)));
  const material = new MeshBasicMaterial({
    map,
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
  });
  const object = new Mesh(sheets, material);
  sheets.setDrawRange(0, 0);
  object.frustumCulled = false;
  return {
    object,
    /** Call once a frame with everybody's feet; `size` is about the shoulder width times 2. */
    place(feet: { x: number; y: number; z: number; size?: number }[]) {
      const shown = feet.slice(0, most);
      sheets.setDrawRange(0, shown.length * 6);
      for (const [i, { x, y, z, size = 1.15 }] of shown.entries())
        for (let k = 0; k < 4; k++) {
          const [u, v] = [(UV[k * 2] as number) - 0.5, (UV[k * 2 + 1] as number) - 0.5];
          corners.setXYZ(i * 4 + k, x + u * size, y + 0.028, z - v * size);
        }
      corners.needsUpdate = true;
    },
    dispose() {
      map.dispose();
      sheets.dispose();
      material.dispose();
    },
  };
}
