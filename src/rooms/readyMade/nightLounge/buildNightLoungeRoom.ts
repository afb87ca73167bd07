/*
 * Builds the whole night lounge under one root and returns the handle by which the scene lights,
 * redraws, switches and disposes of it. Shell, city, seats, tables, window, walls and bar are made
 * in turn through one shared kit, with pauses between them. Lamps gather in one array on the root
 * while the parts are built. Batching and then lighting come last, when all the furniture and
 * lamps are in place.
 */
import {
  CircleGeometry,
  CylinderGeometry,
  Group,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Scene,
  TorusGeometry,
} from 'three';
import {
  NIGHT_LOUNGE_CARD_TABLE,
  NIGHT_LOUNGE_SEATS,
  NIGHT_LOUNGE_SIDE_TABLE,
  nightLoungeSeatHeading,
} from '@/core/rooms/nightLoungePlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { OLD_BRASS } from '@/rooms/three/metals';
import { books, plants } from '../furniture/furniture';
import { curtain, poufs, tubSofas } from '../furniture/upholstery';
import { createBakedRoomKit, isIn, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import type { BakedLamp } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildBackBar } from './backBar';
import { buildCity } from './city';
import { candles, hangLamps } from './lamps';
import { paintRug } from './rug';
import { buildWalls } from './walls';

const QUARTER = Math.PI / 2;

/** A dim bar lounge above a city at night: velvet booths, a neon moon, and pools of lamplight. */
export async function buildNightLoungeRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  // The root joins the scene before the first await, so the room may be seen half built; the
  // caller gets its handle only at the end.
  const root = new Group();
  root.name = 'night-lounge';
  scene.add(root);
  const kit = createBakedRoomKit(root, colliders, 2401);
  polish(kit.material(OLD_BRASS));
  // The array has to hang on the root before the bar is built, since buildBackBar pushes its lamps
  // there. Both names refer to the same array, so those lamps and the ones added below end up
  // together.
  const baked: BakedLamp[] = [];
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
  // The test singles out the ceiling, the hanging lamps and the city, which setOverview must still
  // be able to show and hide by themselves.
  await kit.batch((mesh) => isIn(mesh, ceiling) || isIn(mesh, hanging) || mesh === city, 'Night Lounge');

  // The picture loads are passed as a function, so lightRoom decides when they start. The half
  // sizes match the shell of 20 by 5.5 by 20 and must change with it.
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
    rehearsal: light.rehearsal,
    // Seen from above, the ceiling and lamps would cover the room, so everything listed here is
    // hidden while the overview is on.
    setOverview(on) {
      ceiling.visible = hanging.visible = pools.visible = city.visible = !on;
    },
    redraw: light.redraw,
    dispose: kit.dispose,
  };
}

