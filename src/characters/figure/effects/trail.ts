import { type Object3D, Vector3 } from 'three';
import { createParticleCloud, type ParticleLook } from './particleCloud';
import type { SpriteKind } from './sprites';

const TRAIL_PARTICLE_COUNT = 24;
const PAUSE_SECONDS = 0.07;
const LIFE_SECONDS = 0.9;

interface TrailKind {
  sprite: SpriteKind;
  /** Metres. */
  size: number;
  /** Without one it is the colour of the aura. */
  colour?: string;
  /** Metres a second. */
  rise: number;
}

/** In the order of the trails that people choose from; the first is none. */
export const TRAIL_KINDS: readonly (TrailKind | null)[] = [
  null,
  { sprite: 'dust', size: 0.3, colour: '#d9c6a3', rise: 0.15 },
  { sprite: 'petal', size: 0.2, colour: '#ffb3c8', rise: 0.3 },
  { sprite: 'sparkle', size: 0.18, rise: 0.3 },
];

const scatter = () => (Math.random() - 0.5) * 0.3;

/** What whirls up where a figure walks. It stays where it was left, so it lives in the world's frame. */
export function createTrail(look: ParticleLook, rise: number) {
  const cloud = createParticleCloud(TRAIL_PARTICLE_COUNT, look);
  cloud.object.matrixAutoUpdate = false;
  cloud.object.matrixWorldAutoUpdate = false;
  const ages = new Array<number>(TRAIL_PARTICLE_COUNT).fill(LIFE_SECONDS);
  const at = new Vector3();
  let next = 0;
  let pause = 0;
  return {
    object: cloud.object,
    update(walker: Object3D, walking: boolean, dt: number) {
      pause -= dt;
      if (walking && pause <= 0) {
        pause = PAUSE_SECONDS;
        walker.getWorldPosition(at);
        cloud.put(next, at.x + scatter(), at.y + 0.04, at.z + scatter());
        ages[next] = 0;
        next = (next + 1) % TRAIL_PARTICLE_COUNT;
      }
      for (const [n, before] of ages.entries()) {
        if (before >= LIFE_SECONDS) continue;
        const age = before + dt;
        ages[n] = age;
        cloud.light(n, Math.max(0, 1 - age / LIFE_SECONDS));
        cloud.raise(n, rise * dt);
      }
    },
    dispose: cloud.dispose,
  };
}
