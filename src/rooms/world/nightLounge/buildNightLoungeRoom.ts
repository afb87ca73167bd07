/*
 * Builds the whole room in code under one root group; the functions below each add a part of it
 * through a shared kit. Geometry comes first, then kit.batch goes over the meshes, and lightRoom
 * gets the floor, the room's half extents and the texture loaders last. A lamp here can be up to
 * three separate things: a visible mesh or sparkle, a PointLight, and an entry in the bakedLamps
 * list on the root. Nothing links them, so moving a lamp means moving each of them. The candles
 * and TRIPODS lists are read by several builders, which keeps those objects and their glow
 * together.
 */
import {
  CatmullRomCurve3,
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Scene,
  TorusGeometry,
  TubeGeometry,
  Vector3,
} from 'three';
import {
  NIGHT_LOUNGE_CARD_TABLE,
  NIGHT_LOUNGE_SEATS,
  NIGHT_LOUNGE_SIDE_TABLE,
  nightLoungeSeatHeading,
} from '@/core/rooms/nightLoungePlaces';
import { OLD_BRASS } from '@/core/three/metals';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { books, plants } from '../furniture/furniture';
import { curtain, poufs, tubSofas } from '../furniture/upholstery';
import { createBakedRoomKit, isIn, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import { type BakedLamp, haloes, sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildBackBar } from './backBar';
import { buildCity } from './city';

const QUARTER = Math.PI / 2;

/** A dim bar lounge above a city at night: velvet booths, a neon moon, and pools of lamplight. */
export async function buildNightLoungeRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  const root = new Group();
  root.name = 'night-lounge';
  scene.add(root);
  const kit = createBakedRoomKit(root, colliders, 2401);
  polish(kit.material(OLD_BRASS));
  const baked: BakedLamp[] = [];
  // hangLamps pushes its own entries through root.userData.bakedLamps, so the array has to hang
  // there before that call. The push further down adds to the same array.
  root.userData.bakedLamps = baked;

  const { floor, walls, ceiling } = buildShell(kit);
  const city = buildCity(kit);
  await kit.rest();
  buildSeats(kit);
  await kit.rest();
  buildTables(kit);
  buildWindow(kit);
  await kit.rest();
  buildWalls(kit);
  buildBackBar(kit, 1.2, 9.9);
  await kit.rest();
  const { hanging, pools } = hangLamps(kit);
  baked.push(
    // Cove in the ceiling, strips under the TV and along the platform, and light that lies on the walls.
    { at: [-0.7, 5.2, 0], colour: '#ffc394', intensity: 9, range: 8, size: [3, 0.02, 3] },
    { at: [0, 1.15, -9.4], colour: '#b08cff', intensity: 5, range: 5.5, size: [3.2, 0.02, 0.05] },
    { at: [7.5, 0.25, 0], colour: '#ffc48a', intensity: 2.4, range: 2.6, size: [0.02, 0.02, 6.3] },
    { at: [9.3, 3.4, 0], colour: '#8aa0ff', intensity: 8, range: 9, size: [0.05, 1.2, 6] },
    { at: [8.6, 3.6, -7.6], colour: '#ffbe8a', intensity: 3, range: 5 },
    { at: [8.6, 3.6, 7.6], colour: '#ffbe8a', intensity: 3, range: 5 },
    { at: [-9.3, 3.9, 5.9], colour: '#ffbe8a', intensity: 3, range: 5 },
  );
  // The test matches the ceiling, the hanging globes and the city, which setOverview later hides
  // through their own visible flags.
  await kit.batch((mesh) => isIn(mesh, ceiling) || isIn(mesh, hanging) || mesh === city, 'Night Lounge');

  // The half extents follow from buildShell: a room of 20 by 5.5 by 20 gives 10, 2.75 and 10. A
  // change to the shell has to be repeated here.
  const light = lightRoom(
    kit,
    'NightLounge',
    () => [
      kit.loadFloor(floor.material, 'boards', [5, 5], '#8f8078'),
      kit.loadFloor(walls, 'plaster', [6, 1.8]),
    ],
    { floor, half: [10, 2.75, 10] },
  );
  return {
    ready: light.ready,
    // Takes away what would block a view from above, along with the glow and the city. The point
    // lights hang on the root itself, so they stay lit.
    setOverview(on) {
      ceiling.visible = hanging.visible = pools.visible = city.visible = !on;
    },
    redraw: light.redraw,
    dispose: kit.dispose,
  };
}