function buildShell(kit: RoomKit) {
  const { box, root } = kit;
  const floor = kit.mesh(
    new PlaneGeometry(20, 20),
    kit.track(new MeshStandardMaterial({ color: '#b28b68', roughness: 0.8 })),
    [0, 0, 0],
  );
  // A plane stands upright facing +z; this quarter turn lays it down facing up.
  floor.rotation.x = -QUARTER;
  floor.userData.polished = true;
  // The slab's top lies at -0.04, just under the floor, so the two surfaces don't flicker.
  box([20.4, 0.24, 20.4], [0, -0.16, 0], '#241625').userData.lightStep = 9;
  const walls = kit.track(new MeshStandardMaterial({ color: '#6a4f72', roughness: 0.9 }));
  // The turn must make the plane face inwards, because its back isn't drawn: 0 for the wall at z =
  // -10, a half turn for the one opposite. All these walls share one material, so a picture loaded
  // for it reaches them together.
  const plane = (width: number, height: number, at: Vec3, turn: number) => {
    kit.mesh(new PlaneGeometry(width, height), walls, at).rotation.y = turn;
  };
  plane(20, 5.5, [0, 2.75, -10], 0);
  plane(20, 5.5, [0, 2.75, 10], Math.PI);
  plane(20, 5.5, [-10, 2.75, 0], QUARTER);
  // The fourth wall leaves a real opening for the window.
  plane(20, 1.42, [10, 0.71, 0], -QUARTER);
  // These pieces cover z from 6.5 to 10 on both sides and y from 1.4 to 4.8. With the strip below
  // and the beam above they leave an opening 13 wide and 3.4 high, the size of the glass in
  // buildWindow.
  for (const s of [-1, 1]) plane(3.5, 3.4, [10, 3.1, s * 8.25], -QUARTER);
  box([0.1, 0.72, 20], [10.05, 5.15, 0], '#6a4f72').userData.lightStep = 0.9;
  // One side is described at local z = -9.95 and repeated in four turned groups. The panelling
  // ends below the sill, so it can run along the window side too.
  for (const turn of [0, QUARTER, 2 * QUARTER, 3 * QUARTER]) {
    const side = kit.group(0, 0, turn);
    box([20, 1.15, 0.07], [0, 0.575, -9.95], '#5d4460', 0, side);
    // What is fixed to the panel must not darken it: its few light points lie right underneath.
    const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
      Object.assign(box(size, at, colour, 0, side).userData, { noShade: true, lightStep: step });
    trim([20, 0.13, 0.12], [0, 0.09, -9.9], '#765035');
    trim([20, 0.035, 0.1], [0, 1.17, -9.93], OLD_BRASS);
    // Eleven panels, 1.5 wide and 1.75 apart, run from -9.5 to 9.5 and leave gaps of 0.25.
    for (let k = 0; k < 11; k++) trim([1.5, 0.72, 0.03], [-8.75 + 1.75 * k, 0.63, -9.905], '#6b4f6c', 0.9);
    trim([20, 0.09, 0.12], [0, 5.42, -9.94], '#4f3a50');
    // The collider is placed in room coordinates, so the turn is worked out here: a quarter turn
    // gives x = -10, z = 0. All four sides get the full height, which closes the window opening as
    // well.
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
  // The glowing ring is slightly wider and higher than the plain one, so it sits between that and
  // the ceiling.
  kit.mesh(
    new TorusGeometry(3.42, 0.03, 6, 72).rotateX(QUARTER),
    kit.material('#ffcf9a', false, true),
    [-0.7, 5.45, 0],
    ceiling,
  );
  // Both rugs lie at the same height, which works because they don't overlap: their centres are
  // about 7.7 apart and their radii add up to 7.3.
  for (const [x, z, radius, tones] of [
    [-0.7, 0, 4.5, ['#4a3a7c', '#6b58a4', '#c9a06a']],
    [-5.6, 5.9, 2.8, ['#86354f', '#a8526a', '#d9a86a']],
  ] as const) {
    const map = kit.srgbTexture(1024, 1024, (context) => paintRug(context, tones));
    const rug = kit.mesh(
      new CircleGeometry(radius, 80),
      kit.track(new MeshStandardMaterial({ map, roughness: 1 })),
      [x, 0.018, z],
    );
    rug.rotation.x = -QUARTER;
    rug.castShadow = false;
    // Tying the repeat to the radius keeps the pile equally fine on both rugs: 4.5 gives 14 and
    // 2.8 gives 9.
    rug.userData.detail = { grain: 'pile', repeat: Math.round(radius * 3.2) };
  }
  return { floor, walls, ceiling };
}

function buildSeats(kit: RoomKit) {
  const sofa = tubSofas(kit);
  // Heading 0 faces +z, so the first four sofas look at the table at x = -0.7, z = 0, and the last
  // looks towards z = -10. Their places are written out here and don't follow changes to
  // NIGHT_LOUNGE_SEATS.
  for (const [x, z, heading, seats, width, colour] of [
    [-0.7, -3, 0, 2, 1.3, '#9270c5'],
    [-0.7, 3, Math.PI, 2, 1.3, '#8e6abd'],
    [-4, 0, QUARTER, 2, 1.3, '#9270c5'],
    [2.6, 0, -QUARTER, 2, 1.3, '#8762b8'],
    [0, -7, Math.PI, 3, 0.95, '#a83d79'],
  ] as const)
    sofa(x, z, heading, colour, seats, width);
  // Seats 8 to 15 are single chairs, four of each colour. The cast hides a missing entry from the
  // type checker, so the list must reach at least index 20 for these and the poufs below.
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
    // Squeezing z to 0.82 makes the round top an oval.
    const top = (r: number, thick: number, y: number, colour: string) => {
      kit.mesh(new CylinderGeometry(r, r * 0.98, thick, 56), kit.material(colour), [x, y, z]).scale.z = 0.82;
    };
    // The heights stack up: legs end at 0.74, the brass plate at 0.79 and the top at 0.84, which
    // is where the things on the tables are placed.
    top(radius, 0.05, 0.815, '#d4c2b2');
    top(radius - 0.03, 0.05, 0.765, OLD_BRASS);
    for (let k = 0; k < 3; k++) {
      // Three legs a third of a turn apart; z uses 0.5 instead of 0.62 to follow the oval.
      const a = (k * 2 * Math.PI) / 3;
      cylinder(
        0.055,
        0.04,
        0.74,
        [x + Math.sin(a) * 0.62 * radius, 0.37, z + Math.cos(a) * 0.5 * radius],
        '#72482f',
      );
    }
    // The box is smaller than the oval's full width and depth, so its corners don't block the
    // empty space beside the rounded ends as much.
    kit.collider([radius * 1.7, 0.83, radius * 1.3], [x, 0.42, z]);
    kit.contactShadow(x, z, 3 * radius, 2.5 * radius);
  }
  plant(-0.3, 0.84, 0.12, 2, '#a97256', 0.4);
  books(kit, -1, 0.84, -0.15, -0.1, 0.34, ['#b84c42', '#e1c3a0']);
  // Lies 0.104 above the first pile, and so on top of its two books.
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

  // Only the top and the collider follow the shared width. The cloth and the leg positions are
  // fixed numbers and need changing along with it.
  const { x, z, width } = NIGHT_LOUNGE_CARD_TABLE;
  box([width, 0.12, width], [x, 0.86, z], '#9b7147', 0.035);
  // The underside is at 0.921, a hair above the wood at 0.92, so the faces don't coincide.
  box([1.48, 0.018, 1.48], [x, 0.93, z], '#326b51', 0, root, true);
  for (const a of [-0.61, 0.61])
    for (const b of [-0.61, 0.61]) cylinder(0.065, 0.045, 0.8, [x + a, 0.4, z + b], '#9b7147');
  kit.collider([width, 0.94, width], [x, 0.47, z]);
  kit.contactShadow(x, z, 2.4, 2.4);
}

