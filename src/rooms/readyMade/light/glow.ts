import {
  BufferGeometry,
  CanvasTexture,
  Float32BufferAttribute,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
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
  const sheet = new PlaneGeometry(1, 1).rotateX(-Math.PI / 2);
  const material = new MeshBasicMaterial({
    map,
    transparent: true,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -2,
  });
  const object = new InstancedMesh(sheet, material, most);
  object.count = 0;
  object.frustumCulled = false;
  const matrix = new Matrix4();
  return {
    object,
    /** Call once a frame with everybody's feet; `size` is about the shoulder width times 2. */
    place(feet: { x: number; y: number; z: number; size?: number }[]) {
      object.count = Math.min(most, feet.length);
      feet.slice(0, most).forEach(({ x, y, z, size = 1.15 }, i) => {
        object.setMatrixAt(i, matrix.makeScale(size, 1, size).setPosition(x, y + 0.028, z));
      });
      object.instanceMatrix.needsUpdate = true;
    },
    dispose() {
      map.dispose();
      sheet.dispose();
      material.dispose();
      object.dispose();
    },
  };
}
