import {
  BoxGeometry,
  type BufferGeometry,
  type Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
} from 'three';
import { createAssets } from '@/core/three/assets';
import { seededRandom } from '@/core/three/random';
import type { Vec3 } from '@/core/three/vec3';
import { bevelBox } from '@/rooms/three/bevelBox';
import { coloured } from '@/rooms/three/coloured';
import { createFinishes, type Finish } from '@/rooms/three/finishes';
import { mergeByFinish } from '@/rooms/three/mergeByFinish';
import { calmLight } from './calmLight';

/** `dress` gives the materials the light of their room; in a Den that is `room.light.dress`. */
export interface BoardLook {
  dress?: <T extends Material>(material: T) => T;
}

export const BOARD_COLORS = {
  border: '#4a2e1c',
  light: '#e6cfa3',
  dark: '#a8784c',
  ivory: '#f1e6cf',
  ebony: '#3a2a20',
  gold: '#d8b04a',
  select: '#ffd54a',
  target: '#4cc06a',
  last: '#7fb4ff',
  check: '#e0453a',
} as const;

export type BoardKit = ReturnType<typeof createBoardKit>;

/** Shapes and materials of one board: each is made when first asked for, and `dispose` frees them all. */
export function createBoardKit({ dress: roomLight = (material) => material }: BoardLook = {}) {
  const dress = <T extends Material>(material: T) => calmLight(roomLight(material));
  const assets = createAssets();
  const { track } = assets;
  const materials = new Map<string, MeshStandardMaterial>();
  const finishes = createFinishes(assets, seededRandom(64), dress);

  const cachedGeometry = (name: string, make: () => BufferGeometry) =>
    assets.cachedGeometry(name, () => coloured(make()));

  return {
    ...assets,
    dress,
    cachedGeometry,
    material(colour: string, opacity = 1, roughness = 0.6) {
      const key = `${colour} ${opacity} ${roughness}`;
      let found = materials.get(key);
      if (!found) {
        const clear = opacity < 1;
        found = track(
          dress(
            new MeshStandardMaterial({
              color: colour,
              roughness,
              metalness: 0.05,
              opacity,
              transparent: clear,
              depthWrite: !clear,
            }),
          ),
        );
        materials.set(key, found);
      }
      return found;
    },
    /** A material of its own, to be given pictures or changed. */
    own: finishes.own,
    /** A board or beam with broken edges; `merge` later makes one draw of all that share a finish. */
    block(group: Group, size: Vec3, at: Vec3, colour: string, bevel = 0.003, finish: Finish = 'wood') {
      const shape = cachedGeometry(`block ${size} ${bevel}`, () =>
        bevel ? bevelBox(...size, bevel) : plainBox(size),
      );
      return put(group, shape, finishes.make(finish, colour), at);
    },
    part: (group: Group, shape: BufferGeometry, at: Vec3, colour: string, finish: Finish = 'wood') =>
      put(group, coloured(track(shape)), finishes.make(finish, colour), at),
    merge(group: Group) {
      for (const made of mergeByFinish(group, (mesh) => !mesh.visible, track)) made.castShadow = false;
    },
  };
}

function put(group: Group, shape: BufferGeometry, material: Material, at: Vec3) {
  const mesh = new Mesh(shape, material);
  mesh.position.set(...at);
  mesh.receiveShadow = true;
  group.add(mesh);
  return mesh;
}

/** For inlays, whose edges nobody sees; its grain is as large as on all other wood. */
function plainBox([width, height, depth]: Vec3) {
  const box = new BoxGeometry(width, height, depth);
  const uv = box.getAttribute('uv');
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) * width, uv.getY(i) * depth);
  return box;
}
