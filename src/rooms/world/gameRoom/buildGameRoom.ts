/*
 * Furnishes and lights one games room, 24 wide, 20 deep and 5.5 high, with the origin at the
 * centre of its floor. The builder makes a kit, passes it through one furnishing step after
 * another, and hands the finished room to the lighting step. The steps share the kit and the list
 * of lamps in the root's userData, so that list has to exist before any of them runs. Seats and
 * tables are placed from shared constants, while most other furniture has fixed coordinates. The
 * caller gets an object that switches the overview, redraws, updates and disposes of the room.
 */
import {
  CircleGeometry,
  Group,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  PointLight,
  type Scene,
} from 'three';
import {
  GAME_ROOM_RISER,
  GAME_ROOM_SEATS,
  GAME_ROOM_TABLE_SIZE,
  GAME_ROOM_TABLES,
  gameRoomSeatHeading,
} from '@/core/rooms/gameRoomPlaces';
import { BRASS } from '@/core/three/metals';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { books, leg, plants } from '../furniture/furniture';
import { blockSofas } from '../furniture/upholstery';
import { createBakedRoomKit, isIn, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import { type BakedLamp, sparkle } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { arcade } from './arcade';
import { buildCardCorner } from './cardCorner';
import { buildGameZoneWall } from './gameZoneWall';
import { OAK } from './oak';
import { prints } from './prints';
import { paintBoardGame, paintRug } from './rugs';
import { snackBar } from './snackBar';

const QUARTER = Math.PI / 2;
const PANEL = '#a08070';
/**
 * Pairs of x and z on the floor. Each place gets a standing lamp, a collider, a point light and a
 * glow.
 */
const FLOOR_LAMPS: [number, number][] = [
  [-3.3, -9.2],
  [-11.1, 8.9],
  [11.1, 8.9],
];
const CEILING_LAMPS: [number, number][] = [
  [-5, -4.5],
  [5, -2],
  [-5, 4.5],
  [5, 5.5],
];

/** A warm games lounge: sofas before the TV, card tables, a snack bar, arcade machines and a wall of posters. */
export async function buildGameRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  const root = new Group();
  root.name = 'game-room';
  scene.add(root);
  // The same array is reachable as root.userData.bakedLamps, and the TV corner, the desk corner
  // and the lamps push into it there. Replacing the array later would cut this typed reference off
  // from their entries.
  const baked: BakedLamp[] = [];
  root.userData.bakedLamps = baked;
  const kit = createBakedRoomKit(root, colliders, 7331);
  polish(kit.material(BRASS));
  // Painted boards: grain on panels this large would be all that one sees.
  for (const colour of [PANEL, '#d88450', '#b0a496']) kit.material(colour).userData.finish = 'plain';
  const { floor, walls, ceiling } = buildShell(kit);
  await kit.rest();
  // One stool maker serves the card tables, the snack bar and the card corner, so their stools
  // look alike.
  const stool = stools(kit);
  tvCorner(kit);
  for (const i of GAME_ROOM_TABLES.keys()) {
    cardTable(kit, i, stool);
    await kit.rest();
  }
  snackBar(kit, stool);
  await kit.rest();
  arcade(kit);
  loungeCorner(kit);
  deskCorner(kit);
  bookcase(kit);
  await kit.rest();
  const plant = plants(kit);
  // Each entry is x, z and scale. The three large plants stand at floor level; the one below scale
  // 1 stands on the TV cabinet, whose top board lies around y 0.53.
  for (const [i, [x, z, scale]] of (
    [
      [-4.3, -9.35, 1.3],
      [9.1, 9.35, 1.3],
      [-11.15, 2.6, 1.4],
      [2.2, -9.6, 0.6],
    ] as const
  ).entries()) {
    plant(x, scale < 1 ? 0.53 : 0.02, z, i + 2, i % 2 ? '#c08a68' : '#8a5644', scale);
    kit.collider([0.5, 1, 0.5], [x, 0.5, z]);
  }
  prints(kit);
  await kit.rest();
  buildCardCorner(kit, stool);
  await kit.rest();
  // The ceiling goes in because the beams are hung in its group. The fixtures and the glow come
  // back as groups of their own, so that each can be hidden with one flag.
  const { fixtures, glow } = lamps(kit, ceiling);
  const wall = buildGameZoneWall(kit);
  await kit.rest();
  // The test picks meshes under the ceiling, the fixtures or a table-decor group. Setting visible
  // on the ceiling or fixtures group only affects what is still inside it, so those meshes must
  // keep their place there.
  await kit.batch((mesh) => isIn(mesh, ceiling) || isIn(mesh, fixtures) || inDecor(mesh), 'Game Room');

  // Comes after all the building, when the meshes and the lamp list are complete. The pictures are
  // passed as a function, so loading starts when lightRoom calls it. The half sizes must match the
  // shell: 24, 5.5 and 20 halved give 12, 2.75 and 10.
  const light = lightRoom(
    kit,
    'GameRoom',
    () => [
      kit.loadFloor(floor.material, 'boards', [6, 5], '#e2d0c2'),
      kit.loadFloor(walls, 'plaster', [7, 1.7]),
    ],
    { floor, half: [12, 2.75, 10] },
  );
  return {
    ready: light.ready,
    // Clears the view from above by hiding ceiling, fixtures and glow. The point lights hang on
    // the root instead, so the room stays lit.
    setOverview(on) {
      ceiling.visible = fixtures.visible = glow.visible = !on;
    },
    setGameActivities: wall.setGameActivities,
    update: wall.update,
    redraw: light.redraw,
    // The wall was built with the kit, so it is released before the kit goes.
    dispose() {
      wall.dispose();
      kit.dispose();
    },
  };
}