/**
 * The walls it returns are the one material that the wall planes share, not a mesh, so whatever is
 * loaded onto it later reaches all of those planes.
 */
function buildShell(kit: RoomKit) {
  const { box, root } = kit;
  const floor = kit.mesh(
    new PlaneGeometry(20, 20),
    kit.track(new MeshStandardMaterial({ color: '#b28b68', roughness: 0.8 })),
    [0, 0, 0],
  );
  // A plane faces +z when made, and this turn lays it down with its front up. The ceiling gets the
  // opposite turn, to face down.
  floor.rotation.x = -QUARTER;
  floor.userData.polished = true;
  // The top of this slab is at -0.16 + 0.12 = -0.04, just under the floor plane, so the two
  // surfaces do not flicker through each other.
  box([20.4, 0.24, 20.4], [0, -0.16, 0], '#241625').userData.lightStep = 9;
  const walls = kit.track(new MeshStandardMaterial({ color: '#6a4f72', roughness: 0.9 }));
  // The turn points the front of a plane into the room: at x = -10 a quarter turn makes it face
  // +x, and at x = 10 the reverse makes it face -x.
  const plane = (width: number, height: number, at: Vec3, turn: number) => {
    kit.mesh(new PlaneGeometry(width, height), walls, at).rotation.y = turn;
  };
  plane(20, 5.5, [0, 2.75, -10], 0);
  plane(20, 5.5, [0, 2.75, 10], Math.PI);
  plane(20, 5.5, [-10, 2.75, 0], QUARTER);
  // The fourth wall leaves a real opening for the window.
  plane(20, 1.42, [10, 0.71, 0], -QUARTER);
  // Each piece covers 6.5 to 10 along z on its side and 1.4 to 4.8 in height. That leaves an
  // opening 13 wide and 3.4 high, the size of the pane in buildWindow.
  for (const s of [-1, 1]) plane(3.5, 3.4, [10, 3.1, s * 8.25], -QUARTER);
  box([0.1, 0.72, 20], [10.05, 5.15, 0], '#6a4f72').userData.lightStep = 0.9;
  // The panelling is laid out once, for the wall at z = -10, and turned with its group for the
  // other three.
  for (const turn of [0, QUARTER, 2 * QUARTER, 3 * QUARTER]) {
    const side = kit.group(0, 0, turn);
    box([20, 1.15, 0.07], [0, 0.575, -9.95], '#5d4460', 0, side);
    // What is fixed to the panel must not darken it: its few light points lie right underneath.
    const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
      Object.assign(box(size, at, colour, 0, side).userData, { noShade: true, lightStep: step });
    trim([20, 0.13, 0.12], [0, 0.09, -9.9], '#765035');
    trim([20, 0.035, 0.1], [0, 1.17, -9.93], OLD_BRASS);
    // Eleven panels from -8.75 to 8.75 in steps of 1.75; being 1.5 wide, they leave gaps of 0.25.
    for (let k = 0; k < 11; k++) trim([1.5, 0.72, 0.03], [-8.75 + 1.75 * k, 0.63, -9.905], '#6b4f6c', 0.9);
    trim([20, 0.09, 0.12], [0, 5.42, -9.94], '#4f3a50');
    // The collider is not put into the turned group, so its centre is worked out here: a quarter
    // turn gives x = -10, z = 0. On the window side it closes the opening as well.
    const wall: Vec3 = [-10 * Math.sin(turn), 2.75, -10 * Math.cos(turn)];
    kit.collider([20, 5.5, 0.2], wall, turn);
  }
  const ceiling = new Group();
  root.add(ceiling);
  kit.mesh(new PlaneGeometry(20, 20), kit.material('#4b3450'), [0, 5.5, 0], ceiling).rotation.x = QUARTER;
  // A shallow ring with hidden light, so that the dark above the booths has a middle.
  const ring = kit.mesh(
    new TorusGeometry(3.3, 0.07, 8, 72).rotateX(QUARTER),
    kit.material('#6b4a5a'),
    [-0.7, 5.38, 0],
    ceiling,
  );
  ring.castShadow = false;
  kit.mesh(
    new TorusGeometry(3.42, 0.03, 6, 72).rotateX(QUARTER),
    kit.material('#ffcf9a', false, true),
    [-0.7, 5.45, 0],
    ceiling,
  );
  for (const [x, z, radius, tones] of [
    [-0.7, 0, 4.5, ['#4a3a7c', '#6b58a4', '#c9a06a']],
    [-5.6, 5.9, 2.8, ['#86354f', '#a8526a', '#d9a86a']],
  ] as const) {
    // The disc shows only the circle inscribed in the square canvas, so the painted corners are
    // never seen.
    const map = kit.srgbTexture(1024, 1024, (context) => paintRug(context, tones));
    const rug = kit.mesh(
      new CircleGeometry(radius, 80),
      kit.track(new MeshStandardMaterial({ map, roughness: 1 })),
      [x, 0.018, z],
    );
    rug.rotation.x = -QUARTER;
    rug.castShadow = false;
    // The repeat grows with the radius, 14 for 4.5 and 9 for 2.8, which keeps the grain about
    // equally fine on both rugs.
    rug.userData.detail = { grain: 'pile', repeat: Math.round(radius * 3.2) };
  }
  return { floor, walls, ceiling };
}

