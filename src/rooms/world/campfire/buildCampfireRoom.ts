/*
 * Builds a forest clearing at night and returns the object that keeps it moving. Ground, camp,
 * forest, sky, fire and lamps are made one after another; then the meshes are batched and the
 * room's light is asked for. Ground, stones, tufts and trees take their height from one function,
 * so that they agree on where the soil is. Trees and tufts first test a place against trails and
 * clearings. In each frame the fire's strength goes on to the light uniforms, once these exist.
 */
import {
  BufferGeometry,
  CircleGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  DodecahedronGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  type Material,
  type Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Scene,
} from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import {
  CAMPFIRE_HAMMOCKS,
  CAMPFIRE_HILL,
  CAMPFIRE_TRAILS,
  campfireGroundHeight,
} from '@/core/rooms/campfirePlaces';
import { seededRandom } from '@/core/three/random';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { crown, firTier, leafMaterials } from '../furniture/foliage';
import { createBakedRoomKit, type RoomKit } from '../kit/bakedRoomKit';
import { drift } from '../light/drift';
import { sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildCampsite } from './campsite';
import { BOULDERS, CLEARINGS, LAMP_POSTS } from './clearing';
import { buildFire } from './fire';
import { buildNightSky } from './nightSky';

const DEGREE = Math.PI / 180;
/**
 * Trails begin under the paving, whose sides lie about 6 m from the fire, so no gap can open
 * between the two.
 */
const TRAIL_START = 4.6;
/** Metres that one tile of ground covers. */
const MEADOW = 4;

/** A forest clearing at night, with a fire in the middle and seven trails to camp spots. */
export async function buildCampfireRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  // The group joins the scene before the first await, so a half-built room may already hang there
  // while the promise is pending.
  const root = new Group();
  root.name = 'campfire';
  scene.add(root);
  root.userData.ground = { half: 32, height: campfireGroundHeight };
  const kit = createBakedRoomKit(root, colliders, 9137);
  const surface = (color: string, roughness = 1) => kit.track(new MeshStandardMaterial({ color, roughness }));
  const ground = surface('#2b4a3f');
  const clearing = Object.assign(surface('#c8a27c', 0.95), FADES);
  const bark = surface('#b98257', 0.95);
  const trail = Object.assign(surface('#c9a07c'), FADES);

  lay(kit, new CircleGeometry(70, 48).rotateX(-Math.PI / 2), ground, MEADOW);
  lay(kit, hill(), ground, MEADOW);
  lay(kit, fireplace(), clearing, 4);
  lay(kit, trails(), trail, 2.6);
  stonesAndGrass(kit);
  await kit.rest();
  buildCampsite(kit, root, bark);
  await kit.rest();
  for (const x of [-2.95, 2.95]) kit.collider([0.4, 5, 0.4], [x, 2.5, -9]);
  const leavesReady = plantForest(kit);
  await kit.rest();
  const sky = buildNightSky(kit);
  scene.add(sky);
  await kit.rest();
  const fire = buildFire(kit);
  for (const [x, z, intensity, range] of [
    [-15.3, -9.2, 7, 8],
    [14.2, -12, 6, 7],
    [15.9, 1.7, 7, 7],
    [9, 15.6, 6, 7],
    [-14.2, 8.6, 6, 7],
    [0, -23, 7, 8],
    [-1, 18.5, 5, 7],
  ] as const) {
    // The third number of a row is the intensity, the fourth the range in metres. Lamps hang 1.6 m
    // above the soil at their own place, so one on the hill rises with it.
    const lamp = new PointLight('#ffc27a', intensity, range, 1.4);
    lamp.position.set(x, campfireGroundHeight(x, z) + 1.6, z);
    root.add(lamp);
  }
  const fireflies = releaseFireflies(kit);
  meadowGrass(kit);
  await kit.rest();
  // Batching comes after the last call that makes meshes; one added later would miss it. The test
  // singles out ground, meshes with light of their own and whatever belongs to table decor.
  await kit.batch((mesh) => mesh.userData.ground || mesh.userData.ownLight || inDecor(mesh), 'Campfire');

  const light = lightRoom(kit, 'Campfire', () => [
    kit.loadFloor(ground, 'meadow', [1, 1], '#a9c4b4', 'campground'),
    kit.loadFloor(clearing, 'cobble', [1, 1], NIGHT_TINT, 'campground'),
    kit.loadFloor(bark, 'bark', [1, 2], NIGHT_TINT, 'campground'),
    kit.loadFloor(trail, 'trail', [1, 1], NIGHT_TINT, 'campground'),
    leavesReady(),
  ]);

  let previous = 0;
  let isAbove = false;
  return {
    ready: light.ready,
    setOverview(on) {
      isAbove = on;
    },
    update(t) {
      // Time comes in milliseconds, the step goes out in seconds. The first frame, or one after a
      // long pause, would else make the fire leap: a gap of 3000 ms counts as 0.05 s, not 3.
      const dt = Math.min(0.05, (t - previous) / 1000);
      previous = t;
      fire.update(t, dt);
      fireflies(t);
      // The file holds the fire at the strength it was built with.
      const uniforms = light.uniforms();
      // Fire and fireflies move from the first frame on; the light's uniforms may come later.
      if (!uniforms) return;
      // The colour has to be set anew before it is scaled, as multiplyScalar changes it in place
      // and the factors would pile up. An intensity of 40 gives 4.3, one of 30 gives 3.225.
      uniforms.flicker.value.set(FIRE_GLOW).multiplyScalar((fire.light.intensity / 40) * FIRE_REACH);
      uniforms.pupil.value = isAbove ? PUPIL.above : PUPIL.among;
    },
    dispose() {
      // The sky hangs on the scene and not on the room's group, so it has to be taken out by
      // itself.
      scene.remove(sky);
      kit.dispose();
    },
  };
}