/**
 * Climbs from a mesh through its parents until a name matches, because the group carries the name
 * and not the meshes in it. Reaching the top without a match gives false.
 */
const inDecor = (mesh: Object3D): boolean =>
  mesh.name.startsWith('table-decor-') || (mesh.parent ? inDecor(mesh.parent) : false);

/**
 * Builds base, floor, walls, ceiling and rugs. Of the three results, walls is the material shared
 * by all four sides, not a mesh, so one plaster picture loaded into it covers them all.
 */
function buildShell(kit: RoomKit) {
  const { box, root } = kit;
  // The top of this slab lies at -0.16 + 0.12 = -0.04, just under the floor plane, so the two
  // surfaces do not flicker through each other.
  box([24.4, 0.24, 20.4], [0, -0.16, 0], '#4a2a1a').userData.lightStep = 9;
  const floor = kit.mesh(
    new PlaneGeometry(24, 20),
    kit.track(new MeshStandardMaterial({ color: '#ffa86f', roughness: 0.72 })),
    [0, 0, 0],
  );
  // A plane faces +z when made; this quarter turn makes it face up.
  floor.rotation.x = -QUARTER;
  floor.castShadow = false;
  floor.userData.polished = true;
  const walls = kit.track(new MeshStandardMaterial({ color: '#dcc3a6', roughness: 0.95 }));
  // Each side is built as if it were the far wall at z = -far, facing the room, and its group is
  // then turned about the centre. With far 12 and a quarter turn it ends up at x = -12.
  for (const [width, far, turn] of [
    [24, 10, 0],
    [24, 10, Math.PI],
    [20, 12, QUARTER],
    [20, 12, -QUARTER],
  ] as const) {
    const side = kit.group(0, 0, turn);
    kit.mesh(new PlaneGeometry(width, 5.5), walls, [0, 2.75, -far], side).castShadow = false;
    // Strips for the side being built, in its local coordinates. The step defaults to 2.4, and the
    // panels and upright boards ask for a finer one.
    const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
      Object.assign(box(size, at, colour, 0, side).userData, { noShade: true, lightStep: step });
    trim([width, 1.25, 0.06], [0, 0.625, -far + 0.03], PANEL, 0.9);
    // Upright boards: one long panel would read as cardboard.
    for (let x = -width / 2 + 0.4; x < width / 2; x += 0.8)
      trim([0.035, 1.16, 0.02], [x, 0.66, -far + 0.065], '#86604a', 1.3);
    // The rail reaches from 1.23 to 1.31 and so hides the upper edge of the panel at 1.25.
    trim([width, 0.08, 0.13], [0, 1.27, -far + 0.065], '#86604a');
    trim([width, 0.13, 0.11], [0, 0.065, -far + 0.06], '#7a4a30');
    // Colliders take room coordinates and not those of the side group, so the wall's centre is
    // turned by hand here. It has to agree with the group's turn, or the barrier and the visible
    // wall part ways.
    kit.collider([width, 5.5, 0.2], [-far * Math.sin(turn), 2.75, -far * Math.cos(turn)], turn);
  }
  const ceiling = new Group();
  root.add(ceiling);
  const panel = kit.mesh(new PlaneGeometry(24, 20), kit.material('#d6bfa4'), [0, 5.5, 0], ceiling);
  panel.rotation.x = QUARTER;
  panel.castShadow = false;
  // Centre x and z, then the half widths a along x and b along z, then the colours. A disc of
  // radius 1 is stretched by a and b, so the fourth rug is 7.6 wide and 12.8 long. Equal half
  // widths also select the board game picture, so a second round rug would get it too.
  for (const [x, z, a, b, field, edge, accent] of [
    [0, -5, 3.4, 2.4, '#b8705a', '#98574a', '#ecd0a4'],
    [-8, 6.4, 3, 2.1, '#5f968c', '#47786f', '#ecdcba'],
    [-9.2, -6.9, 2.2, 1.6, '#70609c', '#56487c', '#dcb4cc'],
    [5.2, 1.6, 3.8, 6.4, '#66788a', '#4e6072', '#e2cfae'],
    [-4.3, 1.3, 2.9, 2.9, '#e6d6ba', '#4e5c78', '#c9825c'],
  ] as const) {
    // The round one in the middle is a board to walk on; the others only lie under furniture.
    const map = kit.srgbTexture(1024, 1024, (context) =>
      a === b
        ? paintBoardGame(context, field, edge)
        : paintRug(context, field, edge, accent, b > a ? 36 : 20),
    );
    const rug = kit.mesh(
      new CircleGeometry(1, 72),
      kit.track(new MeshStandardMaterial({ map, roughness: 1 })),
      [x, 0.018, z],
    );
    rug.rotation.x = -QUARTER;
    rug.scale.set(a, b, 1);
    rug.castShadow = false;
    // The pile repeats with the width of the rug: 3.4 gives 10.2, rounded to 10.
    rug.userData.detail = { grain: 'pile', repeat: Math.round(a * 3) };
  }
  return { floor, walls, ceiling };
}