/** Rings of night sky: moons in all their shapes walk round the border. */
function paintRug(c: CanvasRenderingContext2D, [ground, pale, gold]: readonly [string, string, string]) {
  const ring = (radius: number, width: number, colour: string) => {
    c.strokeStyle = colour;
    c.lineWidth = width;
    c.beginPath();
    // 7 is more than a full turn of 2π, and canvas then draws the whole circle.
    c.arc(512, 512, radius, 0, 7);
    c.stroke();
  };
  c.fillStyle = ground;
  c.fillRect(0, 0, 1024, 1024);
  // This band spans 487 to 513 and so runs past the rim of the disc at 512, leaving no ground
  // colour outside it.
  ring(500, 26, pale);
  ring(478, 5, gold);
  ring(360, 3, gold);
  ring(352, 2, pale);
  // 24 marks, 15 degrees apart, sit 419 from the centre, midway between the gold rings at 478 and
  // 360. Odd ones are four-pointed stars, even ones moons.
  for (let k = 0; k < 24; k++) {
    c.save();
    c.translate(512, 512);
    c.rotate((k * Math.PI) / 12);
    c.translate(0, -419);
    c.fillStyle = k % 2 ? pale : gold;
    c.beginPath();
    if (k % 2)
      for (let i = 0; i < 8; i++)
        c.lineTo(
          (i % 2 ? 5 : 17) * Math.sin((i * Math.PI) / 4),
          (i % 2 ? 5 : 17) * Math.cos((i * Math.PI) / 4),
        );
    else {
      // The right half of the disc is closed by a half ellipse whose width and side follow the
      // phase. At k = 0 the phase is 1, the ellipse retraces the arc and nothing is filled: a new
      // moon. At k = 4 it is 0.5, which leaves a crescent; at k = 6 it is about 0, a half moon.
      // Below 0 the ellipse bulges to the left, until k = 12 gives the full disc.
      const phase = Math.cos((k / 24) * 2 * Math.PI);
      c.arc(0, 0, 25, -QUARTER, QUARTER);
      c.ellipse(0, 0, 25 * Math.abs(phase), 25, 0, QUARTER, -QUARTER, phase > 0);
    }
    c.fill();
    c.restore();
  }
  for (let k = 0; k < 16; k++) {
    c.save();
    c.translate(512, 512);
    c.rotate((k * Math.PI) / 8);
    c.fillStyle = k % 2 ? pale : gold;
    c.globalAlpha = 0.75;
    c.beginPath();
    c.moveTo(-9, -150);
    c.lineTo(0, k % 2 ? -270 : -325);
    c.lineTo(9, -150);
    c.fill();
    // This also brings back full opacity for the ring that is drawn last.
    c.restore();
  }
  ring(140, 4, gold);
}

