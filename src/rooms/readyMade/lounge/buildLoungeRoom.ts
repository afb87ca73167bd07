/*
 * Builds the lounge, 22 m wide, 26 m long and 5 m high around the origin, and returns the handles
 * its owner needs. The parts are built one after another with pauses between them, then still
 * pieces are merged, and only then does `lightRoom` start loading surfaces and light. Floor,
 * walls, ceiling and rug are passed back by their builders because pictures or visibility change
 * later. Several positions are repeated across functions: lamps, pictures and shelves have to
 * agree with their haloes, baked lamps and books.
 */
import {
  BoxGeometry,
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
  SphereGeometry,
} from 'three';
import { DEFAULT_LOUNGE_SEATS, loungeSeatHeading } from '@/core/rooms/loungePlaces';
import type { Vec3 } from '@/core/three/vec3';
import type { RoomObject, RoomServer } from '@/rooms/scene/roomObject';
import { loadPicture, plainPicture } from '@/rooms/three/pictures';
import { books, cushions, leg, plants } from '../furniture/furniture';
import { createBakedRoomKit, isIn, type RoomKit } from '../kit/bakedRoomKit';
import { haloes } from '../light/glow';
import { lightRoom } from '../light/lightRoom';
import { buildPark } from './park';
import { hangServerFrames } from './serverFrames';

const HALF_TURN = Math.PI;
const QUARTER = Math.PI / 2;
/** A bright living room with a wall of windows onto a park. */
export async function buildLoungeRoom(
  scene: Scene,
  colliders: Object3D,
  server: RoomServer,
): Promise<RoomObject> {
  const root = new Group();
  root.name = 'modern-lounge';
  scene.add(root);
  // The fixed seed makes `kit.random` give the same row of numbers on each build, so the shelves
  // look alike for everybody.
  const kit = createBakedRoomKit(root, colliders, 5);
  const { floor, walls, ceiling } = buildShell(kit);
  await kit.rest();
  // What comes back is a function; it is called further down, together with the other surfaces
  // that have to load.
  const parkReady = buildPark(kit);
  await kit.rest();
  const rug = buildSeating(kit);
  await kit.rest();
  buildMediaWall(kit);
  buildFittings(kit);
  hangServerFrames(kit, server);
  addColliders(kit);
  // Has to follow the last builder, or later pieces would stay unmerged. Floor, walls and rug are
  // wide enough for `isBroad` and remain separate meshes, whose materials receive their pictures
  // afterwards.
  await kit.batch((mesh) => isIn(mesh, ceiling), 'Lounge');

  const glow = haloes([
    { at: [-2.1, 3.8, -0.4], size: 3, colour: '#ffd6a0', strength: 0.2 },
    { at: [2.1, 3.8, -0.4], size: 3, colour: '#ffd6a0', strength: 0.2 },
    { at: [7.9, 1.66, 3.6], size: 1.7, colour: '#ffcf94', strength: 0.32 },
    { at: [-8, 1.66, 8.2], size: 1.7, colour: '#ffcf94', strength: 0.32 },
  ]);
  root.add(glow);

  // The repeats follow from the sizes: 22 / 5.5 and 26 / 6.5 give floor tiles of 4 m, while 22 /
  // 7.3 and 5 / 1.67 give about 3 m on the end walls. If a picture fails to load, `ready` rejects
  // even though the room may already be lit.
  const light = lightRoom(
    kit,
    'Lounge',
    () => [
      kit.loadFloor(floor.material, 'boards', [5.5, 6.5], '#ffffff'),
      kit.loadFloor(walls, 'plaster', [7.3, 1.67]),
      loadPicture('detail/rug.webp').then((map) => {
        rug.map = kit.track(map);
      }),
      parkReady(),
    ],
    { floor, half: [11, 2.5, 13] },
  );
  return {
    ready: light.ready,
    rehearsal: light.rehearsal,
    // Seen from above, the ceiling would cover the room, and haloes would hang in the air without
    // their shades.
    setOverview(on) {
      ceiling.visible = !on;
      glow.visible = !on;
    },
    redraw: light.redraw,
    dispose: kit.dispose,
  };
}

/**
 * Planes look along +z until turned, so each one is rotated to face inwards: the wall at z = -13
 * needs no turn, its opposite a half, the floor a quarter upwards and the ceiling a quarter
 * downwards. The side at x = -11 gets no plane, as the windows are there.
 */