/** The eye gets used to the dark and to the colour: a true fire would leave leaves black and trunks red. */
const FIRE_REACH = 4.3;
const NIGHT_TINT = '#f2e6da';
const FIRE_GLOW = '#ffb67c';
/** Seen from above, most of the picture is forest, which only the moon lights. */
const PUPIL = { among: 1.7, above: 3.6 };
/**
 * For sheets that lie on the meadow and fade into it by the alpha of their corners. They write no
 * depth, so where two overlap neither cuts the other off, and the offset pulls them towards the
 * camera, as a lift of 1.5 to 3 cm alone could flicker from afar.
 */
const FADES = {
  transparent: true,
  depthWrite: false,
  vertexColors: true,
  polygonOffset: true,
  polygonOffsetFactor: -1,
  polygonOffsetUnits: -1,
};

/**
 * Climbs from the mesh through its parents and ends with false at the one that has none.
 */
const inDecor = (mesh: Object3D): boolean =>
  mesh.name.startsWith('table-decor-') || (mesh.parent ? inDecor(mesh.parent) : false);

/** Puts a piece of ground into the room, its texture laid out by place, so that neighbours meet without a seam. */
function lay(kit: RoomKit, geometry: BufferGeometry, material: MeshStandardMaterial, metres: number): Mesh {
  const at = geometry.getAttribute('position');
  // Corners must already stand in room coordinates, since the mesh itself stays at the origin.
  // With 4 metres a tile, the corner x 6, z -2 gets u 1.5, v 0.5. A uv that the geometry brought
  // along is replaced.
  const uv = new Float32Array(at.count * 2);
  for (let i = 0; i < at.count; i++) {
    uv[i * 2] = at.getX(i) / metres;
    uv[i * 2 + 1] = -at.getZ(i) / metres;
  }
  geometry.setAttribute('uv', new Float32BufferAttribute(uv, 2));
  const mesh = kit.mesh(geometry, material, [0, 0, 0]);
  mesh.castShadow = false;
  mesh.userData.ground = true;
  return mesh;
}

function hill(): BufferGeometry {
  // Corners stand half a metre apart. The plane is turned flat first and moved after, or the turn
  // would swing it about the room's origin.
  const made = new PlaneGeometry(18, 18, 36, 36)
    .rotateX(-Math.PI / 2)
    .translate(CAMPFIRE_HILL.x, 0, CAMPFIRE_HILL.z);
  const at = made.getAttribute('position');
  // Two centimetres lower than the true height: where the hill runs out to 0, its sheet dips under
  // the flat meadow instead of flickering against it.
  for (let i = 0; i < at.count; i++) at.setY(i, campfireGroundHeight(at.getX(i), at.getZ(i)) - 0.02);
  made.computeVertexNormals();
  return made;
}