/**
 * The larger sofas have their places written here, while single seats and poufs take theirs from
 * NIGHT_LOUNGE_SEATS by index: 8 to 15 are tub seats, 16 to 20 poufs. The list therefore needs at
 * least 21 entries, and reordering it changes which furniture stands where.
 */
function buildSeats(kit: RoomKit) {
  const sofa = tubSofas(kit);
  for (const [x, z, heading, seats, width, colour] of [
    [-0.7, -3, 0, 2, 1.3, '#9270c5'],
    [-0.7, 3, Math.PI, 2, 1.3, '#8e6abd'],
    [-4, 0, QUARTER, 2, 1.3, '#9270c5'],
    [2.6, 0, -QUARTER, 2, 1.3, '#8762b8'],
    [0, -7, Math.PI, 3, 0.95, '#a83d79'],
  ] as const)
    sofa(x, z, heading, colour, seats, width);
  for (let seat = 8; seat < 16; seat++) {
    const [x, z] = NIGHT_LOUNGE_SEATS[seat] as Spot;
    sofa(x, z, nightLoungeSeatHeading(seat), seat < 12 ? '#d0a646' : '#43a5ae', 1, 0.94);
  }
  const pouf = poufs(kit);
  for (const [i, colour] of ['#8c69c2', '#d2a14c', '#34a0af', '#bd645d', '#8e72c4'].entries()) {
    const [x, z] = NIGHT_LOUNGE_SEATS[16 + i] as Spot;
    pouf([x, 0.3, z], colour, [0.62, 0.86, 0.78]);
  }
}

function buildTables(kit: RoomKit) {
  const { box, cylinder, root } = kit;
  const plant = plants(kit);
  for (const [x, z, radius] of [
    [-0.7, 0, 0.95],
    [NIGHT_LOUNGE_SIDE_TABLE.x, NIGHT_LOUNGE_SIDE_TABLE.z, 0.8],
  ] as const) {
    // Makes an oval slab, squeezed to 0.82 in depth. The two calls below meet exactly: brass from
    // 0.74 to 0.79, then the top from 0.79 to 0.84.
    const top = (r: number, thick: number, y: number, colour: string) => {
      kit.mesh(new CylinderGeometry(r, r * 0.98, thick, 56), kit.material(colour), [x, y, z]).scale.z = 0.82;
    };
    top(radius, 0.05, 0.815, '#d4c2b2');
    top(radius - 0.03, 0.05, 0.765, OLD_BRASS);
    for (let k = 0; k < 3; k++) {
      // The legs stand on an oval too, 0.62 by 0.5 of the radius, to stay under the squeezed top.
      const a = (k * 2 * Math.PI) / 3;
      cylinder(
        0.055,
        0.04,
        0.74,
        [x + Math.sin(a) * 0.62 * radius, 0.37, z + Math.cos(a) * 0.5 * radius],
        '#72482f',
      );
    }
    kit.collider([radius * 1.7, 0.83, radius * 1.3], [x, 0.42, z]);
    kit.contactShadow(x, z, 3 * radius, 2.5 * radius);
  }
  // 0.84 is the upper face of the tables. A new table height has to reach the figures here, the
  // glasses and the candles list.
  plant(-0.3, 0.84, 0.12, 2, '#a97256', 0.4);
  books(kit, -1, 0.84, -0.15, -0.1, 0.34, ['#b84c42', '#e1c3a0']);
  books(kit, -1, 0.944, -0.15, 0.3, 0.28, ['#c79543']);
  cylinder(0.17, 0.19, 0.2, [-5.6, 0.94, 5.9], '#d7a882');
  cylinder(0.21, 0.24, 0.24, [-5.6, 1.2, 5.9], '#ffc98c', root, true);
  // Drinks and candles: somebody was here a moment ago.
  const glass = (x: number, y: number, z: number, drink: string) => {
    cylinder(0.04, 0.032, 0.11, [x, y + 0.055, z], drink);
    cylinder(0.046, 0.04, 0.02, [x, y + 0.12, z], '#efe2d6');
  };
  for (const [x, z, drink] of [
    [-0.95, 0.42, '#d9773a'],
    [-0.2, -0.4, '#c2476a'],
    [-6.1, 6.15, '#d9a23a'],
    [-5.15, 5.6, '#5f9aa0'],
  ] as const)
    glass(x, 0.84, z, drink);
  for (const [x, y, z] of candles) {
    cylinder(0.045, 0.038, 0.075, [x, y + 0.04, z], '#ffb765', root, true);
    cylinder(0.055, 0.055, 0.012, [x, y + 0.006, z], OLD_BRASS);
  }

  const { x, z, width } = NIGHT_LOUNGE_CARD_TABLE;
  // The legs end at 0.8, right at the underside of this top (0.86 - 0.06). Cloth and legs have
  // fixed sizes, so they do not follow a change of width.
  box([width, 0.12, width], [x, 0.86, z], '#9b7147', 0.035);
  box([1.48, 0.018, 1.48], [x, 0.93, z], '#326b51', 0, root, true);
  for (const a of [-0.61, 0.61])
    for (const b of [-0.61, 0.61]) cylinder(0.065, 0.045, 0.8, [x + a, 0.4, z + b], '#9b7147');
  kit.collider([width, 0.94, width], [x, 0.47, z]);
  kit.contactShadow(x, z, 2.4, 2.4);
}