function buildShell(kit: RoomKit) {
  const { box, root } = kit;
  const plane = (w: number, h: number, material: MeshStandardMaterial, at: Vec3, parent: Object3D = root) =>
    kit.mesh(new PlaneGeometry(w, h), material, at, parent);
  const floor = plane(
    22,
    26,
    kit.track(new MeshStandardMaterial({ color: '#c4ae91', roughness: 0.78 })),
    [0, 0, 0],
  );
  floor.rotation.x = -QUARTER;
  floor.userData.polished = true;
  // Its top lies at -0.035, a little under the floor, so the two surfaces do not flicker. Hardly
  // any of it is seen, and the long light step keeps its corners few.
  box([22.4, 0.25, 26.4], [0, -0.16, 0], '#53483b').userData.lightStep = 9;
  const walls = kit.track(new MeshStandardMaterial({ color: '#e5dbca', roughness: 0.96 }));
  plane(22, 5, walls, [0, 2.5, -13]);
  plane(22, 5, walls, [0, 2.5, 13]).rotation.y = HALF_TURN;
  plane(26, 5, walls, [11, 2.5, 0]).rotation.y = -QUARTER;

  // Parapet, sill and header leave an opening from 0.69 to 4.545. The panes reach from 0.65 to
  // 4.55, so their edges disappear into the frame.
  box([0.22, 0.58, 26], [-11, 0.29, 0], '#e0d5c3');
  box([0.32, 0.12, 26], [-11, 0.63, 0], '#b28b60', 0.02);
  box([0.24, 0.45, 26], [-11, 4.77, 0], '#ded3c0');
  // Posts stand 4.3 m apart and are 0.1 m thick, which leaves 4.2 m for a pane. Pane centres lie
  // halfway between posts, for example at (-12.9 - 8.6) / 2 = -10.75; change these lists together.
  for (const z of [-12.9, -8.6, -4.3, 0, 4.3, 8.6, 12.9])
    box([0.16, 4.25, 0.1], [-11, 2.6, z], '#494d47').userData.lightStep = 0.8;
  // Slim bars in the panes give the big windows a scale that people know.
  for (const z of [-10.75, -6.45, -2.15, 2.15, 6.45, 10.75])
    box([0.05, 0.045, 4.2], [-11, 3.72, z], '#494d47').userData.lightStep = 1.2;
  // Glass must not write depth, or whatever is drawn after it in the park would vanish behind an
  // almost invisible pane.
  const glass = kit.track(
    new MeshBasicMaterial({
      map: plainPicture,
      color: '#a8cfce',
      opacity: 0.065,
      transparent: true,
      depthWrite: false,
    }),
  );
  for (const z of [-10.75, -6.45, -2.15, 2.15, 6.45, 10.75]) {
    const pane = kit.mesh(new PlaneGeometry(4.2, 3.9), glass, [-11, 2.6, z]);
    pane.rotation.y = QUARTER;
    // A shadow map knows no transparency, so a pane would throw the shadow of a solid board.
    pane.castShadow = false;
  }
  for (const s of [-1, 1]) {
    box([22, 0.14, 0.05], [0, 0.07, s * 12.97], '#89745b');
    box([0.05, 0.14, 26], [s * 10.97, 0.07, 0], '#89745b');
    box([0.22, 0.25, 26], [s * 10.8, 4.8, 0], '#7a624b');
    box([0.04, 0.035, 26], [s * 10.66, 4.66, 0], '#ffdb99', 0, root, false, true);
  }

  // Panel, beams and hanging shades share this group so that the overview can hide them at once.
  // The point light below is added to the root and stays on.
  const ceiling = new Group();
  root.add(ceiling);
  const panel = plane(
    26,
    26,
    kit.track(new MeshStandardMaterial({ color: '#e9dfcf', roughness: 0.96 })),
    [0, 5, 0],
    ceiling,
  );
  panel.rotation.x = QUARTER;
  // Slim oak beams: seen from standing height the ceiling fills a third of the picture and must not be empty.
  for (let z = -10.4; z < 12; z += 2.6) box([21.4, 0.13, 0.15], [0, 4.935, z], '#b9946a', 0.015, ceiling);
  // The shade is an open tube, so its inside has to be drawn too.
  const shade = kit.track(new MeshStandardMaterial({ color: '#4f5b50', side: DoubleSide, roughness: 0.7 }));
  // `kit.material` would have noted a finish; this material is made by hand and has to name its
  // own.
  shade.userData.finish = 'plain';
  for (const x of [-2.1, 2.1]) {
    kit.mesh(new CylinderGeometry(0.62, 0.88, 0.3, 48, 1, true), shade, [x, 4, -0.4], ceiling);
    kit.mesh(new CircleGeometry(0.62, 48).rotateX(-QUARTER), shade, [x, 4.15, -0.4], ceiling);
    // At this height the shade is about 0.85 in radius, so a disc of 0.79 sits inside it without
    // touching. It glows and is turned to face the floor.
    const disc = kit.mesh(
      new CircleGeometry(0.79, 48),
      kit.material('#ffe2a9', false, true),
      [x, 3.88, -0.4],
      ceiling,
    );
    disc.rotation.x = QUARTER;
    disc.castShadow = false;
    kit.cylinder(0.015, 0.015, 0.85, [x, 4.57, -0.4], '#4f5b50', ceiling);
  }
  const lamp = new PointLight('#ffd6a0', 18, 19, 2);
  lamp.position.set(0, 3.7, 0);
  // Two shades share this lamp; baked as a broad light, it throws the soft shadows they would.
  lamp.userData.size = [2.7, 0.05, 0.9];
  root.add(lamp);
  // Cove strips, picture lights and floor lamps warm the walls in the baked light, where they cost nothing.
  const warm = (at: Vec3, intensity: number, range: number, size?: Vec3) => ({
    at,
    colour: '#ffc88f',
    intensity,
    range,
    size,
  });
  // Sizes are half extents: 12.6 makes a strip of 25.2 m along a wall of 26 m. The z values -1.7
  // and 3.4 are those of the two pictures, and the last two entries stand over the floor lamps.
  // Moving any of these in `buildFittings` means moving it here as well.
  root.userData.bakedLamps = [
    warm([10.35, 4.6, 0], 5, 7, [0.05, 0.02, 12.6]),
    warm([-10.35, 4.6, 0], 3, 7, [0.05, 0.02, 12.6]),
    warm([10.45, 4.3, -1.7], 1.6, 4, [0.02, 0.02, 0.45]),
    warm([10.45, 4.3, 3.4], 1.6, 4, [0.02, 0.02, 0.45]),
    warm([7.9, 1.9, 3.6], 3.4, 6),
    warm([-8, 1.9, 8.2], 3.4, 6),
  ];
  return { floor, walls, ceiling };
}

