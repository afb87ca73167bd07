import {
  BoxGeometry,
  CylinderGeometry,
  type Group,
  type Material,
  type Mesh,
  type Object3D,
  SphereGeometry,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import type { Shapes } from '@/core/three/assets';
import { seededRandom } from '@/core/three/random';
import type { Vec3 } from '@/core/three/vec3';
import { bevelBox } from '@/rooms/three/bevelBox';
import { createFinishes, type Finish, type Finishes } from '@/rooms/three/finishes';
import { mergeByFinish } from '@/rooms/three/mergeByFinish';
import { createRoomBase } from '@/rooms/three/roomBase';
import { softBox } from '@/rooms/three/softBox';

/** Shapes take a good part of the time that a room takes. The next one, after an edit, finds them here. */
const shapes: Shapes = new Map();
let rooms = 0;

export type RoomKit = ReturnType<typeof createLiveRoomKit>;

/**
 * For rooms whose light changes: shapes are finely cut, since lamps, sun and hour shade them anew.
 * `dress` lets a room change how its materials take light (see `createRoomLight`).
 */
export function createLiveRoomKit(
  root: Group,
  colliders: Object3D,
  seed: number,
  dress: <T extends Material>(material: T) => T = (material) => material,
) {
  let finishes = {} as Finishes;
  let boxOf: (size: Vec3, radius: number, rough: boolean) => ReturnType<typeof softBox>;
  const base = createRoomBase(
    root,
    colliders,
    seed,
    (assets) => {
      const { cachedGeometry, track } = assets;
      finishes = createFinishes(assets, seededRandom(seed), dress);
      const ball = track(new SphereGeometry(1, 20, 14));
      boxOf = ([width, height, depth], radius, rough) =>
        cachedGeometry(`box ${width} ${height} ${depth} ${radius} ${rough}`, () => {
          const least = Math.min(width, height, depth);
          if (rough && least > 0.03)
            return softBox(width, height, depth, radius, { bulge: Math.min(0.03, least / 5) });
          if (radius > 0.014)
            return new RoundedBoxGeometry(width, height, depth, 3, Math.min(radius, least / 2 - 0.001));
          // Below 12 mm a slope is smaller than a pixel from anywhere in the room.
          if (least < 0.012) return new BoxGeometry(width, height, depth);
          return bevelBox(width, height, depth, radius || Math.min(0.006, least / 6));
        });
      return {
        material: (colour, rough = false, glow = false) =>
          finishes.make(glow ? 'glow' : rough ? 'soft' : 'plain', colour),
        box: boxOf,
        ball: () => ball,
        column: (top, bottom, height) =>
          cachedGeometry(
            `cylinder ${top} ${bottom} ${height}`,
            () => new CylinderGeometry(top, bottom, height, 24),
          ),
      };
    },
    shapes,
  );
  rooms++;
  base.track({
    dispose() {
      rooms--;
      if (!rooms) shapes.clear();
    },
  });
  return {
    ...base,
    /** A material by what it is made of; `material` covers plain, soft and glowing things. */
    finish: finishes.make,
    ownMaterial: finishes.own,
    /** A box of another finish, such as wood. */
    boxOf: (kind: Finish, size: Vec3, position: Vec3, colour: string, parent: Group = root, radius = 0) =>
      base.mesh(boxOf(size, radius, false), finishes.make(kind, colour), position, parent),
    /** Merges what stands still into one mesh for each finish; returns the merged meshes. */
    batch: (skip: (mesh: Mesh) => boolean, within: Group = root) => mergeByFinish(within, skip, base.track),
  };
}