const fraction = (v: number) => v - Math.floor(v);
/**
 * The same number in gives the same number out, from 0 up to but not including 1. Edges and shades
 * thus need no random stream.
 */
const hash = (v: number) => fraction(43758.5453 * Math.sin(127.1 * v));
/**
 * The three weights add up to 1, so the result stays between -1 and 1. The last part jumps at each
 * third of a unit, which makes an edge ragged rather than wavy.
 */
const wobble = (v: number) =>
  0.55 * Math.sin(1.7 * v) + 0.3 * Math.sin(4.3 * v + 1) + 0.15 * (2 * hash(Math.floor(3 * v)) - 1);

/** The ground without the pavilion's deck, or a path would climb onto the boards. */
const soil = (x: number, z: number) =>
  z > CAMPFIRE_HILL.z + CAMPFIRE_HILL.foot ? 0 : campfireGroundHeight(x, z);

/** Rows of corners that fade by their fourth colour channel, joined to one surface. */
function patchwork() {
  // All strips of one patchwork write to these lists, so geometry() belongs after the last strip.
  // A corner takes three numbers of position and four of colour.
  const position: number[] = [];
  const colour: number[] = [];
  const index: number[] = [];
  return {
    strip(rows: [x: number, z: number, alpha: number][][], lift: number) {
      for (const [j, row] of rows.entries())
        for (const [k, [x, z, alpha]] of row.entries()) {
          // The number of the corner about to be added, so it has to be read before the push.
          const i = position.length / 3;
          // Squares of about 0.77 m share one shade between 0.82 and 1, as if the soil were
          // patchy.
          const shade = 0.82 + 0.18 * hash(31 * Math.floor(1.3 * x) + 17 * Math.floor(1.3 * z));
          position.push(x, soil(x, z) + lift, z);
          colour.push(shade, shade, shade, alpha);
          if (!j || !k) continue;
          // Reaches back by one row's length, so the rows of a strip must be equally long. In a
          // first strip with rows of five, corner 7 closes the square 1, 6, 7, 2.
          const [a, b, c, d] = [i - row.length - 1, i - 1, i, i - row.length];
          // Two edges from corner a, seen from above. The sign of uz * vx - ux * vz tells whether
          // a, b, c looks up: with u (0, 1) and v (1, 1) it is 1, so the order stays.
          const [ux, uz] = [
            (position[b * 3] as number) - (position[a * 3] as number),
            (position[b * 3 + 2] as number) - (position[a * 3 + 2] as number),
          ];
          const [vx, vz] = [
            (position[c * 3] as number) - (position[a * 3] as number),
            (position[c * 3 + 2] as number) - (position[a * 3 + 2] as number),
          ];
          // Rows may run either way round; the face has to look up.
          if (uz * vx - ux * vz > 0) index.push(a, b, c, a, c, d);
          else index.push(a, c, b, a, d, c);
        }
    },
    geometry() {
      const made = new BufferGeometry();
      made.setAttribute('position', new Float32BufferAttribute(position, 3));
      made.setAttribute('color', new Float32BufferAttribute(colour, 4));
      made.setIndex(index);
      // Normals point straight up, on slopes too. The array starts with zeros, so just the middle
      // number of each three is written.
      const up = new Float32Array(position.length);
      for (let i = 1; i < up.length; i += 3) up[i] = 1;
      made.setAttribute('normal', new Float32BufferAttribute(up, 3));
      return made;
    },
  };
}

/** The paved hexagon round the fire; its edge crumbles into the grass. */
function fireplace(): BufferGeometry {
  const patch = patchwork();
  const spokes = 96;
  patch.strip(
    Array.from({ length: spokes + 1 }, (_, k) => {
      // Straight towards a corner, at turn 0, the edge lies 6.4 m out; in the middle of a side, at
      // 30°, it lies 5.97 m out, where a true hexagon would have 5.54.
      const turn = (2 * Math.PI * k) / spokes;
      // Distance to the side of a hexagon, rounded a little towards a circle.
      const side =
        6.4 * (0.5 + 0.5 * (Math.cos(Math.PI / 6) / Math.cos((turn % (Math.PI / 3)) - Math.PI / 6)));
      return (
        [
          [0, 1],
          [0.5, 1],
          [0.8, 0.97],
          [0.91, 0.8],
          [1.05, 0],
        ] as const
      ).map(([f, alpha]): [number, number, number] => {
        // Only the outer rings waver, by up to 7 %. The last spoke repeats the first, and the
        // remainder gives both the same wobble, so the ring closes without a notch.
        const far = side * f * (f > 0.6 ? 1 + 0.07 * wobble(k % spokes) : 1);
        return [far * Math.sin(turn), far * Math.cos(turn), alpha];
      });
    }),
    0.015,
  );
  return patch.geometry();
}

