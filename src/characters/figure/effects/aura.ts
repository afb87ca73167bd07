/*
 * Builds the particles that move around a figure, plus a cloud sprite for the rain aura. The
 * motion picked by the aura's number writes place and light into each mote, and the update copies
 * both into the particle cloud. Textures come from the caller and are not disposed here.
 */
import { Group, Sprite, SpriteMaterial, type Texture } from 'three';
import { AURA_MOTIONS, AURA_PARTICLE_COUNT, type Mote, RAIN_CLOUD } from './auraMotions';
import { createParticleCloud } from './particleCloud';
import type { SpriteKind } from './sprites';

function motes(): Mote[] {
  const seeds = Array.from({ length: 2 * AURA_PARTICLE_COUNT }, Math.random);
  // Wraps at the end: with 28 motes there are 56 seeds, and the last mote asks for number 57,
  // which becomes 1. So c of a mote equals b of the next one.
  const seed = (at: number) => seeds[at % seeds.length] as number;
  return Array.from({ length: AURA_PARTICLE_COUNT }, (_, n) => ({
    n,
    a: seed(2 * n),
    b: seed(2 * n + 1),
    c: seed(2 * n + 3),
    x: 0,
    y: 0,
    z: 0,
    light: 0,
  }));
}

function createRainCloud(mask: Texture) {
  const material = new SpriteMaterial({
    alphaMap: mask,
    color: '#c9d3e6',
    transparent: true,
    depthWrite: false,
  });
  const sprite = new Sprite(material);
  sprite.scale.set(0.75, 0.45, 1);
  return sprite;
}

/** What floats around a figure. */
export function createAura(kind: number, colour: string, maskOf: (sprite: SpriteKind) => Texture) {
  const aura = AURA_MOTIONS[kind];
  if (!aura) return null;
  const cloud = createParticleCloud(AURA_PARTICLE_COUNT, {
    mask: maskOf(aura.sprite),
    size: aura.size,
    colour: aura.colour ?? colour,
  });
  const object = new Group().add(cloud.object);
  const rainCloud = kind === RAIN_CLOUD ? createRainCloud(maskOf('cloud')) : null;
  if (rainCloud) object.add(rainCloud);
  const all = motes();
  return {
    object,
    update(time: number, height: number) {
      for (const mote of all) {
        aura.move(mote, time, height);
        cloud.put(mote.n, mote.x, mote.y, mote.z);
        cloud.light(mote.n, mote.light);
      }
      // Sways 5 cm to either side, 32 cm above the given height.
      rainCloud?.position.set(0.05 * Math.sin(0.7 * time), height + 0.32, 0);
    },
    dispose() {
      object.removeFromParent();
      cloud.dispose();
      rainCloud?.material.dispose();
    },
  };
}