/**
 * Returns a function that sets one stool at x and z. The turn is taken from x, so stools at
 * different x stand at different angles without any random numbers.
 */
function stools(kit: RoomKit) {
  return (x: number, z: number) => {
    const group = kit.group(x, z, x * 3);
    kit.cylinder(0.25, 0.23, 0.06, [0, 0.5, 0], OAK, group);
    kit.cylinder(0.235, 0.25, 0.035, [0, 0.535, 0], '#d8a878', group);
    for (const a of [-0.13, 0.13])
      for (const b of [-0.13, 0.13]) leg(kit, group, a, b, 0.49, '#a06a40', 0.12, 0.026);
    // The rungs along x sit at 0.2 and those along z at 0.24, so they pass each other at the
    // corners instead of meeting.
    for (const [size, at] of [
      [
        [0.3, 0.02, 0.02],
        [0, 0.2, 0.17],
      ],
      [
        [0.3, 0.02, 0.02],
        [0, 0.2, -0.17],
      ],
      [
        [0.02, 0.02, 0.3],
        [0.17, 0.24, 0],
      ],
      [
        [0.02, 0.02, 0.3],
        [-0.17, 0.24, 0],
      ],
    ] as [Vec3, Vec3][])
      kit.box(size, at, '#a06a40', 0, group);
    kit.contactShadow(x, z, 0.75, 0.75);
  };
}

const throwPillow = (kit: RoomKit, x: number, y: number, z: number, colour: string, turn: number) => {
  const pillow = kit.box([0.42, 0.4, 0.15], [x, y, z], colour, 0.07, kit.root, true);
  pillow.rotation.set(0.28, turn, 0.1);
};

/**
 * Two rows of sofas, the rear one raised on the riser. The riser comes from constants, but the
 * sofas and pillows have fixed positions, so moving it means moving them as well.
 */