/**
 * Places chairs, sofa, rug and table, and returns the rug's material so that its picture can be
 * loaded later.
 */
function buildSeating(kit: RoomKit) {
  const soft = cushions(kit);
  // One seat makes an armchair; any other number makes the 2.9 m sofa with three places. Parts are
  // laid out with the back at local -z and turned with the group, while the collider stands in the
  // room and needs the heading itself.
  const sofa = (x: number, z: number, heading: number, seats: number, colour: string) => {
    const group = kit.group(x, z, heading, 0.025);
    const width = seats === 1 ? 1.2 : 2.9;
    kit.collider([width, 1.2, 1], [x, 0.6, z], heading);
    kit.box([width, 0.2, 0.96], [0, 0.38, 0], '#75664f', 0.039, group, true);
    // Sofa cushions are 0.84 wide and 0.86 apart, which leaves a seam of 2 cm.
    for (const at of seats === 1 ? [0] : [-0.86, 0, 0.86]) {
      const [seat, back] = seats === 1 ? [0.98, 1.02] : [0.84, 0.86];
      soft([seat, 0.2, 0.84], [at, 0.56, 0.06], colour, group, { puff: 0.035 });
      soft([back, 0.76, 0.23], [at, 0.96, -0.4], colour, group, { puff: 0.05, tip: -0.12 });
    }
    for (const s of [-1, 1]) {
      soft([0.18, 0.44, 0.98], [s * (width / 2 - 0.03), 0.7, 0], colour, group, { puff: 0.012 });
      for (const t of [-0.32, 0.32]) leg(kit, group, s * (width / 2 - 0.15), t, 0.3, '#514b3d', 0.08, 0.036);
    }
    if (seats > 1)
      for (const [at, tint, roll] of [
        [-0.85, '#d4b28b', 0.12],
        [0.9, '#768879', -0.14],
      ] as const)
        soft([0.46, 0.42, 0.15], [at, 0.88, -0.17], tint, group, {
          radius: 0.07,
          puff: 0.05,
          tip: -0.3,
        }).rotation.z = roll;
  };
  // The slice starts at zero, so the loop index is also the seat number that `loungeSeatHeading`
  // expects. Chairs 0, 3, 6 and 9 are tan, the others green.
  for (const [seat, [x, z]] of DEFAULT_LOUNGE_SEATS.slice(0, 12).entries())
    sofa(x, z, loungeSeatHeading(seat), 1, seat % 3 ? '#7b9485' : '#c5a17d');
  // Turned half round, it looks towards -z and so at the media wall.
  sofa(0, -8.5, HALF_TURN, 3, '#adb09a');

  // The rug is one picture over a thin slab, so that chairs throw soft shadows on it.
  kit.box([13, 0.03, 13], [0, 0.017, 0], '#b9ad94').userData.lightStep = 1.3;
  // The plain picture holds the place of the map, so the material has one from the start and
  // loading merely exchanges it.
  const rug = kit.track(new MeshStandardMaterial({ map: plainPicture, color: '#eee3cc', roughness: 1 }));
  // The slab ends at 0.032; 4 mm of distance keep the picture from flickering against it.
  const top = kit.mesh(new PlaneGeometry(13, 13), rug, [0, 0.036, 0]);
  top.rotation.x = -QUARTER;
  top.userData.detail = { grain: 'pile', repeat: 21 };

  const table = kit.group(0, 0, 0, 0.04);
  // Squeezes a round disc to 0.55 of its depth, so radius 1.3 gives a top 2.6 m long and 1.43 m
  // deep. The upper two discs meet at 0.865. With the group raised by 0.04 the table's surface is
  // at 0.96, where the books lie.
  const oval = (radius: number, thick: number, y: number, colour: string) => {
    const made = kit.mesh(
      new CylinderGeometry(radius, radius * 0.97, thick, 64),
      kit.material(colour),
      [0, y, 0],
      table,
    );
    made.scale.z = 0.55;
  };
  oval(1.3, 0.055, 0.8925, '#97734f');
  oval(1.2, 0.04, 0.845, '#7c5c3d');
  oval(0.86, 0.03, 0.36, '#97734f');
  for (const x of [-0.78, 0.78])
    for (const z of [-0.34, 0.34]) leg(kit, table, x, z, 0.86, '#6f5236', 0.09, 0.045);
  books(kit, -0.6, 0.96, 0, 0.2, 0.48);
  books(kit, 0.1, 0.42, 0.05, -0.5, 0.42, ['#a8694a', '#48606a']);
  // The vase reaches from 0.95 to 1.35. It sinks 1 cm into the table, and the stems begin inside
  // it at 1.3.
  kit.cylinder(0.13, 0.2, 0.4, [0.5, 1.15, 0], '#e0d1b3');
  const bud = kit.track(new SphereGeometry(1, 8, 6));
  for (const [i, lean] of [-0.34, -0.16, 0.04, 0.2, 0.4].entries()) {
    // High enough to be seen from every corner of the room.
    const high = 1 - 0.5 * Math.abs(lean);
    const deep = 0.16 * Math.sin(i * 2.4);
    // A point on the stem, from its foot at t = 0 to its end at t = 1. A cylinder is placed by its
    // middle, hence `tip(0.5)`. With a lean of 0.4 the stem rises 0.8 and ends at x = 0.82, y =
    // 2.1.
    const tip = (t: number): Vec3 => [0.5 + lean * high * t, 1.3 + high * t, deep * t];
    const stem = kit.cylinder(0.007, 0.011, Math.hypot(high, lean * high, deep), tip(0.5), '#6d6a4c');
    stem.rotation.set(Math.atan(deep / high), 0, -Math.atan(lean));
    for (let k = 0; k < 9; k++) {
      // Nine leaves run from t = 0.3 to 0.98, clear of the vase, and change sides each time.
      const [x, y, z] = tip(0.3 + 0.085 * k);
      const side = k % 2 ? 1 : -1;
      const leaf = kit.mesh(bud, kit.material(k % 3 ? '#7d9469' : '#c98f74'), [
        x + 0.06 * side,
        y,
        z + 0.05 * Math.cos(k * 2.4),
      ]);
      leaf.scale.set(0.07, 0.03, 0.042);
      leaf.rotation.set(k, 0, side * 0.6);
    }
  }
  return rug;
}