/**
 * Foot points of the candles. buildTables stands one on each, and hangLamps puts a glow 0.05 above
 * the same points, so one entry here moves both.
 */
const candles: Vec3[] = [
  [-0.62, 0.84, -0.38],
  [-0.75, 0.84, 0.5],
  [-5.95, 0.84, 5.65],
  [2.4, 0.53, -9.35],
  [-2.75, 0.53, -9.35],
  [-2.5, 0.53, -9.3],
];

function buildWindow(kit: RoomKit) {
  const { box, root } = kit;
  for (const z of [-6.55, -2.2, 2.2, 6.55]) box([0.14, 3.5, 0.12], [9.95, 3.1, z], '#2c2633');
  for (const z of [-4.37, 0, 4.37])
    box([0.05, 3.4, 0.035], [9.97, 3.1, z], '#2c2633').userData.lightStep = 1.2;
  for (const y of [1.4, 4.8]) box([0.24, 0.12, 13.3], [9.95, y, 0], '#2c2633');
  box([0.4, 0.08, 13.4], [9.8, 1.42, 0], '#5a4150', 0.01);
  // Without depth writing, the pane does not cut off other transparent things that lie behind it
  // but are drawn later.
  const glass = kit.track(
    new MeshBasicMaterial({ color: '#8f9bff', opacity: 0.05, transparent: true, depthWrite: false }),
  );
  kit.mesh(new PlaneGeometry(13, 3.4), glass, [9.96, 3.1, 0]).rotation.y = -QUARTER;
  const cloth = kit.material('#7d5590', true);
  for (const s of [-1, 1])
    curtain(kit, [1.5, 4.6], [9.72, 2.62, s * 7.35], -QUARTER, cloth, { depth: 0.13, fold: 0.25 });
  box([0.05, 0.05, 17], [9.74, 4.98, 0], OLD_BRASS).userData.lightStep = 1.2;

  box([1.5, 0.3, 13], [8.4, 0.15, 0], '#7a5238', 0.05);
  // The bright edge of the platform. The light it seems to give is the baked lamp at x = 7.5 in
  // buildNightLoungeRoom, so the two have to move together.
  box([0.035, 0.035, 12.8], [7.64, 0.27, 0], '#ffd192', 0, root, false, true);
  kit.collider([1.5, 0.3, 13], [8.4, 0.15, 0]);
}