function tvCorner(kit: RoomKit) {
  const { box } = kit;
  const sofa = blockSofas(kit);
  sofa(0, -5.4, Math.PI, '#6f8db6', 3);
  const { x, z, width, depth, height } = GAME_ROOM_RISER;
  box([width, height, depth], [x, height / 2, z], OAK, 0.03);
  box([width + 0.04, 0.04, depth + 0.04], [x, height - 0.01, z], '#d8a878', 0.012);
  // The strip sits just under the lip of the top board and slightly in front of it, on the side
  // towards the TV.
  box(
    [width - 0.1, 0.014, 0.014],
    [x, height - 0.05, z - depth / 2 - 0.026],
    '#ffcf9a',
    0,
    kit.root,
    false,
    true,
  );
  kit.collider([width, height, depth], [x, height / 2, z]);
  kit.contactShadow(x, z, 4.2, 2.3);
  sofa(0, -2.85, Math.PI, '#d8c38c', 3, height);
  // The third pillow lies 0.3 higher than the others because its sofa stands on the riser. This
  // height is written out and does not follow the riser's constant.
  for (const [px, py, pz, colour] of [
    [-1.1, 0.82, -5.32, '#e0b070'],
    [1.12, 0.82, -5.32, '#c4694a'],
    [1.1, 1.12, -2.78, '#4f9c90'],
  ] as const)
    throwPillow(kit, px, py, pz, colour, Math.PI);

  box([5.2, 0.46, 0.55], [0, 0.29, -9.6], '#8f5a3a', 0.02);
  box([5.26, 0.035, 0.6], [0, 0.535, -9.6], OAK, 0.008);
  // Four fronts 1.24 wide at a spacing of 1.3 leave gaps of 0.06 between them.
  for (const k of [-1.95, -0.65, 0.65, 1.95]) {
    box([1.24, 0.36, 0.02], [k, 0.29, -9.315], '#a46c46');
    box([0.26, 0.02, 0.02], [k, 0.41, -9.3], BRASS);
  }
  kit.collider([5.2, 0.55, 0.6], [0, 0.28, -9.6]);
  box([0.12, 0.36, 0.26], [-1.7, 0.735, -9.6], '#f2ece0', 0.025);
  box([0.02, 0.3, 0.27], [-1.7, 0.735, -9.6], '#4a4a58');
  box([0.15, 0.04, 0.09], [-1.3, 0.575, -9.5], '#f2ece0', 0.018);
  // These two are entries in the list only; no PointLight is made for them.
  kit.root.userData.bakedLamps.push(
    { at: [0, 0.9, -9.35], colour: '#ffc48e', intensity: 2, range: 4, size: [2.6, 0.02, 0.05] },
    { at: [0, 3.1, -9.2], colour: '#8fb4ff', intensity: 5, range: 7, size: [3.4, 1.8, 0.05] },
  );
}

/**
 * Builds table i with its cards, chips and seats. The order of GAME_ROOM_SEATS matters: table 0
 * takes seats 6 to 9 for sofas and 10 and 11 for stools, table 1 takes 12 to 15 and 16 and 17.
 */
function cardTable(kit: RoomKit, i: number, stool: (x: number, z: number) => void) {
  const { box, cylinder, root } = kit;
  const [cx, cz] = GAME_ROOM_TABLES[i] as Spot;
  const size = GAME_ROOM_TABLE_SIZE;
  box([size, 0.08, size], [cx, 0.8, cz], OAK, 0.03);
  box([1.48, 0.02, 1.48], [cx, 0.845, cz], '#4c7562', 0, root, true);
  box([1.5, 0.12, 1.5], [cx, 0.7, cz], '#9c6840');
  for (const a of [-0.68, 0.68])
    for (const b of [-0.68, 0.68]) cylinder(0.06, 0.035, 0.76, [cx + a, 0.38, cz + b], '#9c6840');
  // The name is what inDecor looks for when the room is batched. The group stays at the origin, so
  // its contents use room coordinates.
  const decor = new Group();
  decor.name = `table-decor-${i}`;
  root.add(decor);
  for (let k = 0; k < 4; k++)
    box(
      [0.16, 0.012, 0.23],
      [cx - 0.3 + 0.2 * k, 0.872, cz + (k % 2 ? 0.15 : -0.1)],
      k % 2 ? '#f4efe6' : '#d8574e',
      0,
      decor,
    ).rotation.y = (kit.random() - 0.5) * 0.8;
  // Chips 0.02 thick are stacked 0.022 apart, which keeps their faces from coinciding.
  for (const [k, colour] of ['#d8574e', '#4f7fd0', '#e6c25a'].entries())
    cylinder(0.05, 0.05, 0.02, [cx + 0.45, 0.875 + 0.022 * k, cz - 0.4], colour, decor);
  kit.collider([size, 0.9, size], [cx, 0.45, cz]);
  kit.contactShadow(cx, cz, 2.4, 2.4);
  const sofa = blockSofas(kit);
  for (let seat = 6 + 6 * i; seat < 10 + 6 * i; seat++) {
    const [x, z] = GAME_ROOM_SEATS[seat] as Spot;
    sofa(x, z, gameRoomSeatHeading(seat), i ? '#cf8f8a' : '#8aa384', 1);
  }
  for (const seat of [10 + 6 * i, 11 + 6 * i]) stool(...(GAME_ROOM_SEATS[seat] as Spot));
}

