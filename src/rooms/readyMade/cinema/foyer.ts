/*
 * Furnishes the raised platform at the back of the hall. `buildFoyer` places the lamp stand, rope
 * barrier and plants itself and hands the larger pieces to helpers that draw on the same kit.
 * Light takes two paths: the `lamp` callback is used once, for the standing lamp, while
 * `buildFoyer` and `pictures` append entries to the shared `baked` list. Most heights are counted
 * from `FLOOR`, but several are plain hall heights, so a change of floor level has to be carried
 * into those by hand.
 */
import {
  CylinderGeometry,
  IcosahedronGeometry,
  MeshStandardMaterial,
  PlaneGeometry,
  type PointLight,
  RepeatWrapping,
  TorusGeometry,
} from 'three';
import { CINEMA_HALL, CINEMA_SOFAS, CINEMA_TOP_FLOOR as FLOOR } from '@/core/rooms/cinemaPlaces';
import { disc, linearFade } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import { GOLD } from '@/rooms/three/metals';
import { cushions, leg, plants } from '../furniture/furniture';
import type { RoomKit } from '../kit/bakedRoomKit';
import { type BakedLamp, sparkle } from '../light/glow';

const QUARTER = Math.PI / 2;
const { halfWidth, halfDepth } = CINEMA_HALL;

/** The platform behind the last row: sofas, snacks, posters and the way out. */
export function buildFoyer(
  kit: RoomKit,
  baked: BakedLamp[],
  lamp: (at: Vec3, colour: string, intensity: number, range: number, decay: number) => PointLight,
) {
  sofaCorner(kit);
  const { box, cylinder, root } = kit;
  const gold = (radius: number, height: number, at: Vec3) => cylinder(radius, radius, height, at, GOLD);

  gold(0.19, 0.05, [8.7, FLOOR + 0.025, 11.8]);
  gold(0.025, 1.6, [8.7, FLOOR + 0.8, 11.8]);
  // The shade, its light and its sparkle use heights from the hall's zero, unlike the base and
  // pole, which start at `FLOOR`.
  cylinder(0.2, 0.32, 0.38, [8.7, 3.85, 11.8], '#ffdba6', root, true);
  lamp([8.7, 3.7, 11.8], '#ffd09a', 4, 6, 1.6);
  kit.collider([0.5, 1, 0.5], [8.7, 1, 11.8]);

  for (const x of [-1.6, 0, 1.6]) {
    cylinder(0.14, 0.17, 0.05, [x, FLOOR + 0.025, 6.4], GOLD);
    gold(0.028, 0.95, [x, FLOOR + 0.475, 6.4]);
    kit.ellipsoid([x, FLOOR + 0.97, 6.4], [0.055, 0.055, 0.055], GOLD);
  }
  for (const x of [-0.8, 0.8])
    for (let k = 0; k < 8; k++) {
      // Height of the rope at `u` from 0 to 1: 2.94 at the posts and 2.70 halfway.
      const sag = (u: number) => 2.94 - 0.24 * (1 - (2 * u - 1) ** 2);
      const [a, b] = [sag(k / 8), sag((k + 1) / 8)];
      // Eight short rods stand in for the curve, each centred between two neighbouring heights.
      // For k = 0 these are 2.94 and 2.835, so the rod sits at 2.8875.
      const rope = cylinder(0.026, 0.026, 0.215, [x - 0.7 + 0.2 * k, (a + b) / 2, 6.4], '#a3232a');
      // A cylinder stands along y. The quarter turn lays it along x and the arctangent adds the
      // slope, about -0.48 radians for the first piece.
      rope.rotation.z = QUARTER + Math.atan2(b - a, 0.2);
    }
  // One block covers both ropes and the three posts, so nobody slips between them.
  kit.collider([3.4, 1, 0.25], [0, 1, 6.4]);

  door(kit);
  snackBar(kit);
  pictures(kit, baked);
  for (const x of [-1.1, 1.1]) {
    box([1.1, 0.8, 0.08], [x, 6.2, halfDepth - 0.04], GOLD);
    box([0.95, 0.65, 0.02], [x, 6.2, halfDepth - 0.09], '#f2d9b4', 0, root, false, true);
  }
  const lens = cylinder(0.07, 0.07, 0.02, [1.1, 6.2, halfDepth - 0.11], '#ffffff', root, true);
  lens.rotation.x = QUARTER;
  // Both plants are scaled by 1.3, and from a scale of 1 upwards `plants` adds a collider as well.
  const plant = plants(kit);
  plant(-5, FLOOR, 13.3, 2, '#c99a4a', 1.3);
  plant(2.2, FLOOR, 13.3, 5, '#c99a4a', 1.3);
  root.add(
    sparkle([8.7, 3.85, 11.8], 2.6, '#ffae6c', 0.55),
    sparkle([1.1, 6.2, halfDepth - 0.2], 1.6, '#fff0d8', 0.7),
  );
  chandelier(kit);
  const warm = (at: Vec3, intensity: number, range: number, size?: Vec3) =>
    baked.push({ at, colour: '#ffc08a', intensity, range, size });
  // Hangs just below the lower chandelier ring, whose centre is at height 5.6 and z 10; move the
  // two together.
  warm([0, 5.5, 10], 17, 12, [0.9, 0.1, 0.9]);
  warm([-8.3, 5, 9.2], 4, 5, [0.1, 0.1, 1.6]);
  warm([-7.6, FLOOR + 1.5, 7], 1.5, 2.5);
}

