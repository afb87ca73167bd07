/*
 * Builds one end of the game room from simple coloured shapes placed by hand, in metres. Counter
 * and wall cupboards use room coordinates, while the fridge and the tall cupboard are groups
 * turned a quarter, so that their parts can be laid out facing local +z. Lamps are pushed to the
 * root's `bakedLamps`, which must already be an array when `snackBar` runs. Near its end it calls
 * `pixelHeart`, which traces the outline of a small pattern in glowing tubes and adds a lamp and a
 * halo.
 */
import { CircleGeometry } from 'three';
import { GAME_ROOM_SEATS } from '@/core/rooms/gameRoomPlaces';
import type { Spot } from '@/core/three/vec3';
import { BRASS } from '@/rooms/three/metals';
import { leg, plants } from '../furniture/furniture';
import type { RoomKit } from '../kit/bakedRoomKit';
import { sparkle } from '../light/glow';
import { OAK } from './oak';

const QUARTER = Math.PI / 2;

/** The kitchen end of the room: a counter with its stools, shelves, fridge and cupboard. */
export function snackBar(kit: RoomKit, stool: (x: number, z: number) => void) {
  const { box, cylinder, root } = kit;
  box([0.8, 0.86, 4.2], [11.55, 0.43, -7.35], '#7a4a3c');
  for (let k = 0; k < 4; k++) {
    const z = -8.88 + 1.02 * k;
    box([0.025, 0.68, 0.94], [11.14, 0.45, z], '#95614a', 0.008);
    kit.ellipsoid([11.12, 0.62, z + 0.36], [0.022, 0.022, 0.022], BRASS).userData.lightStep = 1;
  }
  box([0.92, 0.07, 4.3], [11.52, 0.9, -7.35], '#c95f50', 0.02);
  // One lower half disc serves all the scallops. Its width of 0.31 is also their spacing, so they
  // touch: 14 of them span 4.34 m along a top of 4.3 m. A flat circle looks along +z, hence the
  // quarter turn towards the room.
  const scallop = kit.track(new CircleGeometry(0.155, 14, Math.PI, Math.PI));
  for (let k = 0; k < 14; k++)
    kit.mesh(
      scallop,
      kit.material(k % 2 ? '#f2e2cc' : '#c95f50', true),
      [11.055, 0.87, -9.37 + 0.31 * k],
      root,
    ).rotation.y = -QUARTER;
  kit.collider([0.9, 1, 4.3], [11.55, 0.5, -7.35]);
  // Microwave, sink, tap, and something to eat.
  box([0.42, 0.32, 0.6], [11.65, 1.1, -9], '#f2ece0', 0.03);
  box([0.012, 0.22, 0.38], [11.435, 1.1, -9.06], '#4a4a58');
  box([0.012, 0.2, 0.02], [11.42, 1.1, -8.83], BRASS);
  box([0.46, 0.012, 0.62], [11.5, 0.938, -7.3], '#c8d0d4', 0.004);
  // No hole is cut for the basin. Its top at 0.949 lies 5 mm above the rim's 0.944, so the two
  // faces do not flicker against each other.
  box([0.38, 0.014, 0.52], [11.5, 0.942, -7.3], '#7c868c');
  cylinder(0.018, 0.02, 0.26, [11.78, 1.06, -7.3], '#c8d0d4');
  box([0.2, 0.03, 0.03], [11.69, 1.19, -7.3], '#c8d0d4', 0.01);
  plants(kit)(11.6, 0.935, -5.6, 3, '#f2e2cc', 0.42);
  for (const [z, colour] of [
    [-8.3, '#d8574e'],
    [-8.12, '#e6c25a'],
    [-6.6, '#4f9c90'],
  ] as const) {
    cylinder(0.045, 0.038, 0.11, [11.3, 0.99, z], colour);
    cylinder(0.006, 0.006, 0.1, [11.31, 1.08, z], '#f2ece0').rotation.z = 0.25;
  }
  cylinder(0.17, 0.1, 0.07, [11.35, 0.97, -6.15], '#f2ece0');
  for (const [x, z, colour] of [
    [-0.05, 0, '#d8574e'],
    [0.06, 0.04, '#e6a23a'],
    [0, -0.07, '#7fae6a'],
  ] as const)
    kit.ellipsoid([11.35 + x, 1.03, -6.15 + z], [0.055, 0.055, 0.055], colour);
  for (const z of [-8.5, -6.4]) {
    box([0.5, 0.7, 1.1], [11.72, 3, z], '#d89a72', 0.02);
    for (const s of [-0.27, 0.27]) {
      box([0.02, 0.6, 0.5], [11.46, 3, z + s], '#e6b08a', 0.008);
      box([0.02, 0.1, 0.018], [11.445, 2.8, z + s * 0.25], BRASS);
    }
    box([0.03, 0.02, 1], [11.5, 2.64, z], '#ffd9a8', 0, root, false, true);
  }
  box([0.3, 0.04, 0.95], [11.82, 2.75, -7.45], OAK, 0.008);
  for (const [k, colour] of ['#e6c25a', '#f2ece0', '#4f9c90', '#d8574e'].entries())
    cylinder(0.05, 0.055, 0.14, [11.82, 2.84, -7.78 + 0.2 * k], colour);
  // The indices must exist in the shared seat list: the cast checks nothing at run time, and
  // spreading a missing entry would throw.
  for (const seat of [18, 19, 20]) stool(...(GAME_ROOM_SEATS[seat] as Spot));
  kit.root.userData.bakedLamps.push({
    at: [11.3, 2.55, -7.4],
    colour: '#ffcf9c',
    intensity: 4,
    range: 4.5,
    size: [0.05, 0.02, 1.8],
  });

  const fridge = kit.group(11.5, -4.3, -QUARTER);
  box([0.9, 1.85, 0.72], [0, 0.945, 0], '#e9e0d2', 0.05, fridge);
  box([0.86, 0.015, 0.02], [0, 1.25, 0.355], '#a89c8c', 0, fridge);
  for (const y of [1.45, 1.02]) box([0.03, 0.24, 0.04], [-0.35, y, 0.38], BRASS, 0.01, fridge);
  // The sideways offset doubles as the tilt in radians, so the magnet at 0.24 leans by about 14
  // degrees and the one at 0.02 hardly at all.
  for (const [x, y, colour] of [
    [0.1, 1.62, '#d8574e'],
    [0.24, 1.5, '#4f7fd0'],
    [0.02, 1.44, '#e6c25a'],
  ] as const)
    box([0.08, 0.08, 0.01], [x, y, 0.365], colour, 0, fridge).rotation.z = x;
  // The collider stands outside the turned group, so depth comes first and width last, the other
  // way round from the fridge's own box.
  kit.collider([0.8, 1.9, 0.95], [11.5, 0.95, -4.3]);
  const cupboard = kit.group(11.5, -3.05, -QUARTER);
  box([1.1, 1.8, 0.58], [0, 1.05, 0], '#5a9c92', 0.02, cupboard);
  for (const s of [-0.27, 0.27]) {
    box([0.5, 1.62, 0.02], [s, 1.05, 0.295], '#cf7c80', 0.008, cupboard);
    box([0.4, 0.7, 0.012], [s, 1.42, 0.307], '#dc9494', 0.004, cupboard);
    kit.ellipsoid([s * 0.2, 1, 0.32], [0.022, 0.022, 0.022], BRASS, cupboard).userData.lightStep = 1;
  }
  for (const s of [-0.45, 0.45])
    for (const t of [-0.2, 0.2]) leg(kit, cupboard, s, t, 0.16, '#7a4a30', 0.2, 0.03);
  pixelHeart(kit);
  plants(kit)(11.5, 1.95, -3.05, 7, '#c08a68', 0.5);
  kit.collider([0.62, 2.1, 1.12], [11.5, 1.05, -3.05]);
}