function loungeCorner(kit: RoomKit) {
  const { cylinder } = kit;
  const sofa = blockSofas(kit);
  cylinder(0.6, 0.58, 0.05, [-8, 0.5, 6.4], '#d8c4a8');
  cylinder(0.5, 0.5, 0.03, [-8, 0.46, 6.4], '#a4744c');
  // Three legs, 120 degrees apart, on a circle of radius 0.4 around the middle of the table.
  for (let k = 0; k < 3; k++) {
    const a = (k * 2 * Math.PI) / 3;
    cylinder(0.035, 0.025, 0.46, [-8 + 0.4 * Math.sin(a), 0.23, 6.4 + 0.4 * Math.cos(a)], '#a4744c');
  }
  cylinder(0.16, 0.08, 0.08, [-7.85, 0.565, 6.3], '#f2ece0');
  books(kit, -8.25, 0.525, 6.55, 0.5, 0.32, ['#4f7fd0', '#e0b070']);
  kit.collider([1.2, 0.55, 1.2], [-8, 0.27, 6.4]);
  kit.contactShadow(-8, 6.4, 1.6, 1.6);
  sofa(-8, 8.3, Math.PI, '#c98078', 2);
  const [x, z] = GAME_ROOM_SEATS[23] as Spot;
  sofa(x, z, gameRoomSeatHeading(23), '#5a9c88', 1);
  throwPillow(kit, -8.72, 0.82, 8.36, '#e6cd8c', Math.PI + 0.2);
}

/**
 * The desk group is turned by half a circle with its back to the wall, so local +z points into the
 * room and local x runs backwards: the drawers at 0.48 stand at x = -1.98. The collider and the
 * lamp are given in room coordinates.
 */
function deskCorner(kit: RoomKit) {
  const { box, cylinder } = kit;
  const desk = kit.group(-1.5, 9.5, Math.PI);
  box([1.6, 0.05, 0.7], [0, 0.76, 0], '#d8a878', 0.015, desk);
  for (const s of [-0.74, 0.74]) box([0.05, 0.73, 0.6], [s, 0.37, 0], '#b0a496', 0.01, desk);
  box([0.42, 0.5, 0.5], [0.48, 0.46, -0.02], '#e6d4bc', 0.01, desk);
  for (const y of [0.58, 0.36]) box([0.12, 0.018, 0.02], [0.48, y, 0.24], BRASS, 0, desk);
  box([0.68, 0.42, 0.035], [0, 1.13, -0.18], '#4a4a58', 0.012, desk);
  box([0.62, 0.36, 0.006], [0, 1.13, -0.159], '#8fd0ff', 0, desk, false, true);
  box([0.06, 0.16, 0.04], [0, 0.86, -0.2], '#4a4a58', 0, desk);
  box([0.24, 0.015, 0.16], [0, 0.79, -0.2], '#4a4a58', 0.005, desk);
  box([0.46, 0.025, 0.16], [-0.02, 0.798, 0.12], '#9c8fd6', 0.008, desk);
  box([0.065, 0.03, 0.1], [0.34, 0.8, 0.12], '#9c8fd6', 0.014, desk);
  cylinder(0.04, 0.035, 0.1, [-0.6, 0.835, 0.05], '#d8574e', desk);
  kit.collider([1.6, 0.8, 0.7], [-1.5, 0.4, 9.5]);
  const [x, z] = GAME_ROOM_SEATS[24] as Spot;
  const chair = kit.group(x, z, gameRoomSeatHeading(24));
  box([0.55, 0.12, 0.55], [0, 0.5, 0], '#6f8db6', 0.055, chair, true);
  box([0.5, 0.62, 0.1], [0, 0.9, -0.26], '#6f8db6', 0.045, chair, true).rotation.x = -0.1;
  cylinder(0.03, 0.03, 0.34, [0, 0.28, 0], '#6a6a78', chair);
  // Five feet, 72 degrees apart. Each is 0.3 long and centred 0.15 out, so turning it by its own
  // angle makes it run from the column to the castor at 0.29.
  for (let k = 0; k < 5; k++) {
    const a = (k * 2 * Math.PI) / 5;
    box([0.045, 0.035, 0.3], [0.15 * Math.sin(a), 0.09, 0.15 * Math.cos(a)], '#6a6a78', 0, chair).rotation.y =
      a;
    kit.ellipsoid(
      [0.29 * Math.sin(a), 0.035, 0.29 * Math.cos(a)],
      [0.035, 0.035, 0.035],
      '#4a4a58',
      chair,
    ).userData.lightStep = 1;
  }
  kit.contactShadow(x, 8.5, 0.9, 0.9);
  kit.root.userData.bakedLamps.push({
    at: [-1.5, 1.2, 9.2],
    colour: '#9ad4ff',
    intensity: 0.9,
    range: 2.4,
    size: [0.25, 0.15, 0.02],
  });
}