/** Two rings of light over the platform, so that the back of the hall has a middle too. */
function chandelier(kit: RoomKit) {
  const [y, z] = [5.6, 10];
  const places: number[] = [];
  for (const [radius, high, count] of [
    [1, 0, 16],
    [0.58, 0.42, 10],
  ] as const) {
    // A torus is built upright in the xy plane, so the geometry itself is turned flat before the
    // mesh is placed.
    const ring = kit.mesh(new TorusGeometry(radius, 0.035, 8, 48).rotateX(QUARTER), kit.material(GOLD), [
      0,
      y + high,
      z,
    ]);
    Object.assign(ring.userData, { noShade: true, lightStep: 1 });
    for (let k = 0; k < count; k++) {
      const turn = (k / count) * 2 * Math.PI;
      const [x, dz] = [radius * Math.sin(turn), radius * Math.cos(turn)];
      // The candle's foot is at 0.025 above the ring's centre line, inside the tube of radius
      // 0.035, so no gap shows. The sparkle sits near the candle's top.
      kit.cylinder(0.028, 0.02, 0.13, [x, y + high + 0.09, z + dz], '#ffe6bc', kit.root, true);
      places.push(x, y + high + 0.12, z + dz);
    }
  }
  for (let k = 0; k < 4; k++) {
    const turn = (k * Math.PI) / 2;
    // Centred halfway between ring and axis. With a half length of 0.86 and a lean of 0.62 radians
    // it reaches 0.5 sideways and 0.7 up or down, from the lower ring at radius 1 to the axis at
    // height 7.0, where the central rod begins.
    const rod = kit.cylinder(
      0.012,
      0.012,
      1.72,
      [0.5 * Math.sin(turn), y + 0.7, z + 0.5 * Math.cos(turn)],
      GOLD,
    );
    // The rods stand at quarter turns, so one of the two angles is practically zero and the order
    // of rotation does not matter.
    rod.rotation.set(-0.62 * Math.cos(turn), 0, 0.62 * Math.sin(turn));
    Object.assign(rod.userData, { noShade: true, lightStep: 2 });
  }
  Object.assign(kit.cylinder(0.02, 0.02, 1.45, [0, 7.7, z], GOLD).userData, { noShade: true, lightStep: 2 });
  kit.root.add(sparkle(places, 0.75, '#ffb66c', 0.75));
}