/** One more life, in glass tubes above the fridge. */
function pixelHeart({ box, root }: RoomKit) {
  const rows = ['.##.##.', '#######', '#######', '.#####.', '..###..', '...#...'];
  // Cells outside the pattern count as empty. The loops below rely on this, as they ask for row
  // -1, row 6, column -1 and column 7 to close the outline at its borders.
  const full = (row: number, column: number) => rows[row]?.[column] === '#';
  const size = 0.15;
  // A tube runs wherever a full cell meets an empty one.
  for (let j = 0; j <= rows.length; j++)
    for (let i = 0; i <= 7; i++) {
      const [y, z] = [3.95 - j * size, -4.2 + i * size];
      // Compares a cell with the one above it. Cell (0, 1) is full with nothing over it, so a tube
      // lies at y = 3.95 around z = -3.975. The extra 0.02 of length closes the corners where
      // tubes meet.
      if (full(j, i) !== full(j - 1, i))
        box([0.025, 0.025, size + 0.02], [11.9, y, z + size / 2], '#ff6a86', 0, root, false, true);
      if (full(j, i) !== full(j, i - 1))
        box([0.025, size + 0.02, 0.025], [11.9, y - size / 2, z], '#ff6a86', 0, root, false, true);
    }
  root.userData.bakedLamps.push({
    at: [11.5, 3.5, -3.7],
    colour: '#ff7a90',
    intensity: 2.4,
    range: 3.6,
    size: [0.02, 0.35, 0.4],
  });
  root.add(sparkle([11.8, 3.55, -3.68], 2.4, '#ff4a6c', 0.45));
}