function trails(): BufferGeometry {
  const patch = patchwork();
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    // Steps are at most 0.35 m long: a trail of 12 m gets 22 of them, 0.336 m each. Length must
    // exceed TRAIL_START; if they were equal, count would be 0 and along 0 / 0.
    const count = Math.ceil((length - TRAIL_START) / 0.35);
    patch.strip(
      Array.from({ length: count + 1 }, (_, j) => {
        const along = TRAIL_START + ((length - TRAIL_START) * j) / count;
        // The path swings up to 0.3 m to either side, with its angle as the phase so that trails
        // differ. offTrail knows nothing of this and measures from the straight line.
        const middle = 0.3 * Math.sin(0.55 * along + angle);
        return [-1, -0.62, 0, 0.62, 1].map((u, k): [number, number, number] => {
          const wide = 1.05 + 0.2 * wobble(1.1 * along + angle + 7 * u);
          // The two outermost corners lie a quarter farther out and have alpha 0, which makes the
          // soft hem. At its widest that is 1.25 * 1.25, about 1.56 m from the middle.
          const across = u * wide * (k % 4 ? 1 : 1.25) + middle;
          return [along * s + across * c, along * c - across * s, [0, 0.95, 1, 0.95, 0][k] as number];
        });
      }),
      0.03,
    );
  }
  for (const [e, [cx, cz, radius]] of CLEARINGS.entries())
    patch.strip(
      Array.from({ length: 49 }, (_, k) => {
        const turn = (2 * Math.PI * k) / 48;
        return (
          [
            [0, 1],
            [0.45, 1],
            [0.75, 0.95],
            [0.9, 0.9],
            [1.12, 0],
          ] as const
        ).map(([f, alpha]): [number, number, number] => {
          // The clearing's own number shifts the wobble by 11, so no two outlines need look alike;
          // the remainder closes the ring as at the fireplace.
          const far = radius * f * (f > 0.5 ? 1 + 0.13 * wobble((k % 48) + 11 * e) : 1);
          return [cx + far * Math.sin(turn), cz + far * Math.cos(turn), alpha];
        });
      }),
      0.03,
    );
  return patch.geometry();
}

function stonesAndGrass(kit: RoomKit) {
  // Stones, forest and fireflies draw from this one source in turn. A draw more or less here
  // changes which numbers the trees get.
  const { random } = kit;
  const stone = kit.track(new DodecahedronGeometry(1));
  const blade = kit.track(new ConeGeometry(0.03, 0.28, 4));
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    // Pieces follow at 0.45 to 1.35 m, from the paving's edge to half a metre before the trail's
    // end.
    for (let along = 6; along < length - 0.5; along += 0.45 + 0.9 * random()) {
      const side = random() < 0.5 ? -1 : 1;
      const off = side * (1 + 0.5 * random());
      const [x, z] = [along * s + off * c, along * c - off * s];
      const floor = campfireGroundHeight(x, z);
      if (random() < 0.55) {
        const size = 0.05 + 0.09 * random();
        const colour = ['#8b8378', '#6f675e', '#a39a8c'][Math.floor(3 * random())] as string;
        // The centre lies 0.3 of the size above the soil but the stone reaches nearly 0.5 down, so
        // its underside is sunk.
        const made = kit.mesh(stone, kit.material(colour), [x, floor + 0.3 * size, z]);
        made.scale.set(1.4 * size, 0.5 * size, size);
        made.rotation.y = 3 * random();
      } else
        for (let k = 0; k < 4; k++) {
          // A blade is 0.28 m tall and centred at 0.12, so its foot sticks 2 cm in the soil and
          // stays there when it leans.
          const made = kit.mesh(blade, kit.material('#3f6e4c'), [
            x + 0.25 * (random() - 0.5),
            floor + 0.12,
            z + 0.25 * (random() - 0.5),
          ]);
          made.rotation.set((random() - 0.5) * 0.6, 3 * random(), (random() - 0.5) * 0.6);
        }
    }
  }
}