function buildMediaWall(kit: RoomKit) {
  const { box, root } = kit;
  box([9.5, 4.6, 0.18], [0, 2.3, -12.78], '#65503e');
  // A slat of 4.6 m would get a light step of about 0.46 by its length; 0.95 roughly halves the
  // corners along each of the 48.
  for (let i = 0; i < 48; i++)
    box([0.065, 4.6, 0.1], [-4.65 + 0.2 * i, 2.3, -12.62], i % 3 ? '#9a7956' : '#806446').userData.lightStep =
      0.95;
  box([8.6, 0.62, 0.85], [0, 0.37, -12], '#b49872', 0.05);
  box([8.8, 0.07, 0.95], [0, 0.71, -12], '#d3b88f', 0.015);
  for (const x of [-2.9, 0, 2.9]) {
    box([2.74, 0.46, 0.02], [x, 0.36, -11.57], '#a98c66');
    box([0.5, 0.03, 0.03], [x, 0.47, -11.55], '#6b5640', 0, root);
  }
}

function buildFittings(kit: RoomKit) {
  const { box, root } = kit;
  const soft = cushions(kit);
  const plant = plants(kit);
  for (const s of [-1, 1]) {
    box([2.5, 0.42, 1.3], [-9, 0.21, s * 11], '#a99274', 0.03);
    // The cushion ends at 0.5, which is the height at which the first two plants stand below.
    soft([2.46, 0.09, 1.26], [-9, 0.455, s * 11], '#b9ab8e', root as Group, { radius: 0.045, puff: 0.01 });
    curtain(kit, -10.65, s * 12.2);
  }
  box([5.4, 0.75, 0.85], [0, 0.4, 11.6], '#a88a64', 0.04);
  box([5.6, 0.08, 0.95], [0, 0.82, 11.6], '#e0cfb0', 0.015);
  for (const x of [-1.78, 0, 1.78]) {
    box([1.7, 0.6, 0.02], [x, 0.4, 11.17], '#9a7c57');
    box([0.03, 0.2, 0.03], [x + 0.7, 0.48, 11.15], '#5a4632');
  }
  box([0.75, 0.5, 5.2], [9.5, 0.27, 7.8], '#b79b77', 0.03);
  for (const z of [6.4, 7.8, 9.2])
    soft([0.7, 0.16, 1.34], [9.5, 0.6, z], '#9b9e83', root as Group, { radius: 0.06, puff: 0.02 });

  // Boards are 0.8 apart and 0.09 thick, so the lowest has its upper face at 0.395. `fillShelves`
  // starts its rows from these upper faces and leaves the fifth board empty.
  for (const y of [0.35, 1.15, 1.95, 2.75, 3.55]) box([0.65, 0.09, 3], [10.3, y, -6], '#a48a65', 0.01);
  for (const z of [-7.55, -4.45]) box([0.7, 3.8, 0.12], [10.3, 1.9, z], '#6c614e', 0.01);
  box([0.03, 3.6, 3], [10.63, 1.9, -6], '#8c7555');
  fillShelves(kit);

  // One painted texture serves both frames. Its 4:5 shape is close to the sheet's 2.05 x 2.6, so
  // the ellipses are hardly stretched.
  const print = kit.srgbTexture(512, 640, paintPrint);
  const picture = kit.track(new MeshStandardMaterial({ map: print, roughness: 0.8 }));
  for (const z of [-1.7, 3.4]) {
    box([0.12, 2.8, 2.25], [10.9, 2.85, z], '#6b5640', 0.01);
    const sheet = kit.mesh(new PlaneGeometry(2.05, 2.6), picture, [10.83, 2.85, z]);
    sheet.rotation.y = -QUARTER;
    box([0.1, 0.05, 0.9], [10.75, 4.4, z], '#ffdb99', 0, root, false, true);
  }

  // Paired with `spots` by index, so both lists need the same length and order.
  const pots = ['#ccb696', '#ccb696', '#b98a68', '#ccb696', '#8f9a88', '#b98a68'];
  const spots: Vec3[] = [
    [-9, 0.5, -11],
    [-9, 0.5, 11],
    [8, 0.04, -11],
    [8.9, 0.04, 10.8],
    [-8, 0.04, -5.8],
    [-8, 0.04, 5.8],
  ];
  for (const [i, [x, y, z]] of spots.entries()) plant(x, y, z, i, pots[i]);

  for (const [x, z] of [
    [7.9, 3.6],
    [-8, 8.2],
  ] as const) {
    kit.cylinder(0.17, 0.2, 0.04, [x, 0.06, z], '#716049');
    kit.cylinder(0.015, 0.018, 1.45, [x, 0.78, z], '#716049');
    const shade = kit.cylinder(0.14, 0.215, 0.3, [x, 1.6, z], '#ecd7ae', root, true);
    shade.castShadow = false;
    kit.collider([0.4, 1.6, 0.4], [x, 0.8, z]);
  }
  books(kit, 0.3, 0.87, 11.6, -0.2, 0.48);
}