function bookcase(kit: RoomKit) {
  const { box } = kit;
  const unit = kit.group(7.6, 9.6, Math.PI);
  for (const s of [-0.57, 0.57]) box([0.05, 1.9, 0.36], [s, 0.95, 0], '#d09a6c', 0, unit);
  box([1.14, 1.86, 0.03], [0, 0.95, -0.17], '#b88258', 0, unit);
  for (const y of [0.05, 0.5, 0.95, 1.4, 1.88]) box([1.14, 0.04, 0.36], [0, y, 0], '#d09a6c', 0, unit);
  const colours = ['#d8574e', '#4f7fd0', '#e6c25a', '#7fae6a', '#b79ad6'];
  // Books stand on the shelves at 0.5, 0.95 and 1.4, whose upper faces lie 0.02 higher. The
  // tallest book is under 0.36 and the gap is 0.41; the thickest is under 0.075 in a slot of 0.08,
  // so books never overlap. About a fifth of the slots stay empty. Steps of 3 through five colours
  // keep neighbours different.
  for (let row = 0; row < 3; row++)
    for (let slot = 0; slot < 12; slot++) {
      const thick = 0.045 + 0.03 * kit.random();
      const high = 0.24 + 0.12 * kit.random();
      if (kit.random() < 0.78)
        box(
          [thick, high, 0.24],
          [-0.49 + 0.08 * slot, 0.52 + 0.45 * row + high / 2, 0],
          colours[(row * 2 + slot * 3) % 5] as string,
          0,
          unit,
        );
    }
  for (const s of [-0.3, 0.25])
    box([0.42, 0.26, 0.28], [s, 0.21, 0.01], s < 0 ? '#c4a27c' : '#8fa88c', 0.02, unit, true);
  kit.collider([1.2, 1.9, 0.45], [7.6, 0.95, 9.6]);
  plants(kit)(7.5, 1.9, 9.62, 5, '#c08a68', 0.5);
}

/**
 * Makes the point lights, the visible lamps and the glow points. The number lists hold flat runs
 * of x, y and z for sparkle, so three values must be pushed for each point.
 */