function sofaCorner(kit: RoomKit) {
  const { x, z, gap } = CINEMA_SOFAS;
  const soft = cushions(kit);
  // The canvas is drawn in units of 256 by 326 and has the proportions of the 4.4 by 5.6 rug,
  // which keeps the border equally wide on both axes.
  const map = kit.srgbTexture(512, 652, (c) => {
    c.scale(2, 2);
    c.fillStyle = '#b98a3f';
    c.fillRect(0, 0, 256, 326);
    c.fillStyle = '#6a2c30';
    c.fillRect(9, 9, 238, 308);
    c.strokeStyle = '#b98a3f';
    c.strokeRect(20, 20, 216, 286);
    c.fillStyle = '#7e4040';
    for (let k = 30; k < 226; k += 20) c.fillRect(k, 26, 9, 274);
  });
  const rug = kit.mesh(
    new PlaneGeometry(4.4, 5.6),
    kit.track(new MeshStandardMaterial({ map, roughness: 1 })),
    [x, FLOOR + 0.02, z],
  );
  // A plane faces +z; this turn makes it face up. The rug lies 0.02 above the floor so that the
  // two surfaces do not flicker through each other.
  rug.rotation.x = -QUARTER;
  rug.userData.detail = { grain: 'pile', repeat: 8 };
  for (const s of [-1, 1]) {
    // The backrest is at negative z within the group. Half a turn for the second sofa makes the
    // two face each other across the table.
    const group = kit.group(x, z + s * gap, s < 0 ? 0 : Math.PI, FLOOR);
    const red = '#a8484a';
    soft([2.4, 0.26, 0.92], [0, 0.28, 0], red, group, { radius: 0.06, puff: 0 });
    soft([2.36, 0.72, 0.26], [0, 0.72, -0.36], red, group, { radius: 0.12, puff: 0.05, tip: -0.08 });
    for (const t of [-1, 1]) {
      soft([0.26, 0.56, 0.94], [t * 1.18, 0.45, 0], red, group, { radius: 0.12, puff: 0.02 });
      soft([1.02, 0.16, 0.72], [t * 0.52, 0.47, 0.08], red, group, { radius: 0.07, puff: 0.035 });
      soft([0.42, 0.38, 0.14], [t * 0.86, 0.72, -0.12], '#d0a050', group, {
        radius: 0.06,
        puff: 0.05,
        tip: -0.3,
      });
      for (const d of [-0.34, 0.34]) leg(kit, group, t * 1.05, d, 0.16, '#8a5a30', 0.06, 0.035);
    }
    kit.collider([2.62, 1, 1], [x, 1, z + s * gap]);
  }
  kit.mesh(new CylinderGeometry(0.6, 0.58, 0.05, 40), kit.material('#9a6236'), [x, FLOOR + 0.47, z]);
  kit.cylinder(0.07, 0.1, 0.4, [x, FLOOR + 0.24, z], '#7a4a2a');
  kit.cylinder(0.26, 0.32, 0.05, [x, FLOOR + 0.045, z], '#7a4a2a');
  // The height is the table's upper face, 0.47 + 0.025. The constant 0.5 makes each kernel offset
  // (0.5 - 0.5) * 0.12 = 0 and takes no number from `kit.random`.
  popcorn(kit, x - 0.15, FLOOR + 0.495, z + 0.1, () => 0.5);
  kit.collider([1.1, 1, 1.1], [x, 1, z]);
}

/** A striped tub that runs over. */
function popcorn(kit: RoomKit, x: number, y: number, z: number, random: () => number) {
  kit.cylinder(0.085, 0.06, 0.16, [x, y + 0.08, z], '#e8e0d4');
  // The band is widened by 3 percent so that it stands clear of the tapering tub and does not
  // share its surface.
  kit.cylinder(0.082, 0.07, 0.06, [x, y + 0.09, z], '#c8323a').scale.set(1.03, 1, 1.03);
  const kernel = kit.track(new IcosahedronGeometry(0.03, 1));
  for (let k = 0; k < 5; k++) {
    // Offsets lie within 0.06 of the centre. The second is used without its sign, so kernels are
    // only ever lifted, by at most 0.024.
    const near = [random(), random(), random()].map((v) => (v - 0.5) * 0.12);
    kit.mesh(kernel, kit.material('#ffeec0'), [
      x + (near[0] as number),
      y + 0.17 + Math.abs(near[1] as number) * 0.4,
      z + (near[2] as number),
    ]);
  }
  // One flattened kernel, 0.078 in radius, closes the tub's mouth, which is 0.085.
  kit.mesh(kernel, kit.material('#ffeec0'), [x, y + 0.155, z]).scale.set(2.6, 1.2, 2.6);
}