/** Books standing and lying, and a few pots: enough to look lived in, the same for everybody. */
function fillShelves(kit: RoomKit) {
  const covers = ['#7d8e78', '#a8694a', '#d2b88a', '#48606a', '#8c7355', '#c9b79a', '#5d6b55'];
  for (const [row, y] of [0.395, 1.195, 1.995, 2.795].entries()) {
    for (const z of [-6.9, -5.3])
      books(kit, 10.3, y + 0.005, z, QUARTER, 0.36, [
        covers[(row * 2) % 7] as string,
        covers[(row * 2 + 3) % 7] as string,
      ]);
    let z = -6.55;
    // Fills 0.8 m with books 3 to 6.5 cm thick, which takes between 12 and 24. Each book draws
    // five random numbers; adding or reordering a draw changes every book after it.
    while (z < -5.75) {
      const thick = 0.03 + 0.035 * kit.random();
      const high = 0.26 + 0.16 * kit.random();
      const book = kit.box(
        [0.2 + 0.05 * kit.random(), high, thick],
        [10.36, y + high / 2, z],
        covers[Math.floor(kit.random() * 7)] as string,
      );
      if (kit.random() < 0.12) book.rotation.x = 0.12;
      z += thick + 0.004;
    }
    // Pots grow by 5 cm a row. The centre rises by half of that, which keeps the foot on the
    // board.
    kit.cylinder(
      0.06,
      0.09,
      0.2 + 0.05 * row,
      [10.3, y + 0.1 + 0.025 * row, -4.85],
      row % 2 ? '#b98a68' : '#e0d1b3',
    );
  }
}