/** How far a place lies from the nearest trail's middle line. */
function offTrail(x: number, z: number): number {
  let nearest = Infinity;
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    const along = x * s + z * c;
    // Counts a trail only if the place lies beside it or up to 2 m past its end. For angle 0 and
    // the place (3, 10), along is 10 and the distance 3; at (3, -5) that trail is passed over.
    // With no trail beside it, the result is Infinity.
    if (along >= 0 && along <= length + 2) nearest = Math.min(nearest, Math.abs(x * c - z * s));
  }
  return nearest;
}

/** Tufts of grass wherever nobody walks. They lie on the ground's light picture, so they cost no light of their own. */
function meadowGrass(kit: RoomKit) {
  const random = seededRandom(77);
  const position: number[] = [];
  const colour: number[] = [];
  const tint = new Color();
  // Only tufts that found a place are counted, so there will be exactly 1000, however many tries
  // that takes.
  for (let tufts = 0; tufts < 1000; ) {
    const turn = random() * 2 * Math.PI;
    // The exponent draws tufts towards the fire: a draw of 0.5 lands at 15.3 m instead of 17.
    const far = 6 + 22 * random() ** 1.25;
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    if (offTrail(x, z) < 1.25 || CLEARINGS.some(([cx, cz, r]) => Math.hypot(x - cx, z - cz) < r * 0.98))
      continue;
    tufts++;
    const floor = campfireGroundHeight(x, z);
    const tall = 0.1 + 0.2 * random();
    for (let k = 0; k < 7; k++) {
      const lean = random() * 2 * Math.PI;
      const [bx, bz] = [x + 0.16 * (random() - 0.5), z + 0.16 * (random() - 0.5)];
      // Half the width of the blade's foot, at right angles to the way it leans.
      const [wx, wz] = [0.011 * Math.cos(lean), -0.011 * Math.sin(lean)];
      const out = tall * (0.2 + 0.6 * random());
      position.push(
        bx - wx,
        floor,
        bz - wz,
        bx + wx,
        floor,
        bz + wz,
        bx + out * Math.sin(lean),
        floor + tall * (0.7 + 0.5 * random()),
        bz + out * Math.cos(lean),
      );
      tint.setHSL(0.24 + 0.07 * random(), 0.3, 0.3 + 0.12 * random());
      // The two foot corners get 0.4 of the tint and the tip 0.85, so blades darken towards the
      // soil.
      for (const light of [0.4, 0.4, 0.85]) colour.push(tint.r * light, tint.g * light, tint.b * light);
    }
  }
  const made = new BufferGeometry();
  made.setAttribute('position', new Float32BufferAttribute(position, 3));
  made.setAttribute('color', new Float32BufferAttribute(colour, 3));
  const up = new Float32Array(position.length);
  for (let i = 1; i < up.length; i += 3) up[i] = 1;
  made.setAttribute('normal', new Float32BufferAttribute(up, 3));
  const material = kit.track(
    new MeshStandardMaterial({ color: '#ffffff', vertexColors: true, side: DoubleSide, roughness: 1 }),
  );
  // Going through lay() also marks the grass as ground, which the test at batching looks for.
  Object.assign(lay(kit, made, material, 1).userData, { noShade: true });
}

/** One normal a corner: a soft ball, and a fifth of the light points. */
function rounded(flat: BufferGeometry): BufferGeometry {
  // Corners merge only if all their attributes agree, and on a flat-sided body normals and uv
  // differ from face to face. Without them, the 60 corners of an icosahedron become 12.
  flat.deleteAttribute('normal');
  flat.deleteAttribute('uv');
  const made = mergeVertices(flat, 1e-4);
  made.computeVertexNormals();
  made.setAttribute(
    'uv',
    new Float32BufferAttribute(new Float32Array(made.getAttribute('position').count * 2), 2),
  );
  return made;
}