function door({ box, root, cylinder, material }: RoomKit) {
  // Set on the material, not on a mesh, so it counts for whatever shares these colours. It relies
  // on `kit.material` giving the door boxes the same material again.
  for (const colour of ['#9a6540', '#86552f']) material(colour).userData.finish = 'plain';
  const [x, z] = [-2.6, halfDepth];
  box([2.3, 2.9, 0.12], [x, FLOOR + 1.45, z - 0.06], '#6a432c');
  for (const s of [-1, 1]) {
    box([1.05, 2.75, 0.08], [x + s * 0.53, FLOOR + 1.375, z - 0.13], '#9a6540', 0.012);
    box([0.74, 0.95, 0.03], [x + s * 0.53, FLOOR + 0.72, z - 0.18], '#86552f', 0.01);
    // The dark disc is thicker and ends 0.01 nearer the hall than the gold one, leaving a gold
    // ring 0.04 wide around it.
    for (const [r, thick, colour] of [
      [0.24, 0.03, GOLD],
      [0.2, 0.05, '#2a2026'],
    ] as const)
      cylinder(r, r, thick, [x + s * 0.53, FLOOR + 1.9, z - 0.175], colour).rotation.x = QUARTER;
    box([0.04, 0.42, 0.06], [x + s * 0.1, FLOOR + 1.2, z - 0.2], GOLD, 0.012);
  }
  box([2.5, 0.1, 0.18], [x, FLOOR + 2.95, z - 0.08], GOLD, 0.015);
  box([0.6, 0.22, 0.08], [x, FLOOR + 3.2, z - 0.06], '#3fe08a', 0, root, false, true);
}

function snackBar(kit: RoomKit) {
  const { box, cylinder } = kit;
  const stripes = kit.srgbTexture(128, 64, (c) => {
    for (let k = 0; k < 8; k++) {
      c.fillStyle = k % 2 ? '#f0e6da' : '#b8343a';
      c.fillRect(k * 16, 0, 16, 64);
    }
  });
  stripes.wrapS = stripes.wrapT = RepeatWrapping;
  // Eight stripes repeated three times over 3.6 m make each stripe 0.15 m wide.
  stripes.repeat.set(3, 1);
  // The quarter turn makes the bar's own x run along the hall's z, and its front, local +z, look
  // towards the middle of the hall.
  const bar = kit.group(-8.95, 9.2, QUARTER, FLOOR);
  box([3.6, 1, 0.78], [0, 0.5, -0.01], '#b8343a', 0, bar);
  kit.mesh(
    new PlaneGeometry(3.6, 0.86),
    kit.track(new MeshStandardMaterial({ map: stripes, roughness: 0.8 })),
    [0, 0.52, 0.4],
    bar,
  );
  box([3.62, 0.06, 0.04], [0, 0.96, 0.41], GOLD, 0, bar);
  box([3.62, 0.08, 0.05], [0, 0.05, 0.4], GOLD, 0, bar);
  box([3.75, 0.07, 0.95], [0, 1.035, 0], '#eadfce', 0.015, bar);
  kit.collider([1, 1.2, 3.8], [-8.95, 1.4, 9.2]);
  // Upper face of the counter, 1.035 + 0.035. What stands on it is placed in hall coordinates, not
  // in the turned group.
  const top = FLOOR + 1.07;
  for (const [x, z] of [
    [-9, 8.2],
    [-8.85, 8.6],
    [-9, 10.3],
  ] as const)
    popcorn(kit, x, top, z, kit.random);
  for (const z of [9.2, 9.5]) {
    cylinder(0.055, 0.042, 0.17, [-8.85, top + 0.085, z], '#c8323a');
    cylinder(0.058, 0.058, 0.015, [-8.85, top + 0.175, z], '#f0e6da');
    cylinder(0.006, 0.006, 0.14, [-8.84, top + 0.23, z], '#f0e6da').rotation.z = 0.2;
  }

  const cart = kit.group(-7.6, 7, QUARTER, FLOOR);
  box([0.9, 0.5, 0.6], [0, 0.5, 0], '#b8343a', 0.03, cart);
  box([0.8, 0.55, 0.5], [0, 1.05, 0], '#ffdf9e', 0, cart, false, true);
  kit.ellipsoid([0, 0.82, 0], [0.41, 0.17, 0.26], '#fff0c4', cart);
  for (const a of [-0.41, 0.41])
    for (const b of [-0.26, 0.26]) box([0.035, 0.56, 0.035], [a, 1.05, b], GOLD, 0, cart);
  box([0.96, 0.14, 0.66], [0, 1.4, 0], '#c8323a', 0.05, cart);
  box([0.7, 0.1, 0.46], [0, 1.51, 0], GOLD, 0.04, cart);
  for (const s of [-1, 1]) {
    // The radius equals the height of the centre, 0.25, so the wheel just touches the floor. The
    // turn lays its axle along the cart's x.
    const wheel = cylinder(0.25, 0.25, 0.05, [s * 0.48, 0.25, 0.1], '#5a3a2a', cart);
    wheel.rotation.z = QUARTER;
    cylinder(0.07, 0.07, 0.07, [s * 0.48, 0.25, 0.1], GOLD, cart).rotation.z = QUARTER;
  }
  kit.collider([0.8, 1, 1.1], [-7.6, 1, 7]);
}

