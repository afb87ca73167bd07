/*
 * Furnishes a whole games lounge under one root group and returns the handle through which the
 * caller lights, updates and disposes of it. One kit is passed from builder to builder: the shell
 * comes first, then the furniture, then the lamps and the game wall, and after that the meshes are
 * batched and the light is started. Builders also share a list of lamps on the root's userData,
 * which has to exist before they run. Positions are in world units with the floor at y 0 and the
 * room's middle at the origin.
 */
import { CircleGeometry, Group, MeshStandardMaterial, type Object3D, PlaneGeometry, type Scene } from 'three';
import { GAME_ROOM_SEATS, GAME_ROOM_TABLES, gameRoomSeatHeading } from '@/core/rooms/gameRoomPlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomObject } from '@/rooms/scene/roomObject';
import { BRASS } from '@/rooms/three/metals';
import { plants } from '../furniture/furniture';
import { createBakedRoomKit, isIn, isTableDecor, type RoomKit } from '../kit/bakedRoomKit';
import { polish } from '../kit/finish';
import type { BakedLamp } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { arcade } from './arcade';
import { buildCardCorner } from './cardCorner';
import { lamps } from './gameRoomLamps';
import { buildGameZoneWall } from './gameZoneWall';
import { prints } from './prints';
import { paintBoardGame, paintRug } from './rugs';
import { cardTable, sofaCorner, stools, tvCorner } from './seating';
import { snackBar } from './snackBar';

const QUARTER = Math.PI / 2;
/**
 * Shared by the wall panels and the list of plain finishes below, so both follow a change of
 * colour.
 */
const PANEL = '#a08070';

/** A warm games lounge: sofas before the TV, card tables, a snack bar, arcade machines and a wall of posters. */
export async function buildGameRoom(scene: Scene, colliders: Object3D): Promise<RoomObject> {
  const root = new Group();
  root.name = 'game-room';
  scene.add(root);
  const baked: BakedLamp[] = [];
  // deskCorner and buildCardCorner push onto this list without checking for it, so it must be set
  // before they are called.
  root.userData.bakedLamps = baked;
  const kit = createBakedRoomKit(root, colliders, 7331);
  // Finishes are set on the material, not on a mesh. This relies on kit.material giving the
  // builders the same material again for the same colour.
  polish(kit.material(BRASS));
  // Painted boards: grain on panels this large would be all that one sees.
  for (const colour of [PANEL, '#d88450', '#b0a496']) kit.material(colour).userData.finish = 'plain';
  const { floor, walls, ceiling } = buildShell(kit);
  // From the first await on, the caller runs again while the room is still half built. The handle
  // arrives when the last step is done, so nothing should count on the furniture before then.
  await kit.rest();
  const stool = stools(kit);
  tvCorner(kit);
  for (const i of GAME_ROOM_TABLES.keys()) {
    cardTable(kit, i, stool);
    await kit.rest();
  }
  snackBar(kit, stool);
  await kit.rest();
  arcade(kit);
  sofaCorner(kit);
  deskCorner(kit);
  bookcase(kit);
  await kit.rest();
  const plant = plants(kit);
  // The scale also decides the height: the plant of 0.6 stands on something at y 0.53, the larger
  // ones just above the floor at 0.02.
  for (const [i, [x, z, scale]] of (
    [
      [-4.3, -9.35, 1.3],
      [9.1, 9.35, 1.3],
      [-11.15, 2.6, 1.4],
      [2.2, -9.6, 0.6],
    ] as const
  ).entries())
    plant(x, scale < 1 ? 0.53 : 0.02, z, i + 2, i % 2 ? '#c08a68' : '#8a5644', scale);
  prints(kit);
  await kit.rest();
  buildCardCorner(kit, stool);
  await kit.rest();
  const { fixtures, glow } = lamps(kit, ceiling);
  const wall = buildGameZoneWall(kit);
  await kit.rest();
  // Runs after the last builder, so that all furniture is there to be considered. The test picks
  // out table decor and whatever hangs in the ceiling or fixtures groups, which setOverview must
  // still be able to switch as groups.
  await kit.batch((mesh) => isIn(mesh, ceiling) || isIn(mesh, fixtures) || isTableDecor(mesh), 'Game Room');

  // The half sizes repeat the shell built below: 24 wide, 5.5 high and 20 deep give 12, 2.75 and
  // 10. Change them together.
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
    rehearsal: light.rehearsal,
    // Hides what would block a view from above, and brings it back when `on` is false.
    setOverview(on) {
      ceiling.visible = fixtures.visible = glow.visible = !on;
    },
    setGameActivities: wall.setGameActivities,
    update: wall.update,
    redraw: light.redraw,
    // The wall goes first, because it was built with the kit.
    dispose() {
      wall.dispose();
      kit.dispose();
    },
  };
}

/**
 * Returns the floor as a mesh, the walls as their one shared material and the ceiling as a group.
 * The caller needs them in these forms to load surfaces and to hide the ceiling.
 */