function plantForest(kit: RoomKit) {
  const { random } = kit;
  const broad = leafMaterials(kit, 'foliage', ['#4f7d5e', '#618c62', '#457159']);
  const firs = leafMaterials(kit, 'needles', ['#4a7f69', '#5a9177']);
  const dark = kit.material('#1d3329');
  dark.userData.finish = 'plain';
  // Leaf shapes have a random stream of their own, so changing them leaves the places of the trees
  // alone.
  const looks = seededRandom(31);
  const crowns = [0, 1, 2].map(() => kit.track(crown(looks, 42, 0.58)));
  const tiers = [0, 1, 2].map(() => kit.track(firTier(looks, 26)));
  const core = kit.track(rounded(new IcosahedronGeometry(0.62, 0)));
  const spine = kit.track(new ConeGeometry(0.42, 1, 7, 1, true));
  const trunk = kit.track(new CylinderGeometry(0.16, 0.26, 1, 9, 1, true));
  const wood = kit.material('#4b3122');

  // Tests a place without drawing random numbers, so a refused one costs the two draws of its
  // angle and distance. All conditions have to hold.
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

  const plant = (x: number, z: number) => {
    const floor = campfireGroundHeight(x, z);
    const s = 0.8 + 0.7 * random();
    // The trunk is 1 m tall before scaling and centred, so y must be half the scaled height for it
    // to stand on the soil: 1.2 * s goes with 0.6 * s.
    const stem = (scale: [number, number, number], y: number) => {
      const made = kit.mesh(trunk, wood, [x, floor + y, z]);
      made.scale.set(...scale);
      made.userData.lightStep = 2.4;
    };
    if (random() < 0.4) {
      stem([s, 1.2 * s, s], 0.6 * s);
      for (let k = 0; k < 3; k++) {
        // Tiers narrow upwards, 1.9, 1.4 and 0.9 times s, while their height stays the same. The
        // turn below comes from the place, which saves a draw.
        const wide = (1.9 - 0.5 * k) * s;
        const y = floor + (1.6 + 1.15 * k) * s;
        const tier = kit.mesh(tiers[k] as BufferGeometry, firs.materials[k % 2] as Material, [x, y, z]);
        tier.scale.set(wide, 1.9 * s, wide);
        tier.rotation.y = k + x;
        tier.userData.noShade = true;
        const inner = kit.mesh(spine, dark, [x, y + 0.25 * s, z]);
        inner.scale.set(wide, 1.9 * s, wide);
        inner.userData.lightStep = 9;
      }
    } else {
      stem([1.1 * s, 2.6 * s, 1.1 * s], 1.3 * s);
      const leaves = broad.materials[Math.floor(3 * random())];
      for (let k = 0; k < 3; k++) {
        // Three balls side by side, 0.7 * s apart, the middle one 0.7 * s higher.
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
        const inner = kit.mesh(core, dark, at);
        inner.scale.setScalar(size);
        inner.userData.lightStep = 9;
      }
    }
    // Farther out than 30 m, trees have no collider.
    if (Math.hypot(x, z) < 30) kit.collider([0.6, 3, 0.6], [x, 1.5, z]);
  };

  // First a far ring, then trees close around the clearing: they are what firelight reaches.
  let trees = 0;
  // Two limits: enough trees, or 900 tries, so the loop ends even if hardly any place is free.
  for (let attempt = 0; attempt < 900 && trees < 170; attempt++) {
    const turn = 2 * Math.PI * random();
    // The first 90 trees stand 22 to 46 m out, the rest 9 to 25 m; of these, free() turns down
    // whatever is nearer than 11 m.
    const far = trees < 90 ? 22 + 24 * random() : 9 + 16 * random();
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    if (!free(x, z)) continue;
    plant(x, z);
    trees++;
  }
  // A function, not a promise: the leaf pictures are waited for along with the floors, once the
  // room asks for its light.
  return () => Promise.all([broad.ready(), firs.ready()]);
}

function releaseFireflies(kit: RoomKit) {
  const rest: number[] = [];
  // Three numbers a fly, so 210 make the 70 that drift is told of below. Change both together.
  while (rest.length < 210) {
    const turn = 2 * Math.PI * kit.random();
    const far = 6 + 18 * kit.random();
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    // Keeps the air before the screen clear; the two draws of such a place are spent all the same.
    if (Math.abs(x) < 5 && z > -11 && z < -3) continue;
    rest.push(x, 0.6 + 2.4 * kit.random(), z);
  }
  const flies = sparkle(rest, 0.3, '#e8ff9a', 0.85);
  flies.frustumCulled = false;
  kit.root.add(flies);
  return drift(flies, 70, [0.8, 0.3, 0.8], [0.0004, 0.0011, 0.0005]);
}
