/*
 * Builds a cinema hall with seven curved tiers, a stage and seats, and returns the object that
 * makes the film's light play on it. Floors, walls, stage, seats and foyer are made in turn. Light
 * comes from two kinds of lamps: a few real point lights in the scene, and a shared list of baked
 * lamps that the builders fill before the light is asked for. Tiers, risers and step lights are
 * all cut from the same arcs, so they meet. Per frame, dust drifts and the film's colour is
 * written to the uniforms.
 */
import {
  BufferGeometry,
  CatmullRomCurve3,
  CircleGeometry,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Scene,
  Shape,
  ShapeGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import {
  CINEMA_FOCUS_Z,
  CINEMA_HALL,
  CINEMA_SCREEN,
  CINEMA_SEATS,
  CINEMA_STAGE,
  CINEMA_TIER_DEPTH,
  CINEMA_TIER_RADIUS,
  CINEMA_TIER_RISE,
  cinemaFloorHeight,
  cinemaSeatHeading,
  CINEMA_TOP_FLOOR as FLOOR,
} from '@/core/rooms/cinemaPlaces';
import { GOLD } from '@/core/three/metals';
import { linearFade } from '@/core/three/paint';
import { smoothSheet } from '@/core/three/smoothSheet';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { cushions } from '../furniture/furniture';
import { curtain, pad } from '../furniture/upholstery';
import { createBakedRoomKit, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import { drift } from '../light/drift';
import { type BakedLamp, sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildFoyer } from './foyer';

const QUARTER = Math.PI / 2;
const { halfWidth, halfDepth, height } = CINEMA_HALL;
/** Metres that the carpet's pattern takes before it repeats. */
const CARPET_METRES = 1.2;

/** A red velvet picture palace with rising rows, a lit stage and a sofa corner at the back. */
export async function buildCinemaRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  const root = new Group();
  root.name = 'cinema';
  scene.add(root);
  // One light picture lies over floor and tiers alike.
  root.userData.ground = {
    half: halfDepth,
    halfWidth: halfWidth - 0.05,
    height: cinemaFloorHeight,
    terraced: true,
  };
  // The room's group holds this very array from the start and the builders push onto it later, so
  // it must be filled in place and never be replaced.
  const baked: BakedLamp[] = [];
  root.userData.bakedLamps = baked;
  const kit = createBakedRoomKit(root, colliders, 4242);
  polish(kit.material(GOLD));
  const pointLights: PointLight[] = [];
  // Real lights go through here and are remembered, since dispose() has to release them one by
  // one. The kit is not told of them.
  const lamp = (at: Vec3, colour: string, intensity: number, range: number, decay: number) => {
    const light = new PointLight(colour, intensity, range, decay);
    light.position.set(...at);
    root.add(light);
    pointLights.push(light);
    return light;
  };

  layFloors(kit, baked);
  await kit.rest();
  buildHall(kit, baked, lamp);
  await kit.rest();
  const bulbs = buildStage(kit, baked);
  await kit.rest();
  placeSeats(kit);
  await kit.rest();
  buildFoyer(kit, baked, lamp);
  await kit.rest();
  lamp([0, 3, -8.5], '#ff8a7a', 5, 12, 1.4);
  // The film itself lights the hall, as far as the last row.
  baked.push({
    at: [0, CINEMA_SCREEN.centerY, CINEMA_SCREEN.z + 0.9],
    colour: '#ffffff',
    intensity: 26,
    range: 30,
    size: [4.6, 2.6, 0.1],
    flickers: true,
  });
  const dust = releaseDust(kit);
  // The stage's bulbs and the floor are singled out by this test, which is why buildStage hands
  // its bulbs back. All meshes have to exist by now.
  await kit.batch((mesh) => mesh === bulbs || mesh.userData.ground, 'Cinema');

  // No pictures to wait for: carpet and velvet are painted on the spot.
  const light = lightRoom(kit, 'Cinema', () => []);
  return {
    ready: light.ready,
    // Nothing changes when the hall is seen from above.
    setOverview() {},
    update(t) {
      dust(t);
      const uniforms = light.uniforms();
      if (!uniforms) return;
      uniforms.flickerAt.value.set(0, CINEMA_SCREEN.centerY, CINEMA_SCREEN.z);
      // Scenes change slowly between cool and warm; quick flicker would tire the eyes.
      const scene = 0.5 + 0.5 * Math.sin(t * 0.00031) * Math.sin(t * 0.00017 + 1);
      // Stays between 0.7 and 1. The two waves take about 4.8 and 1.3 seconds.
      const bright = 0.85 + 0.1 * Math.sin(t * 0.0013) + 0.05 * Math.sin(t * 0.0047);
      // At scene 0 the light is a cool (0.62, 0.68, 1), at scene 1 a warm (1.02, 0.78, 0.65).
      uniforms.flicker.value
        .setRGB(0.62 + 0.4 * scene, 0.68 + 0.1 * scene, 1 - 0.35 * scene)
        .multiplyScalar(bright);
    },
    dispose() {
      for (const each of pointLights) each.dispose();
      kit.dispose();
    },
  };
}

/** Corners of one ring between two radii, cut off at the side walls. */
function arc(radius: number, steps = 40): [number, number][] {
  // The angle at which the circle meets a side wall: a radius twice the half width gives 30° to
  // each side. A radius smaller than the half width never meets it; the limit of 1 then gives a
  // half circle instead of NaN.
  const half = Math.asin(Math.min(1, halfWidth / radius));
  return Array.from({ length: steps + 1 }, (_, j) => {
    const angle = -half + (2 * half * j) / steps;
    return [Math.sin(angle) * radius, CINEMA_FOCUS_Z + Math.cos(angle) * radius];
  });
}

function layFloors(kit: RoomKit, baked: BakedLamp[]) {
  const map = kit.srgbTexture(512, 512, (context) => paintCarpet(context, kit.random));
  map.wrapS = map.wrapT = 1000;
  map.anisotropy = 8;
  const carpet = kit.track(new MeshStandardMaterial({ map, roughness: 1 }));
  // The floor and all tiers write to the same lists and become one mesh, but share no corners, so
  // the steps between them stay sharp.
  const position: number[] = [];
  const index: number[] = [];
  // Joins two lines of corners pair by pair, so both need equally many. They must run from left to
  // right, with the back line at the greater z, or the sheet would look down.
  const sheet = (front: [number, number][], back: [number, number][], y: number) => {
    for (const [j, [x, z]] of front.entries()) {
      const at = position.length / 3;
      position.push(x, y, z, ...[(back[j] as [number, number])[0], y, (back[j] as [number, number])[1]]);
      // Each pair adds two corners, front and then back. At the second pair of the first sheet, at
      // is 2 and the triangles are 0, 1, 3 and 0, 3, 2.
      if (j) index.push(at - 2, at - 1, at + 1, at - 2, at + 1, at);
    }
  };
  const radius = (k: number) => CINEMA_TIER_RADIUS + CINEMA_TIER_DEPTH * k;
  const first = arc(radius(0));
  // The level floor runs from the front wall to the first arc, with the front line given the arc's
  // own x values so that pairs lie straight behind each other.
  sheet(
    first.map(([x]) => [x, -halfDepth]),
    first,
    0,
  );
  // Tier k lies k + 1 rises high and reaches to the next arc; the seventh goes on to the back
  // wall. The upright gaps between them are closed by the risers further down.
  for (let k = 0; k < 7; k++) {
    const inner = arc(radius(k));
    sheet(inner, k < 6 ? arc(radius(k + 1)) : inner.map(([x]) => [x, halfDepth]), CINEMA_TIER_RISE * (k + 1));
  }
  const made = new BufferGeometry();
  made.setAttribute('position', new Float32BufferAttribute(position, 3));
  made.setAttribute(
    'normal',
    new Float32BufferAttribute(
      position.map((_, i) => (i % 3 === 1 ? 1 : 0)),
      3,
    ),
  );
  // Laid out by place, so the pattern runs on across the tiers: x 0.6, z -1.8 gets u 0.5, v 1.5.
  // Only every third number starts a corner; the others yield nothing.
  made.setAttribute(
    'uv',
    new Float32BufferAttribute(
      position.flatMap((x, i) =>
        i % 3 ? [] : [x / CARPET_METRES, -(position[i + 2] as number) / CARPET_METRES],
      ),
      2,
    ),
  );
  made.setIndex(index);
  const floor = kit.mesh(made, carpet, [0, 0, 0]);
  Object.assign(floor.userData, { ground: true, detail: { grain: 'pile', repeat: 3 } });

  const glow = kit.material('#ffdcae', false, true);
  for (let k = 0; k < 7; k++) {
    // The radius is 16 mm smaller and z then 15 mm greater, so in the middle the riser stands 1 mm
    // before the tier's edge.
    const line = arc(radius(k) - 0.016);
    const riser = new BufferGeometry();
    const points = line.flatMap(([x, z]) => [
      x,
      CINEMA_TIER_RISE * k,
      z + 0.015,
      x,
      CINEMA_TIER_RISE * (k + 1),
      z + 0.015,
    ]);
    riser.setAttribute('position', new Float32BufferAttribute(points, 3));
    riser.setAttribute('uv', new Float32BufferAttribute(new Float32Array((points.length / 3) * 2), 2));
    // Corners alternate between foot and top, and this order of them turns the face towards the
    // screen.
    riser.setIndex(
      line.flatMap((_, j) => (j ? [2 * j - 2, 2 * j - 1, 2 * j + 1, 2 * j - 2, 2 * j + 1, 2 * j] : [])),
    );
    riser.computeVertexNormals();
    kit.mesh(riser, kit.material('#5a3234', true), [0, 0, 0]).userData.lightStep = 0.9;
    const edge = new CatmullRomCurve3(
      line.map(([x, z]) => new Vector3(x, CINEMA_TIER_RISE * (k + 1) - 0.02, z - 0.012)),
    );
    kit.mesh(new TubeGeometry(edge, 80, 0.012, 4), glow, [0, 0, 0]);
    // Ten baked lamps a step, at every fourth corner from 2 to 38, make 70 in all; as real lights
    // these would burden every pixel.
    for (let j = 2; j < 40; j += 4) {
      const [x, z] = line[j] as Spot;
      baked.push({
        at: [x, CINEMA_TIER_RISE * (k + 1) - 0.04, z - 0.1],
        colour: '#ffb884',
        intensity: 0.34,
        range: 1.5,
        size: [0.8, 0.01, 0.02],
      });
    }
  }
}

/** Fans of gold thread on deep red, as picture palaces have them. */
function paintCarpet(c: CanvasRenderingContext2D, random: () => number) {
  // From here on the canvas measures 256 by 256 units, whatever its pixels.
  c.scale(2, 2);
  c.fillStyle = '#58282d';
  c.fillRect(0, 0, 256, 256);
  const fan = (x: number, y: number) => {
    // From large to small, as later rings lie over earlier ones. A width of 0 means a filled half
    // disc, which is the ground for the threads.
    for (const [r, colour, width] of [
      [62, '#4f1c23', 0],
      [61, '#8c6646', 1.6],
      [48, '#6c3638', 5],
      [36, '#8c6646', 1.2],
      [24, '#6c3638', 4],
      [11, '#8c6646', 1.2],
    ] as const) {
      c.beginPath();
      c.arc(x, y, r, Math.PI, 2 * Math.PI);
      if (width) {
        c.strokeStyle = colour;
        c.lineWidth = width;
        c.stroke();
      } else {
        c.fillStyle = colour;
        c.fill();
      }
    }
  };
  // Odd rows are shifted by half a fan. Rows run past the borders so that the picture repeats
  // without a seam: in odd rows a fan is centred on 0 and another on 256, each cut in half by the
  // edge.
  for (let row = 0; row <= 5; row++)
    for (let k = -1; k < 3; k++) fan(k * 128 + (row % 2 ? 128 : 64), row * 64 - 0.01);
  for (let i = 0; i < 2500; i++) {
    c.fillStyle = random() > 0.5 ? 'rgba(255,190,160,.07)' : 'rgba(20,0,6,.14)';
    const x = random() * 256;
    c.fillRect(x, random() * 256, 2, 2);
  }
}

type PlaceLamp = (at: Vec3, colour: string, intensity: number, range: number, decay: number) => PointLight;

function buildHall(kit: RoomKit, baked: BakedLamp[], lamp: PlaceLamp) {
  const { box } = kit;
  // A plane looks towards positive z, so the turn has to point it into the hall: 0 for the front
  // wall, half a turn for the back, and minus or plus a quarter for the right and left.
  const plane = (w: number, h: number, colour: string, at: Vec3, turn: number) => {
    const wall = kit.mesh(new PlaneGeometry(w, h), kit.material(colour, true), at);
    wall.rotation.y = turn;
    wall.castShadow = false;
    return wall;
  };
  plane(19, height, '#3a2024', [0, height / 2, -halfDepth], 0);
  plane(19, height, '#6b3f40', [0, height / 2, halfDepth], Math.PI);
  for (const s of [-1, 1]) plane(28, height, '#6b3f40', [s * halfWidth, height / 2, 0], -s * QUARTER);
  const ceiling = kit.mesh(new PlaneGeometry(19, 28), kit.material('#3a2836'), [0, height, 0]);
  ceiling.rotation.x = QUARTER;
  const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
    Object.assign(box(size, at, colour).userData, { noShade: true, lightStep: step });
  // Broad bands with gold edges, and stars between them. They look down only, so that the view from above stays free.
  for (let z = -9; z < 14; z += 4.5)
    for (const [wide, y, colour] of [
      [0.8, 0.06, GOLD],
      [0.68, 0.08, '#5a3a40'],
    ] as const) {
      // The gold strip is 0.8 m wide and the darker one 0.68 m and 2 cm lower, which leaves 6 cm
      // of gold showing on either side.
      const band = kit.mesh(new PlaneGeometry(19, wide), kit.material(colour), [0, height - y, z]);
      band.rotation.x = QUARTER;
      Object.assign(band.userData, { noShade: true, lightStep: 1.6 });
    }
  // Panels where no cloth hangs.
  const panels = (length: number, middle: Vec3, turn: number) => {
    // Inside this group x runs along the wall and z into the hall, so the same measures serve the
    // back wall and both sides.
    const wall = kit.group(middle[0], middle[2], turn, FLOOR);
    const on = (size: Vec3, at: Vec3, colour: string) =>
      Object.assign(box(size, at, colour, 0, wall).userData, { noShade: true, lightStep: 1.2 });
    on([length, 1.1, 0.05], [0, 0.55, 0.03], '#6a4034');
    on([length, 0.05, 0.1], [0, 1.12, 0.05], GOLD);
    on([length, 0.14, 0.08], [0, 0.07, 0.05], '#7a4630');
    // Panels are fitted to the wall: 10.2 m gives 6 fields of 1.7 m, each with a board of 1.4 m,
    // the first centred at -4.25.
    const count = Math.round(length / 1.6);
    for (let k = 0; k < count; k++)
      on([length / count - 0.3, 0.66, 0.03], [((k + 0.5) / count - 0.5) * length, 0.6, 0.065], '#7c4e3e');
  };
  panels(19, [0, 0, halfDepth], Math.PI);
  for (const s of [-1, 1]) panels(10.2, [s * halfWidth, 0, 8.9], -s * QUARTER);
  // Sines scatter the stars without a draw from the kit's random numbers. They lie 3 cm below the
  // ceiling, above the bands, which therefore hide those behind them.
  const stars: number[] = [];
  for (let i = 0; i < 420; i++)
    stars.push(9.3 * Math.sin(i * 12.9898), height - 0.03, 13.6 * Math.sin(i * 78.233 + 1));
  kit.root.add(sparkle(stars, 0.12, '#ffd9a8', 0.9));

  const cloth = velvet(kit);
  const sconces: number[] = [];
  // The lower half of a disc, open side up, like a bowl.
  const half = kit.track(new CircleGeometry(0.36, 24, Math.PI, Math.PI));
  for (const s of [-1, 1]) {
    const wall = s * halfWidth;
    curtain(kit, [15, 6.5], [wall - s * 0.04, 3.4, -4.1], -s * QUARTER, cloth, { fold: 0.45, depth: 0.13 });
    for (let k = 0; k < 7; k++) {
      // Seven pilasters, 2.5 m apart, from z -11.6 to 3.4, which is just the stretch that the
      // curtain covers.
      const z = -11.6 + 2.5 * k;
      trim([0.24, height, 0.34], [wall - s * 0.1, height / 2, z], '#7a4640', 1.1);
      for (const y of [0.5, 6.9]) trim([0.3, 0.16, 0.42], [wall - s * 0.12, y, z], GOLD);
    }
    for (const y of [3.2, 6.6]) trim([0.08, 0.07, 15], [wall - s * 0.22, y, -4.1], GOLD);
    for (const z of [-8, -3.6, 0.8]) {
      const x = wall - s * 0.3;
      const shade = kit.mesh(half, kit.material('#f6d3a4', false, true), [x, 4.93, z]);
      shade.rotation.y = -s * QUARTER;
      // Ribs get shorter towards the sides while their centres rise: the tops stay almost level,
      // and the lower ends climb from 4.56 to 4.65, following the bowl's round.
      for (let k = -2; k <= 2; k++)
        trim(
          [0.03, 0.4 - 0.05 * Math.abs(k), 0.02],
          [x - s * 0.02, 4.76 + 0.02 * Math.abs(k), z + 0.14 * k],
          GOLD,
          9,
        );
      box([0.12, 0.08, 0.5], [x + s * 0.03, 4.97, z], GOLD, 0.01);
      box([0.08, 0.14, 0.1], [x, 4.52, z], GOLD, 0.01);
      // One real light for each of the six sconces; the glow on the cloth above and below is
      // baked.
      lamp([wall - s * 0.8, 4.9, z], '#ffb98a', 4.5, 7, 1.6);
      sconces.push(x - s * 0.1, 4.85, z);
      // Light that climbs the cloth above each lamp and falls on it below.
      for (const [y, strength] of [
        [5.5, 2.2],
        [4.2, 1.4],
      ] as const)
        baked.push({
          at: [wall - s * 0.5, y, z],
          colour: '#ffad78',
          intensity: strength,
          range: 4,
          size: [0.05, 0.3, 0.3],
        });
    }
    // With two points the curve is a straight line, so the posts, placed by plain interpolation,
    // meet the rail.
    const rail = new Vector3(s * 9.2, 0.95, -11.52);
    const end = new Vector3(s * 9.2, 2.75, 1.49);
    kit.mesh(
      new TubeGeometry(new CatmullRomCurve3([rail, end]), 12, 0.035, 8),
      kit.material(GOLD),
      [0, 0, 0],
    );
    for (let k = 0; k < 5; k++) {
      const at = rail.clone().lerp(end, k / 4);
      // The floor climbs in steps under a slanted rail, so each post gets its own length and is
      // centred between floor and rail. The rail has to stay above the floor, or a length would
      // turn negative.
      const foot = cinemaFloorHeight(at.x, at.z);
      kit.cylinder(0.025, 0.025, at.y - foot, [at.x, (at.y + foot) / 2, at.z], GOLD).userData.lightStep = 2;
    }
    // Half the thickness is added outwards, so the inner face lies on the wall itself. The two
    // turns of the loop close the sides and, with the next line, front and back.
    kit.collider([0.3, height, 28], [s * (halfWidth + 0.15), height / 2, 0]);
    kit.collider([19, height, 0.3], [0, height / 2, s * (halfDepth + 0.15)]);
  }
  kit.root.add(sparkle(sconces, 2.6, '#ff9f66', 0.55));
}

/** Velvet whose picture holds one fold: dark in the groove, bright on the crest. */
function velvet(kit: RoomKit): Material {
  // The gradient ends in the colour it starts with, so folds follow one another without a seam.
  // Each call paints a new picture, so one is fetched per builder and shared by its cloths.
  const map = kit.srgbTexture(128, 8, (context) => {
    const fold = linearFade(
      context,
      [0, 0, 128, 0],
      [
        [0, '#4a1a1e'],
        [0.3, '#8e3d3d'],
        [0.55, '#b4605a'],
        [0.8, '#7a3436'],
        [1, '#4a1a1e'],
      ],
    );
    context.fillStyle = fold;
    context.fillRect(0, 0, 128, 8);
  });
  map.wrapS = map.wrapT = 1000;
  map.anisotropy = 4;
  return kit.track(new MeshStandardMaterial({ map, roughness: 0.9 }));
}

function buildStage(kit: RoomKit, baked: BakedLamp[]) {
  const { box, root } = kit;
  const { front, height: stage } = CINEMA_STAGE;
  const { z: screen, width, height: tall, centerY } = CINEMA_SCREEN;
  // Centre and depth are chosen so that the box reaches from the front wall to the stage's edge.
  box([19, stage, halfDepth + front], [0, stage / 2, (front - halfDepth) / 2], '#6a4034').userData.lightStep =
    0.7;
  box([19, 0.05, 0.06], [0, stage - 0.02, front + 0.02], GOLD).userData.lightStep = 1.2;
  kit.collider([19, 1.2, 2.4], [0, 0.6, -12.8]);
  box([12.4, 0.7, 0.06], [0, 0.85, screen + 0.02], '#3a161c');
  for (const s of [-1, 1]) {
    box([0.5, height, 0.3], [s * 6.22, height / 2, -13.45], '#7a4640').userData.lightStep = 0.7;
    for (const x of [5.97, 6.47])
      box([0.05, height, 0.34], [s * x, height / 2, -13.43], GOLD).userData.lightStep = 0.9;
    box([0.07, tall + 0.5, 0.08], [s * (width / 2 + 0.22), centerY, screen + 0.05], GOLD).userData.lightStep =
      0.9;
  }
  const cloth = velvet(kit);
  // Two layers a side: the wide curtain hangs 0.3 m nearer to the seats and overlaps the narrow
  // one.
  for (const s of [-1, 1]) {
    curtain(kit, [1.4, 7.95], [s * 7.1, 4.44, -13.5], 0, cloth, { fold: 0.35, depth: 0.2 });
    curtain(kit, [3, 7.95], [s * 8.1, 4.44, -13.2], 0, cloth, { fold: 0.43, depth: 0.3 });
  }
  // Swags along the top, each a half round of gathered cloth.
  for (let k = 0; k < 5; k++) swag(kit, -5.16 + 2.58 * k, 2.58, cloth);
  box([12.9, 0.1, 0.12], [0, 7.86, -13.16], GOLD).userData.lightStep = 1.4;
  // The shape begins 0.32 m away from its own origin, so turning it about that point spreads the
  // rays like a fan.
  const ray = kit.track(
    new ShapeGeometry(
      new Shape(
        [
          [-0.03, 0.32],
          [0.03, 0.32],
          [0.085, 0.95],
          [0, 1.02],
          [-0.085, 0.95],
        ].map(([x, y]) => new Vector3(x, y, 0) as never),
      ),
    ),
  );
  // Nine rays from -1.35 to 1.35 radians. The half disc below has a radius of 0.27, which leaves a
  // gap of 5 cm before they begin.
  for (let k = 0; k < 9; k++)
    kit.mesh(ray, kit.material(k % 2 ? '#e2b765' : GOLD), [0, 7.36, -12.98]).rotation.z =
      ((k - 4) / 4) * 1.35;
  kit.mesh(new CircleGeometry(0.27, 28, 0, Math.PI), kit.material('#ffd9a0', false, true), [0, 7.36, -12.97]);
  for (const s of [-1, 1]) {
    box([0.62, 2.1, 0.5], [s * 7.2, stage + 1.09, -12.2], '#3a3236', 0.03);
    for (const [y, r] of [
      [1.66, 0.1],
      [1.25, 0.2],
      [0.66, 0.24],
    ] as const) {
      const cone = kit.cylinder(r, r, 0.03, [s * 7.2, stage + y, -11.945], '#5a5054');
      cone.rotation.x = QUARTER;
      // The gold disc is 2 cm wider and its face lies 8 mm further back, so all that shows of it
      // is a rim.
      const ring = kit.cylinder(r + 0.02, r + 0.02, 0.02, [s * 7.2, stage + y, -11.948], GOLD);
      ring.rotation.x = QUARTER;
    }
    box([0.66, 0.05, 0.54], [s * 7.2, stage + 2.15, -12.2], GOLD, 0.01);
  }

  // Three numbers a bulb: 20 along the stage's foot, 22 up each side and 39 across the top, 103
  // together. Bulbs and their glow are both made from this list, so they can't part.
  const places: number[] = [];
  for (let k = 0; k < 20; k++) places.push(-8.9 + 0.9 * k + 0.35, 0.35, -11.57);
  for (const s of [-1, 1]) for (let y = 0.8; y < 7.75; y += 0.32) places.push(s * 6.2, y, -13.27);
  for (let k = 0; k < 39; k++) places.push(-6.2 + 0.32 * k, 7.75, -13.05);
  const bulbs = new InstancedMesh(
    kit.track(new IcosahedronGeometry(0.045)),
    kit.track(new MeshBasicMaterial({ color: '#ffd69c' })),
    places.length / 3,
  );
  // All matrices are written before the bulbs are first drawn.
  for (let i = 0; i < bulbs.count; i++)
    bulbs.setMatrixAt(
      i,
      new Matrix4().makeTranslation(
        places[i * 3] as number,
        places[i * 3 + 1] as number,
        places[i * 3 + 2] as number,
      ),
    );
  root.add(bulbs, sparkle(places, 0.62, '#ffae62', 0.75));
  // Four long baked lamps give the light of all 103 bulbs, whose own material shines on nothing.
  const warm = (at: Vec3, intensity: number, range: number, size: Vec3) =>
    baked.push({ at, colour: '#ffb070', intensity, range, size });
  warm([0, 7.5, -12.8], 4, 4.5, [6, 0.02, 0.02]);
  for (const s of [-1, 1]) warm([s * 6.3, 4.2, -12.9], 5, 4.5, [0.02, 3.4, 0.02]);
  warm([0, 0.3, -11.3], 2.2, 3, [9, 0.02, 0.02]);
  return bulbs;
}

function swag(kit: RoomKit, x: number, width: number, surface: Material) {
  const [across, down] = [20, 14];
  const position: number[] = [];
  const uv: number[] = [];
  const index: number[] = [];
  for (let j = 0; j <= down; j++)
    for (let i = 0; i <= across; i++) {
      const u = i / across;
      const v = j / down;
      // 0 at both ends and 1 in the middle; a quarter of the way along it is 0.75. So the lower
      // edge hangs at 8.0 at the ends and at 7.25 in the middle.
      const hang = 1 - (2 * u - 1) ** 2;
      const y = 8.32 - v * (0.32 + 0.75 * hang);
      // Bulge and gathers are scaled by the same hang, so both ends lie flat at z -13.25, where
      // neighbouring swags meet.
      position.push(
        x + (u - 0.5) * width,
        y,
        -13.25 + 0.22 * hang * Math.sin(Math.PI * v * 0.9) + 0.05 * Math.sin(v * Math.PI * 7) * hang,
      );
      // The velvet's picture holds its fold along u. Feeding it the way down makes the folds run
      // from end to end, three and a half of them from top to bottom.
      uv.push(v * 3.5, u);
      if (!i || !j) continue;
      // The corner just added; its neighbours lie one back and one row of 21 back. For the first
      // square it is 22, giving 0, 21, 22 and 0, 22, 1, which look into the hall.
      const a = j * (across + 1) + i;
      index.push(a - across - 2, a - 1, a, a - across - 2, a, a - across - 1);
    }
  const made = smoothSheet(position, index, uv);
  Object.assign(kit.mesh(made, surface, [0, 0, 0]).userData, { noShade: true });
}

function placeSeats(kit: RoomKit) {
  const soft = cushions(kit);
  const back = kit.track(pad(0.96, 0.88, 0.22));
  // The list of seats must hold at least these 48 places, as a missing one could not be taken
  // apart.
  for (let seat = 0; seat < 48; seat++) {
    const [x, z] = CINEMA_SEATS[seat] as Spot;
    // The group carries place, heading and tier height, so all the parts below are measured from
    // the seat's own foot.
    const group = kit.group(x, z, cinemaSeatHeading(seat), cinemaFloorHeight(x, z));
    soft([0.92, 0.16, 0.6], [0, 0.42, 0.06], SEAT_RED_CLOTH, group, {
      radius: 0.07,
      puff: 0.03,
    }).userData.lightStep = 0.6;
    const rest = kit.mesh(back, kit.material(SEAT_RED_CLOTH, true), [0, 0.89, -0.28], group);
    // Tips the top backwards by about 7°.
    rest.rotation.x = -0.12;
    rest.userData.lightStep = 0.6;
    const part = (size: Vec3, at: Vec3, colour: string) => {
      kit.box(size, at, colour, 0, group).userData.lightStep = 0.7;
    };
    part([0.98, 0.3, 0.2], [0, 0.2, -0.2], '#3a1a1c');
    for (const s of [-1, 1]) {
      part([0.1, 0.62, 0.64], [s * 0.56, 0.31, 0], '#4a2022');
      part([0.11, 0.04, 0.6], [s * 0.56, 0.64, 0], '#8a5a3a');
      // A few millimetres larger than the wood around it, so the two faces don't flicker against
      // each other.
      part([0.115, 0.045, 0.05], [s * 0.56, 0.64, 0.3], GOLD);
    }
  }
}

/** The grain and the dark hall both take from a colour; this comes out as the velvet red of the plan. */
const SEAT_RED_CLOTH = '#964341';

function releaseDust(kit: RoomKit) {
  const rest: number[] = [];
  // Three numbers a mote, so 480 make the 160 that drift is given at the end.
  while (rest.length < 480) {
    const x = (kit.random() - 0.5) * 18;
    const z = (kit.random() - 0.5) * 26;
    const y = 1 + 6.9 * kit.random();
    // No dust between the seats and the picture. The place is dropped after all three draws, and
    // the loop goes on until enough are found.
    if (z < -4 && Math.abs(x) < 7) continue;
    rest.push(x, y, z);
  }
  const motes = sparkle(rest, 0.05, '#ffe8cf', 0.55);
  // The motes fill the whole hall and move, so they are drawn without a test of whether they are
  // in view.
  motes.frustumCulled = false;
  kit.root.add(motes);
  return drift(motes, 160, [0.4, 0.3, 0.4], [0.0002, 0.0003, 0.00025]);
}