function buildShell(kit: RoomKit) {
  const { box, root } = kit;
  // Its top lies at -0.16 + 0.12 = -0.04, just under the floor plane, so the two faces do not
  // fight for the same depth.
  box([24.4, 0.24, 20.4], [0, -0.16, 0], '#4a2a1a').userData.lightStep = 9;
  const floor = kit.mesh(
    new PlaneGeometry(24, 20),
    kit.track(new MeshStandardMaterial({ color: '#ffa86f', roughness: 0.72 })),
    [0, 0, 0],
  );
  // A plane faces +z when made; this quarter turn makes it face up. The ceiling takes the opposite
  // turn to face down.
  floor.rotation.x = -QUARTER;
  floor.castShadow = false;
  floor.userData.polished = true;
  const walls = kit.track(new MeshStandardMaterial({ color: '#dcc3a6', roughness: 0.95 }));
  // Width, distance from the middle and turn of a wall. The wall is built at -far in a group that
  // turns about the room's middle, so one set of local positions serves all four sides.
  for (const [width, far, turn] of [
    [24, 10, 0],
    [24, 10, Math.PI],
    [20, 12, QUARTER],
    [20, 12, -QUARTER],
  ] as const) {
    const side = kit.group(0, 0, turn);
    kit.mesh(new PlaneGeometry(width, 5.5), walls, [0, 2.75, -far], side).castShadow = false;
    const trim = (size: Vec3, at: Vec3, colour: string, step = 2.4) =>
      Object.assign(box(size, at, colour, 0, side).userData, { noShade: true, lightStep: step });
    // The panel reaches 0.06 out from the wall. The upright boards span 0.055 to 0.075, so they
    // sink slightly into it and leave no gap.
    trim([width, 1.25, 0.06], [0, 0.625, -far + 0.03], PANEL, 0.9);
    // Upright boards: one long panel would read as cardboard.
    for (let x = -width / 2 + 0.4; x < width / 2; x += 0.8)
      trim([0.035, 1.16, 0.02], [x, 0.66, -far + 0.065], '#86604a', 1.3);
    trim([width, 0.08, 0.13], [0, 1.27, -far + 0.065], '#86604a');
    trim([width, 0.13, 0.11], [0, 0.065, -far + 0.06], '#7a4a30');
    // Colliders take world positions, so the group's turn is worked out by hand: a quarter turn
    // with far = 12 puts the wall at x = -12, z = 0.
    kit.collider([width, 5.5, 0.2], [-far * Math.sin(turn), 2.75, -far * Math.cos(turn)], turn);
  }
  const ceiling = new Group();
  root.add(ceiling);
  const panel = kit.mesh(new PlaneGeometry(24, 20), kit.material('#d6bfa4'), [0, 5.5, 0], ceiling);
  panel.rotation.x = QUARTER;
  panel.castShadow = false;
  // Middle, half width along x, half depth along z, then colours. Equal halves select the board
  // game painting.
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
    // Scaling acts before the turn, so b stretches the circle's own y, which ends up along the
    // room's z.
    rug.scale.set(a, b, 1);
    rug.castShadow = false;
    rug.userData.detail = { grain: 'pile', repeat: Math.round(a * 3) };
  }
  return { floor, walls, ceiling };
}

/**
 * The desk is turned by half a circle, so its local -z points to the wall at z = 10, and the
 * monitor stands on that side.
 */
function deskCorner(kit: RoomKit) {
  const { box, cylinder } = kit;
  const desk = kit.group(-1.5, 9.5, Math.PI);
  box([1.6, 0.05, 0.7], [0, 0.76, 0], '#d8a878', 0.015, desk);
  for (const s of [-0.74, 0.74]) box([0.05, 0.73, 0.6], [s, 0.37, 0], '#b0a496', 0.01, desk);
  box([0.42, 0.5, 0.5], [0.48, 0.46, -0.02], '#e6d4bc', 0.01, desk);
  for (const y of [0.58, 0.36]) box([0.12, 0.018, 0.02], [0.48, y, 0.24], BRASS, 0, desk);
  box([0.68, 0.42, 0.035], [0, 1.13, -0.18], '#4a4a58', 0.012, desk);
  // The monitor's front is at -0.18 + 0.0175 = -0.1625; the lit screen reaches to -0.156 and so
  // shows in front of it.
  box([0.62, 0.36, 0.006], [0, 1.13, -0.159], '#8fd0ff', 0, desk, false, true);
  box([0.06, 0.16, 0.04], [0, 0.86, -0.2], '#4a4a58', 0, desk);
  box([0.24, 0.015, 0.16], [0, 0.79, -0.2], '#4a4a58', 0.005, desk);
  box([0.46, 0.025, 0.16], [-0.02, 0.798, 0.12], '#9c8fd6', 0.008, desk);
  box([0.065, 0.03, 0.1], [0.34, 0.8, 0.12], '#9c8fd6', 0.014, desk);
  cylinder(0.04, 0.035, 0.1, [-0.6, 0.835, 0.05], '#d8574e', desk);
  // No heading is needed: a box turned by half a circle covers the same ground.
  kit.collider([1.6, 0.8, 0.7], [-1.5, 0.4, 9.5]);
  // The chair follows the shared seat list while the desk has fixed numbers, so moving seat 24
  // parts the two.
  const [x, z] = GAME_ROOM_SEATS[24] as Spot;
  const chair = kit.group(x, z, gameRoomSeatHeading(24));
  box([0.55, 0.12, 0.55], [0, 0.5, 0], '#6f8db6', 0.055, chair, true);
  box([0.5, 0.62, 0.1], [0, 0.9, -0.26], '#6f8db6', 0.045, chair, true).rotation.x = -0.1;
  cylinder(0.03, 0.03, 0.34, [0, 0.28, 0], '#6a6a78', chair);
  // Five feet, 72 degrees apart. A bar of 0.3 centred at radius 0.15 runs from the stem to 0.3,
  // with its castor at 0.29.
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
  // Given in world space, about 0.46 in front of the screen, on the sitter's side.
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
  for (let row = 0; row < 3; row++)
    for (let slot = 0; slot < 12; slot++) {
      // Books are 0.045 to 0.075 thick, less than the 0.08 between slots, so neighbours cannot
      // touch. All three random draws happen even when the slot stays empty.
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