/** A drawn curtain: cloth in even folds. */
function curtain(kit: RoomKit, x: number, z: number) {
  // The 32 slices are about 3.4 cm each and a fold is 2π / 30, or 21 cm, long, so some six slices
  // shape every fold. Fewer would turn the wave into zigzags.
  const cloth = kit.track(new BoxGeometry(0.05, 4.25, 1.1, 1, 1, 32));
  const at = cloth.getAttribute('position');
  // Front and back move by the same amount at equal z, so the cloth keeps its thickness.
  for (let i = 0; i < at.count; i++) at.setX(i, at.getX(i) + 0.055 * Math.sin(at.getZ(i) * 30));
  // The box's own normals still describe flat sides; without new ones the folds would be shaded as
  // a plain board.
  cloth.computeVertexNormals();
  kit.mesh(cloth, kit.material('#c3b9a2', true), [x, 2.65, z]).userData.lightStep = 0.9;
}

function paintPrint(context: CanvasRenderingContext2D): void {
  context.fillStyle = '#e8dfcb';
  context.fillRect(0, 0, 512, 640);
  // Later shapes cover earlier ones, and the canvas cuts off what runs past its edge, as the last
  // ellipse does at the bottom.
  for (const [colour, x, y, a, b, turn] of [
    ['#c19368', 328, 213, 106, 106, 0],
    ['#778572', 180, 458, 290, 173, -0.3],
    ['#405b51', 431, 600, 310, 208, 0.15],
  ] as const) {
    context.fillStyle = colour;
    context.beginPath();
    context.ellipse(x, y, a, b, turn, 0, 2 * Math.PI);
    context.fill();
  }
}

/**
 * Simple boxes stand in for the shell and the larger fittings; seats and floor lamps add theirs
 * where they are built. The window side is closed over its full height, too, so nobody walks out
 * through the glass.
 */
function addColliders({ collider }: RoomKit) {
  collider([22, 5, 0.3], [0, 2.5, -13]);
  collider([22, 5, 0.3], [0, 2.5, 13]);
  collider([0.3, 5, 26], [-11, 2.5, 0]);
  collider([0.3, 5, 26], [11, 2.5, 0]);
  for (const s of [-1, 1]) collider([2.5, 0.6, 1.3], [-9, 0.3, s * 11]);
  collider([8.8, 0.8, 1], [0, 0.4, -12]);
  collider([5.6, 0.9, 1], [0, 0.45, 11.6]);
  collider([0.9, 0.65, 5.2], [9.5, 0.325, 7.8]);
  collider([0.8, 3.9, 3.2], [10.3, 1.95, -6]);
  collider([2.6, 0.7, 1.5], [0, 0.35, 0]);
}