function buildWalls(kit: RoomKit) {
  const { box, cylinder, root } = kit;
  const plant = plants(kit);
  // Ribs behind the TV catch the violet strip below them.
  for (let k = 0; k < 42; k++)
    box([0.09, 4.2, 0.07], [-4.92 + 0.24 * k, 3.28, -9.93], '#6b4468').userData.lightStep = 0.8;
  box([7, 0.44, 0.65], [0, 0.3, -9.4], '#6a566f', 0.04);
  box([7.06, 0.03, 0.68], [0, 0.525, -9.4], '#8a6248', 0.008);
  for (const x of [-2.7, -1.35, 0, 1.35, 2.7]) {
    box([1.28, 0.32, 0.03], [x, 0.3, -9.065], '#54405a', 0.01);
    box([0.3, 0.02, 0.025], [x, 0.4, -9.04], OLD_BRASS);
  }
  box([6.7, 0.03, 0.03], [0, 1.05, -9.55], '#c3a4ff', 0, root, false, true);
  plant(2.8, 0.54, -9.35, 1, '#a97256', 0.45);
  for (const [i, [x, z]] of (
    [
      [-8.8, -8.7],
      [-8.9, 8.7],
      [9, 8.4],
    ] as const
  ).entries())
    plant(x, 0.02, z, i + 3, ['#a97256', '#7c5a86', '#a97256'][i], 1.75);

  const outline = new CatmullRomCurve3(moonOutline(), true);
  kit.mesh(
    new TubeGeometry(outline, 64, 0.028, 8, true),
    kit.material('#ff9cdb', false, true),
    [-9.84, 3.65, -4.5],
  );
  // multiplyScalar changes the vectors in place. That does not touch the front tube, because
  // moonOutline makes new ones on each call.
  const back = new CatmullRomCurve3(
    moonOutline().map((p) => p.multiplyScalar(1.02)),
    true,
  );
  kit.mesh(new TubeGeometry(back, 48, 0.05, 6, true), kit.material('#54304f'), [-9.92, 3.65, -4.5]);

  for (const [i, z] of [-7, -2].entries()) {
    box([0.09, 1.2, 0.88], [-9.94, 3, z], '#ad784a', 0.015);
    const map = kit.srgbTexture(256, 364, (context) => paintPoster(context, i ? '#598e7b' : '#4b8caa'));
    kit.mesh(new PlaneGeometry(0.72, 1.02), kit.track(new MeshStandardMaterial({ map, roughness: 0.8 })), [
      -9.885,
      3,
      z,
    ]).rotation.y = QUARTER;
  }
  for (const [x, z] of TRIPODS) {
    for (let k = 0; k < 3; k++) {
      const a = (k * 2 * Math.PI) / 3;
      const leg = cylinder(
        0.018,
        0.028,
        2.24,
        [x + 0.2 * Math.sin(a), 1.11, z + 0.2 * Math.cos(a)],
        '#98633d',
      );
      leg.userData.lightStep = 3;
      // Tilts each leg towards the middle. Half its length, 1.12, times sin 0.17 is about 0.19, so
      // from a centre 0.2 out the top ends about 0.01 from the axis and the foot about 0.39.
      leg.rotation.set(-0.17 * Math.cos(a), 0, 0.17 * Math.sin(a));
    }
    // The shade is a cylinder without ends, so its inside can be seen and needs drawing as well.
    const shade = kit.track(
      new MeshStandardMaterial({
        color: '#ffbe80',
        emissive: '#f0a866',
        emissiveIntensity: 1,
        side: DoubleSide,
      }),
    );
    kit.mesh(new CylinderGeometry(0.36, 0.46, 0.4, 32, 1, true), shade, [x, 2.36, z]);
    cylinder(0.37, 0.37, 0.02, [x, 2.56, z], OLD_BRASS);
    cylinder(0.47, 0.47, 0.018, [x, 2.16, z], OLD_BRASS);
  }
}

/**
 * Floor positions as x and z. buildWalls sets up the stands here, and hangLamps adds a point light
 * and a sparkle at the same spots.
 */
const TRIPODS = [
  [-8.8, 1.1],
  [5.4, -8.8],
] as const;

/** A crescent of two bows. */
function moonOutline(): Vector3[] {
  // A point on a cubic Bézier curve at t, with a and b as control points. Halfway, the outer bow
  // is at x = -0.66 and the inner one at -0.36, so the moon is 0.3 thick there.
  const bow = (from: Spot, a: Spot, b: Spot, to: Spot, t: number) => {
    const at = (k: 0 | 1) =>
      (1 - t) ** 3 * from[k] + 3 * t * (1 - t) ** 2 * a[k] + 3 * t * t * (1 - t) * b[k] + t ** 3 * to[k];
    return [at(0), at(1)] as const;
  };
  // Stops at 11/12, since the next bow begins where this one ends; the closed curve would
  // otherwise get the tips twice.
  const steps = Array.from({ length: 12 }, (_, i) => i / 12);
  const points = [
    ...steps.map((t) => bow([0.35, 0.68], [-1, 0.8], [-1, -0.8], [0.35, -0.68], t)),
    ...steps.map((t) => bow([0.35, -0.68], [-0.6, -0.5], [-0.6, 0.5], [0.35, 0.68], t)),
  ] as const;
  // Lays the drawing flat against the wall at x = -10. Somebody facing that wall has -z on the
  // right, so the negated x keeps the moon from being mirrored.
  return points.map(([x, y]) => new Vector3(0, y, -x));
}