const POSTERS = [
  { side: -1, z: 4.6, tones: ['#3c2a7a', '#1b1340', '#f0a060', '#c44d6a'] },
  { side: -1, z: 5.9, tones: ['#d26a3a', '#4a1b3a', '#ffd27a', '#6a2a5a'] },
  { side: 1, z: 4.8, tones: ['#0e6f78', '#062a30', '#e6f4f0', '#0a3a3a'] },
  { side: 1, z: 6.1, tones: ['#16523a', '#071c14', '#f4f4e0', '#0a2a1a'] },
] as const;

function pictures(kit: RoomKit, baked: BakedLamp[]) {
  // Hangs one picture on a side wall, -1 for negative x and 1 for positive. `draw` paints on a
  // canvas 256 units wide and `high` units tall, whatever the picture's size in metres.
  const hang = (
    side: number,
    z: number,
    y: number,
    [w, h]: [number, number],
    draw: (c: CanvasRenderingContext2D, high: number) => void,
  ) => {
    // Keeps the canvas in the picture's proportions: 0.9 by 1.3 gives 370 units, and a texture of
    // 512 by 740.
    const high = Math.round((256 * h) / w);
    const map = kit.srgbTexture(512, high * 2, (c) => {
      c.scale(2, 2);
      draw(c, high);
    });
    const x = side * (halfWidth - 0.05);
    kit.box([0.06, h + 0.12, w + 0.12], [x, y, z], GOLD);
    // The picture lies 0.005 in front of the frame's face, and its turn points it away from the
    // wall on either side.
    kit.mesh(new PlaneGeometry(w, h), kit.track(new MeshStandardMaterial({ map, roughness: 0.7 })), [
      x - side * 0.035,
      y,
      z,
    ]).rotation.y = -side * QUARTER;
    kit.box([0.16, 0.04, w * 0.6], [x - side * 0.1, y + h / 2 + 0.16, z], GOLD, 0.01);
    baked.push({
      at: [x - side * 0.3, y + h / 2 + 0.1, z],
      colour: '#ffd2a0',
      intensity: 1,
      range: 2.6,
      size: [0.02, 0.02, w / 3],
    });
  };
  for (const {
    side,
    z,
    tones: [top, bottom, sun, hill],
  } of POSTERS)
    hang(side, z, 4.3, [0.9, 1.3], (c, high) => {
      c.fillStyle = linearFade(
        c,
        [0, 0, 0, high],
        [
          [0, top],
          [1, bottom],
        ],
      );
      c.fillRect(0, 0, 256, high);
      disc(c, sun, 128, 0.4 * high, 50);
      c.fillStyle = hill;
      c.beginPath();
      // On an empty path the first `lineTo` only sets the starting point, and `fill` closes the
      // triangle.
      for (const [x, y] of [
        [30, 0.78],
        [128, 0.5],
        [226, 0.78],
      ] as const)
        c.lineTo(x, y * high);
      c.fill();
      c.fillStyle = '#f4e9d8';
      c.fillRect(70, 0.86 * high, 116, 8);
    });
  // The board behind the snack bar is only 85 units high (256 * 0.86 / 2.6, rounded), so the
  // shapes must stay above that line.
  hang(-1, 9.2, 4.7, [2.6, 0.86], (c, high) => {
    c.fillStyle = '#f4ead8';
    c.fillRect(0, 0, 256, high);
    c.fillStyle = '#c3161e';
    for (const [x, y, w, h] of [
      [40, 30, 30, 36],
      [115, 30, 26, 40],
      [185, 38, 46, 24],
    ] as const)
      c.fillRect(x, y, w, h);
    disc(c, '#fff2c4', 55, 28, 14);
    c.fillStyle = '#e8b43a';
    c.fillRect(126, 14, 4, 18);
    c.fillRect(190, 44, 36, 4);
  });
}
