/*
 * Scatters up to 170 trees, firs and broadleaf, over the ground round the fire. Candidate places
 * are drawn at random, tested against everything that must stay clear, and planted from a few
 * shared shapes that are scaled and turned for each tree. Places and sizes come from one random
 * sequence in the kit, so adding, dropping or reordering a draw moves every later tree. The caller
 * gets back spheres that mark the foliage and a function that waits for the leaf materials.
 */
import {
  type BufferGeometry,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  IcosahedronGeometry,
  type Material,
  Sphere,
  Vector3,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import {
  CAMPFIRE_BOUNDS,
  CAMPFIRE_HAMMOCKS,
  CAMPFIRE_HILL,
  campfireGroundHeight,
} from '@/core/rooms/campfirePlaces';
import { seededRandom } from '@/core/three/random';
import { crown, firTier, leafMaterials } from '../furniture/foliage';
import type { RoomKit } from '../kit/bakedRoomKit';
import { BOULDERS, CLEARINGS, LAMP_POSTS } from './clearing';
import { offTrail } from './meadow';

/** One normal a corner: a soft ball, and a fifth of the light points. */
function rounded(flat: BufferGeometry): BufferGeometry {
  // Corners merge only when all their attributes agree, so the per-face normals and uv have to go
  // first. An icosahedron then drops from 60 corners to 12.
  flat.deleteAttribute('normal');
  flat.deleteAttribute('uv');
  const made = mergeVertices(flat, 1e-4);
  made.computeVertexNormals();
  // The blank uv is sized from the merged corner count, not the count the shape came in with.
  made.setAttribute(
    'uv',
    new Float32BufferAttribute(new Float32Array(made.getAttribute('position').count * 2), 2),
  );
  return made;
}

export function plantForest(kit: RoomKit) {
  const { random } = kit;
  const broad = leafMaterials(kit, 'foliage', ['#4f7d5e', '#618c62', '#457159']);
  const firs = leafMaterials(kit, 'needles', ['#4a7f69', '#5a9177']);
  const dark = kit.material('#1d3329');
  dark.userData.finish = 'plain';
  // The shapes draw from a sequence of their own, so changing this seed leaves the draws for
  // places and sizes alone.
  const looks = seededRandom(31);
  const crowns = [0, 1, 2].map(() => kit.track(crown(looks, 42, 0.58)));
  const tiers = [0, 1, 2].map(() => kit.track(firTier(looks, 26)));
  const core = kit.track(rounded(new IcosahedronGeometry(0.62, 0)));
  // Shorter than the twigs round it, or its lower end would look like a plate.
  const spine = kit.track(new ConeGeometry(0.36, 0.6, 9, 1, true));
  // One metre tall and centred on its middle, so a y scale is the trunk's height in metres and the
  // mesh has to sit at half of it.
  const trunk = kit.track(new CylinderGeometry(0.16, 0.26, 1, 9, 1, true));
  const wood = kit.material('#4b3122');

  // All the tests must pass. A tree at x 0, z -12 fails the first one, while x 8, z -12 passes it
  // and goes on to the next.
  const free = (x: number, z: number) =>
    // Nobody at the fire should have a tree in front of the screen.
    !(z < 0 && z > -13 && Math.abs(x) < 7.5) &&
    // Crowns reach 2 m out and must not swallow the strings of lights.
    Math.hypot(x, z) >= 11 &&
    Math.hypot(x - CAMPFIRE_HILL.x, z - CAMPFIRE_HILL.z) >= CAMPFIRE_HILL.foot + 1.5 &&
    CLEARINGS.every(([cx, cz, radius]) => Math.hypot(x - cx, z - cz) >= radius + 2.2) &&
    offTrail(x, z) > 2.6 &&
    CAMPFIRE_HAMMOCKS.every((h) => Math.hypot(x - h.x, z - h.z) > 2.9) &&
    BOULDERS.every(([bx, bz, size]) => Math.hypot(x - bx, z - bz) > size + 0.6) &&
    LAMP_POSTS.every(([lx, lz]) => Math.hypot(x - lx, z - lz) > 1.2);

  /** Whoever looks about from within one sees nothing but leaves. */
  const crownsAt: Sphere[] = [];
  const fill = (x: number, y: number, z: number, radius: number) =>
    crownsAt.push(new Sphere(new Vector3(x, y, z), radius));

  // s runs from 0.8 to 1.5 and scales the whole tree, heights and offsets alike, so its
  // proportions hold at any size.
  const plant = (x: number, z: number) => {
    const floor = campfireGroundHeight(x, z);
    const s = 0.8 + 0.7 * random();
    const stem = (scale: [number, number, number], y: number) => {
      const made = kit.mesh(trunk, wood, [x, floor + y, z]);
      made.scale.set(...scale);
      made.userData.lightStep = 2.4;
    };
    // About two trees in five are firs. The trunk is 2s tall and centred at s, so it ends inside
    // the foliage of the lowest tier at 1.6s.
    if (random() < 0.4) {
      stem([s, 2 * s, s], s);
      for (let k = 0; k < 3; k++) {
        // Going up, the tiers narrow from 1.9s to 1.4s to 0.9s, while their heights rise through
        // 1.6s, 2.75s and 3.9s.
        const wide = (1.9 - 0.5 * k) * s;
        const y = floor + (1.6 + 1.15 * k) * s;
        const tier = kit.mesh(tiers[k] as BufferGeometry, firs.materials[k % 2] as Material, [x, y, z]);
        tier.scale.set(wide, 1.9 * s, wide);
        // Turning by the tree's own x varies the look without spending a random draw.
        tier.rotation.y = k + x;
        tier.userData.noShade = true;
        fill(x, y, z, 0.85 * wide);
        const inner = kit.mesh(spine, dark, [x, y + 0.62 * s, z]);
        inner.scale.set(wide, 1.9 * s, wide);
        inner.userData.lightStep = 9;
      }
    } else {
      stem([1.1 * s, 2.6 * s, 1.1 * s], 1.3 * s);
      const leaves = broad.materials[Math.floor(3 * random())];
      for (let k = 0; k < 3; k++) {
        // The three balls stand side by side at -0.7s, 0 and 0.7s, the middle one 0.7s higher than
        // its neighbours.
        const at: [number, number, number] = [
          x + 0.7 * s * (k - 1),
          floor + (3 + 0.7 * (k % 2)) * s,
          z + s * (random() - 0.5),
        ];
        const size = (1.2 + 0.5 * random()) * s;
        const turn: [number, number, number] = [3 * random(), 3 * random(), 0];
        const ball = kit.mesh(crowns[k] as BufferGeometry, leaves as Material, at);
        ball.scale.setScalar(size);
        ball.rotation.set(...turn);
        ball.userData.noShade = true;
        fill(...at, 1.15 * size);
        const inner = kit.mesh(core, dark, at);
        inner.scale.setScalar(size);
        inner.userData.lightStep = 9;
      }
    }
    // Only trees within a metre of the walkable bounds get a collider; the far ring can't be
    // reached.
    if (Math.abs(x) < CAMPFIRE_BOUNDS.x + 1 && Math.abs(z) < CAMPFIRE_BOUNDS.z + 1)
      kit.collider([0.6, 3, 0.6], [x, 1.5, z]);
  };

  // First a far ring, then trees close around the clearing: they are what firelight reaches.
  let trees = 0;
  // The cap on attempts ends the loop even when free places run out, so there may be fewer than
  // 170 trees.
  for (let attempt = 0; attempt < 900 && trees < 170; attempt++) {
    const turn = 2 * Math.PI * random();
    // The first 90 trees stand 22 to 46 m out. Later ones are drawn from 9 to 25 m, of which the
    // distance test in free keeps only 11 m and beyond.
    const far = trees < 90 ? 22 + 24 * random() : 9 + 16 * random();
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    if (!free(x, z)) continue;
    plant(x, z);
    trees++;
  }
  return { crowns: crownsAt, ready: () => Promise.all([broad.ready(), firs.ready()]) };
}