function paintPoster(c: CanvasRenderingContext2D, block: string) {
  // With doubled units, the canvas of 256 by 364 is painted as 128 by 182.
  c.scale(2, 2);
  c.fillStyle = '#e7dfca';
  c.fillRect(0, 0, 128, 182);
  c.strokeStyle = '#b67d50';
  c.lineWidth = 5;
  c.beginPath();
  c.arc(64, 66, 30, 0, 7);
  c.stroke();
  c.fillStyle = block;
  c.fillRect(42, 92, 44, 42);
  c.fillStyle = '#3a2c3a';
  c.fillRect(30, 154, 68, 3);
}

/**
 * Keeps the globes with their fittings in one group and the glow in another, so that the caller
 * can hide both.
 */
function hangLamps(kit: RoomKit) {
  const hanging = new Group();
  kit.root.add(hanging);
  const lamp = (x: number, y: number, z: number, colour: string, intensity: number, range: number) => {
    const light = new PointLight(colour, intensity, range, 2);
    light.position.set(x, y, z);
    kit.root.add(light);
  };
  lamp(-8.8, 3.4, -4.5, '#ed8ac8', 8, 7);
  lamp(-0.7, 4.3, 0, '#ffe0bf', 12, 16);
  for (const [x, z] of TRIPODS) lamp(x, 2.6, z, '#ffd2a0', 16, 10);
  const globes: Vec3[] = [
    [-0.7, 4.75, 0],
    [-5.7, 4.75, -5.7],
    [-5.6, 4.75, 5.9],
  ];
  for (const [x, y, z] of globes) {
    kit.cylinder(0.012, 0.012, 0.55, [x, 5.2, z], '#44343c', hanging);
    kit.cylinder(0.1, 0.13, 0.09, [x, 4.98, z], OLD_BRASS, hanging);
    kit.ellipsoid([x, y, z], [0.32, 0.25, 0.32], '#ffe3b8', hanging, false, true);
    // Only the two globes near the left corners get a baked lamp. The middle one, at x = -0.7, has
    // the point light at 4.3 below it.
    if (x < -1)
      kit.root.userData.bakedLamps.push({
        at: [x, 4.4, z],
        colour: '#ffd2a4',
        intensity: 9,
        range: 10,
        size: [0.25, 0.1, 0.25],
      });
  }
  const pools = new Group();
  kit.root.add(pools);
  // sparkle takes one flat list of x, y, z, hence the flattening. The extra point beside the
  // candles is the lamp on the side table.
  pools.add(
    sparkle(globes.flat(), 3.6, '#ffb877', 0.5),
    sparkle(
      TRIPODS.flatMap(([x, z]) => [x, 2.36, z]),
      3,
      '#ff9d5c',
      0.55,
    ),
    sparkle(
      [...candles, [-5.6, 1.2, 5.9] as Vec3].flatMap(([x, y, z]) => [x, y + 0.05, z]),
      0.7,
      '#ff9a4a',
      0.8,
    ),
    haloes([{ at: [-9.6, 3.65, -4.5], size: 4.6, colour: '#ff6cc8', strength: 0.5 }]),
  );
  // Odd specks lie along the back wall and even ones along the left wall, 80 on each, between 1.3
  // and 5.3 high.
  const specks: number[] = [];
  for (let i = 0; i < 160; i++) {
    const along = -9.75 + 19.5 * kit.random();
    const high = 1.3 + 4 * kit.random();
    specks.push(...(i % 2 ? [along, high, -9.9] : [-9.96, high, along]));
  }
  pools.add(sparkle(specks, 0.06, '#d8b27f', 0.5));
  return { hanging, pools };
}