function buildWindow(kit: RoomKit) {
  const { box, root } = kit;
  // Four posts divide the window into three bays, and the thinner bars below stand at the middle
  // of each: 4.37 lies halfway between 2.2 and 6.55.
  for (const z of [-6.55, -2.2, 2.2, 6.55]) box([0.14, 3.5, 0.12], [9.95, 3.1, z], '#2c2633');
  for (const z of [-4.37, 0, 4.37])
    box([0.05, 3.4, 0.035], [9.97, 3.1, z], '#2c2633').userData.lightStep = 1.2;
  for (const y of [1.4, 4.8]) box([0.24, 0.12, 13.3], [9.95, y, 0], '#2c2633');
  box([0.4, 0.08, 13.4], [9.8, 1.42, 0], '#5a4150', 0.01);
  // Glass that wrote depth could hide see-through things behind it that are drawn later.
  const glass = kit.track(
    new MeshBasicMaterial({ color: '#8f9bff', opacity: 0.05, transparent: true, depthWrite: false }),
  );
  kit.mesh(new PlaneGeometry(13, 3.4), glass, [9.96, 3.1, 0]).rotation.y = -QUARTER;
  const cloth = kit.material('#7d5590', true);
  // Each curtain is centred 7.35 from the middle and 1.5 wide, so it begins at 6.6, just clear of
  // the opening. It ends at 0.32, above the platform's top at 0.3.
  for (const s of [-1, 1])
    curtain(kit, [1.5, 4.6], [9.72, 2.62, s * 7.35], -QUARTER, cloth, { depth: 0.13, fold: 0.25 });
  box([0.05, 0.05, 17], [9.74, 4.98, 0], OLD_BRASS).userData.lightStep = 1.2;

  box([1.5, 0.3, 13], [8.4, 0.15, 0], '#7a5238', 0.05);
  // This strip only shows the glow along the platform's front edge at 7.65; the lamp at x = 7.5 in
  // the baked list stands for its light, so move them together.
  box([0.035, 0.035, 12.8], [7.64, 0.27, 0], '#ffd192', 0, root, false, true);
  kit.collider([1.5, 0.3, 13], [8.4, 0.15, 0]);
}