function lamps(kit: RoomKit, ceiling: Group) {
  const { cylinder, root } = kit;
  const lamp = (at: Vec3, colour: string, intensity: number, range: number) => {
    const light = new PointLight(colour, intensity, range, 2);
    light.position.set(...at);
    root.add(light);
    return light;
  };
  const places: number[] = [];
  for (const [x, z] of FLOOR_LAMPS) {
    const group = kit.group(x, z, x);
    for (let k = 0; k < 3; k++) {
      const a = (k * 2 * Math.PI) / 3;
      const pole = cylinder(
        0.018,
        0.024,
        1.72,
        [0.15 * Math.sin(a), 0.85, 0.15 * Math.cos(a)],
        '#7a4a30',
        group,
      );
      // Tilts each pole inwards as it rises. Over half its length the top moves in by about 0.13,
      // so the poles nearly meet under the shade while the feet spread to about 0.28.
      pole.rotation.set(-0.15 * Math.cos(a), 0, 0.15 * Math.sin(a));
      pole.userData.lightStep = 2;
    }
    cylinder(0.25, 0.34, 0.32, [0, 1.85, 0], '#ffb070', group, true);
    cylinder(0.26, 0.26, 0.012, [0, 2.015, 0], BRASS, group);
    kit.collider([0.6, 1.8, 0.6], [x, 0.9, z]);
    // The light hangs below the lower rim of the shade at 1.69, while the glow point sits in the
    // middle of the shade.
    lamp([x, 1.6, z], '#ffcf9a', 7, 8);
    places.push(x, 1.85, z);
  }
  lamp([-10, 2.9, -8.2], '#d9b8ff', 5, 6);
  const fixtures = new Group();
  root.add(fixtures);
  const overhead: number[] = [];
  for (const [x, z] of CEILING_LAMPS) {
    cylinder(0.55, 0.5, 0.06, [x, 5.47, z], '#d8cbb9', fixtures);
    // The disc lies 0.01 under the plate's lower face at 5.44, so it shows from below.
    const disc = kit.mesh(
      new CircleGeometry(0.46, 40).rotateX(QUARTER),
      kit.material('#ffe6c0', false, true),
      [x, 5.43, z],
      fixtures,
    );
    disc.castShadow = false;
    lamp([x, 5, z], '#ffe2c0', 14, 15).userData.size = [0.45, 0.02, 0.45];
    overhead.push(x, 5.35, z);
  }
  for (const z of [-9.92, 9.92])
    kit.box([23.7, 0.035, 0.035], [0, 5.38, z], '#ffd9a8', 0, fixtures, false, true);
  for (const x of [-11.92, 11.92])
    kit.box([0.035, 0.035, 19.7], [x, 5.38, 0], '#ffd9a8', 0, fixtures, false, true);
  // Seven beams, from -9.6 to 9.6. They belong to the ceiling group and vanish with it in the
  // overview.
  for (let x = -9.6; x < 12; x += 3.2)
    kit.box([0.16, 0.14, 19.8], [x, 5.43, 0], '#b0805a', 0, ceiling).userData.lightStep = 1.6;
  for (const s of [-1, 1])
    root.userData.bakedLamps.push(
      { at: [0, 5.2, s * 9.5], colour: '#ffc48c', intensity: 4, range: 6, size: [11.5, 0.02, 0.02] },
      { at: [s * 11.5, 5.2, 0], colour: '#ffc48c', intensity: 4, range: 6, size: [0.02, 0.02, 9.5] },
    );
  const glow = new Group();
  root.add(glow);
  // Bulbs on a slack wire along the south and east walls.
  const bulbs: number[] = [];
  // Every ten steps make one sag. At k = 0 the wire is at 4.75, at k = 5 it hangs lowest at 4.33,
  // and at k = 10 it is back up. Steps up to 60 make six sags along one wall, the other 50 make
  // five along the next, each about 3.7 long.
  for (let k = 0; k <= 110; k++) {
    const y = 4.75 - 0.42 * (1 - (2 * ((k / 10) % 1) - 1) ** 2);
    bulbs.push(...(k <= 60 ? [-11 + (22 * k) / 60, y, 9.85] : [11.85, y, 9.2 - (18.4 * (k - 60)) / 50]));
  }
  // Specks spread at random inside the walls, between 0.6 and 5.1 above the floor.
  const dust: number[] = [];
  for (let k = 0; k < 220; k++)
    dust.push((kit.random() - 0.5) * 23, 0.6 + 4.5 * kit.random(), (kit.random() - 0.5) * 19);
  glow.add(
    sparkle(places, 2.4, '#ffa866', 0.5),
    sparkle(overhead, 3, '#ffd2a0', 0.25),
    sparkle(bulbs, 0.34, '#ffc27a', 0.95),
    sparkle(dust, 0.035, '#fff3dc', 0.5),
  );
  return { fixtures, glow };
}
