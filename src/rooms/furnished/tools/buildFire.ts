/*
 * Builds a fire as one group that is placed and scaled as a whole: logs, a glowing bed, flame
 * sprites, embers, smoke and light. The flame materials are made once and shared between fires,
 * while embers and smoke belong to a single fire. Only the parts that are to move are enlisted at
 * the end, with the measures they started from.
 */
import {
  AdditiveBlending,
  BufferGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  Points,
  PointsMaterial,
  Sprite,
  SpriteMaterial,
} from 'three';
import { seededRandom } from '@/core/three/random';
import { softDisc } from '@/core/three/softDisc';
import type { Vec3 } from '@/core/three/vec3';
import { paintFlame } from '../painters/flame';
import type { DenTools } from './types';

/** x, z, width and height of each flame. */
const FLAMES = [
  [-0.11, 0.01, 0.34, 0.34],
  [0.11, 0.02, 0.32, 0.32],
  [0, -0.02, 0.46, 0.52],
  [-0.05, 0.03, 0.27, 0.27],
  [0.06, 0.01, 0.26, 0.25],
] as const;

/**
 * x, z and turn about the upright axis of each log.
 */
const LOGS = [
  [-0.12, 0, 0.35],
  [0.12, 0.02, -0.35],
  [0, -0.06, 0],
] as const;

/**
 * Keyed by the `track` function, so tools objects that carry the same one find the same flames.
 * Being weak, the map does not keep a room's tools alive.
 */
const flameMaterials = new WeakMap<DenTools['track'], SpriteMaterial[]>();

/** The four pictures that every fire of a room changes between. */
export function flamesOf(den: DenTools): SpriteMaterial[] {
  let made = flameMaterials.get(den.track);
  if (!made) {
    // One generator with a fixed seed runs through all four pictures, so each takes up the
    // sequence where the last one left it.
    const random = seededRandom(97);
    made = den.shared(() =>
      [0, 1, 2, 3].map(() =>
        den.track(
          new SpriteMaterial({
            map: den.srgbTexture(64, 128, (context) => paintFlame(context, random)),
            // Five flames add up: white ones would burn a hole into the picture.
            color: '#ffbe8c',
            transparent: true,
            blending: AdditiveBlending,
            depthWrite: false,
          }),
        ),
      ),
    );
    flameMaterials.set(den.track, made);
  }
  return made;
}

/** Logs, embers and flames with their flickering light. The room moves what is registered. */
export function buildFire(den: DenTools, parent: Group, position: Vec3, scale: number) {
  const { ellipsoid, finish, glow, halo, mesh, random, registered, track } = den;
  const fire = new Group();
  fire.position.set(...position);
  fire.scale.setScalar(scale);
  parent.add(fire);
  for (const [x, z, turn] of LOGS) {
    const log = mesh(
      den.cachedGeometry('log', () => new CylinderGeometry(0.055, 0.06, 0.55, 10)),
      finish('log', '#9a7a60'),
      [x, 0.07, z],
      fire,
    );
    // The turn about z acts first and lays the upright cylinder along x; the turn about y then
    // swings it level, by about 20 degrees for 0.35.
    log.rotation.set(0, turn, Math.PI / 2);
  }
  ellipsoid([0, 0.05, 0], [0.22, 0.03, 0.12], '#ff5a1a', fire, false, true);
  ellipsoid([0, 0.045, 0], [0.27, 0.035, 0.16], '#c2310f', fire, false, true);
  // The narrowest and lightest ember bed sits highest, so the glow pales towards the middle.
  ellipsoid([0, 0.06, 0], [0.2, 0.03, 0.11], '#ff7a22', fire, false, true);
  const materials = flamesOf(den);
  const flames = FLAMES.map(([x, z, width, height], n) => {
    // With five flames and four materials, the last starts with the same picture as the first.
    // Changing a material itself would show in every fire that uses it.
    const sprite = new Sprite(materials[n % 4]);
    // Anchored near its foot, a flame that is stretched grows upwards and stays on the logs.
    sprite.center.set(0.5, 0.06);
    sprite.position.set(x, 0.09, z);
    sprite.scale.set(width, height, 1);
    sprite.renderOrder = 3;
    fire.add(sprite);
    // The size and x as built are kept beside the sprite, as its own values can change while it
    // flickers.
    return { sprite, width, height, x };
  });
  // Eighteen points start at scattered heights up to 0.9, so the embers do not rise as one layer.
  const embers = new Points(
    track(
      new BufferGeometry().setAttribute(
        'position',
        new Float32BufferAttribute(
          Array.from({ length: 18 }, () => [
            random() * 0.3 - 0.15,
            random() * 0.9,
            random() * 0.2 - 0.1,
          ]).flat(),
          3,
        ),
      ),
    ),
    track(
      new PointsMaterial({
        color: '#ffb35a',
        size: 0.018,
        transparent: true,
        opacity: 0.9,
        blending: AdditiveBlending,
        depthWrite: false,
      }),
    ),
  );
  // They leave the place where they began.
  embers.frustumCulled = false;
  fire.add(embers);
  const smoke = new Sprite(
    track(
      new SpriteMaterial({
        map: den.srgbTexture(
          64,
          64,
          softDisc(64, [
            [0, 'rgba(120,110,100,.35)'],
            [1, 'rgba(120,110,100,0)'],
          ]),
        ),
        transparent: true,
        opacity: 0.3,
        depthWrite: false,
      }),
    ),
  );
  smoke.position.set(0, 0.8, 0);
  smoke.scale.setScalar(0.6);
  fire.add(smoke);
  halo(fire, [0, 0.25, 0.12], 1.9, '#ff8a3a', 0.55);
  glow(fire, [0, 0.5, 0.4], '#ff9a4a', 9, 8, true);
  // Logs, ember beds and halo are left out of the entry.
  den.enlist(registered.fires, { flames, embers, smoke });
}
