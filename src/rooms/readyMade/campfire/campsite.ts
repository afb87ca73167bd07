/*
 * Furnishes the camp by running one builder after another on a single set of camp tools. The
 * builders place meshes, colliders and contact shadows through the kit, while lanterns, strands
 * and ropes gather in the tools until hangLights draws them at the end. Positions come partly from
 * the shared place constants, and seats are taken from CAMPFIRE_SEATS by index, so the order of
 * that list decides which spot gets which seat.
 */
import {
  CylinderGeometry,
  DoubleSide,
  Group,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
  Vector3,
} from 'three';
import {
  CAMPFIRE_BENCH_ANGLES,
  CAMPFIRE_BENCH_RADIUS,
  CAMPFIRE_BLANKET,
  CAMPFIRE_DECK,
  CAMPFIRE_HAMMOCKS,
  CAMPFIRE_HILL,
  CAMPFIRE_PICNIC_TABLE,
  CAMPFIRE_SEATS,
  CAMPFIRE_TABLE_SIZE,
  CAMPFIRE_TABLES,
  campfireGroundHeight,
} from '@/core/rooms/campfirePlaces';
import type { Spot, Vec3 } from '@/core/three/vec3';
import type { RoomKit } from '../kit/bakedRoomKit';
import { layBoulders } from './boulders';
import { type CampTools, createCampTools, DARK_WOOD, IRON, LIGHT_WOOD } from './campTools';
import { LAMP_POSTS } from './clearing';
import { tentCamp } from './tentCamp';

const DEGREE = Math.PI / 180;
const QUARTER = Math.PI / 2;

/** Furnishes the clearing: every seat gets its log, chair or cushion, and every camp spot its things and lights. */
export function buildCampsite(kit: RoomKit, root: Group, bark: MeshStandardMaterial): void {
  const t = createCampTools(kit, root, bark);
  fireCircle(t);
  cardTable(t);
  tentCamp(t);
  pavilion(t);
  picnic(t);
  blanketSpot(t);
  hammocks(t);
  hilltop(t);
  shedYard(t);
  scatteredThings(t);
  t.hangLights();
}

function fireCircle({ kit, logBench, strand, lantern }: CampTools) {
  for (const angle of CAMPFIRE_BENCH_ANGLES) {
    const b = angle * DEGREE;
    // Angles run from +z towards +x, hence sine for x and cosine for z. The same angle is the yaw,
    // so each log turns with its place on the circle.
    logBench(CAMPFIRE_BENCH_RADIUS * Math.sin(b), CAMPFIRE_BENCH_RADIUS * Math.cos(b), b, 2.2);
  }
  const poles = [15, 57, 107, 155, 208, 270, 330].map((angle) => ({
    angle,
    x: 7.4 * Math.sin(angle * DEGREE),
    z: 7.4 * Math.cos(angle * DEGREE),
  }));
  const poleShape = kit.track(new CylinderGeometry(0.07, 0.1, 4.6, 10, 6, true));
  poles.forEach(({ angle, x, z }, i) => {
    const pole = kit.mesh(poleShape, kit.material(LIGHT_WOOD), [x, 2.3, z]);
    // Tips each pole 0.04 radians towards the centre: at 90 degrees only the turn about z is left,
    // and it moves the top towards -x.
    pole.rotation.set(-0.04 * Math.cos(angle * DEGREE), 0, 0.04 * Math.sin(angle * DEGREE));
    kit.collider([0.3, 3, 0.3], [x, 1.5, z]);
    // The remainder closes the circle, from 330 back to 15. Between 270 and 330 the poles stand
    // 7.4 apart, which makes 13 spans and 12 bulbs.
    const next = poles[(i + 1) % poles.length] as { angle: number; x: number; z: number };
    // The open span lets everybody see the screen.
    if (angle !== 155) strand([x, 4.4, z], [next.x, 4.4, next.z], 0.7);
  });
  for (const [x, z, heading] of LAMP_POSTS) {
    const group = kit.group(x, z, heading, campfireGroundHeight(x, z));
    kit.box([0.12, 2.4, 0.12], [0, 1.2, 0], LIGHT_WOOD, 0, group).userData.lightStep = 0.9;
    kit.box([0.62, 0.08, 0.08], [0.24, 2.35, 0], LIGHT_WOOD, 0.015, group);
    kit.box([0.34, 0.06, 0.06], [0.15, 2.2, 0], LIGHT_WOOD, 0, group).rotation.z = 0.8;
    kit.box([0.012, 0.1, 0.012], [0.42, 2.3, 0], IRON, 0, group);
    // At scale 1.2 the lantern is 0.396 tall, so from 1.92 its top reaches 2.316, inside the hook
    // that runs from 2.25 to 2.35.
    lantern(0.42, 1.92, 0, group, 1.2);
    kit.collider([0.3, 2, 0.3], [x, 1, z]);
  }
}

function cardTable({ kit, root, stump, strand, post }: CampTools) {
  for (const [i, [cx, cz]] of CAMPFIRE_TABLES.entries()) {
    const size = CAMPFIRE_TABLE_SIZE;
    kit.box([size, 0.1, size], [cx, 0.8, cz], '#7a4b2c', 0.025);
    kit.box([1.52, 0.02, 1.52], [cx, 0.855, cz], '#2f7a45', 0, root, true);
    for (const a of [-0.7, 0.7])
      for (const b of [-0.7, 0.7]) kit.box([0.1, 0.76, 0.1], [cx + a, 0.38, cz + b], '#6a4027');
    kit.collider([size, 0.9, size], [cx, 0.45, cz]);
    kit.contactShadow(cx, cz, 2.6, 2.6);
    const decor = new Group();
    decor.name = `table-decor-${i}`;
    root.add(decor);
    kit.box([0.25, 0.06, 0.36], [cx - 0.3, 0.89, cz + 0.2], '#f1ebdc', 0, decor);
    for (const [k, colour] of ['#d6453a', '#2d63b3', '#f0d25a'].entries())
      kit.cylinder(0.06, 0.06, 0.03, [cx + 0.35, 0.88 + 0.032 * k, cz - 0.25], colour, decor);
    // Six seats a table: 12 to 17 for the first, 18 to 23 for the second. A further table would
    // claim 24 to 29.
    for (let seat = 12 + 6 * i; seat < 18 + 6 * i; seat++) stump(...(CAMPFIRE_SEATS[seat] as Spot));
    const corners: Vec3[] = [
      [cx - 2.6, 3.2, cz - 2.6],
      [cx + 2.6, 3.2, cz - 2.6],
      [cx + 2.6, 3.2, cz + 2.6],
    ];
    strand(corners[0] as Vec3, corners[1] as Vec3, 0.4);
    strand(corners[1] as Vec3, corners[2] as Vec3, 0.4);
    for (const [x, , z] of corners) post(x, 1.65, z, [0.1, 3.3, 0.1]);
  }
}

function pavilion({ kit, lantern, strand }: CampTools) {
  // Posts, benches and the lantern build on the deck's height, while beams, rafters, back rail and
  // strands use fixed heights. If the deck's height changes, these have to follow.
  const { x: px, z: pz, width, depth, height: deck } = CAMPFIRE_DECK;
  kit.box([width, deck, depth], [px, deck / 2, pz], '#9a6a40');
  // Centred 0.001 above the deck and 0.004 thick, each dark line stands out by 0.003; flush with
  // the boards it would flicker.
  for (let k = -4; k <= 4; k++) kit.box([0.02, 0.004, depth], [px + 0.55 * k, deck + 0.001, pz], '#4d331f');
  for (const a of [-2.4, 2.4])
    for (const b of [-1.6, 0, 1.6]) {
      kit.box([0.16, 2.7, 0.16], [px + a, deck + 1.35, pz + b], LIGHT_WOOD).userData.lightStep = 0.7;
      kit.collider([0.3, 2.6, 0.3], [px + a, 1.5, pz + b]);
    }
  for (const b of [-1.6, 1.6]) kit.box([5.4, 0.16, 0.14], [px, 2.95, pz + b], LIGHT_WOOD);
  // From -2.3 in steps of 0.66 the eighth rafter lands at 2.32. The undersides, 3.08 - 0.05 =
  // 3.03, meet the top of the beams.
  for (let k = 0; k < 8; k++)
    kit.box([0.08, 0.1, 3.9], [px - 2.3 + 0.66 * k, 3.08, pz], LIGHT_WOOD).userData.lightStep = 0.8;
  kit.box([5, 0.5, 0.06], [px, 0.8, pz - 1.65], LIGHT_WOOD);
  kit.collider([5, 1.2, 0.3], [px, 0.6, pz - 1.65]);
  for (const z of [pz + 0.55, pz - 0.75]) {
    kit.box([2.4, 0.07, 0.42], [px, deck + 0.42, z], '#b07a48', 0.02);
    kit.box([2.4, 0.32, 0.05], [px, deck + 0.72, z - 0.22], '#b07a48', 0.02).rotation.x = -0.08;
    for (const s of [-1.05, 1.05]) kit.box([0.06, 0.42, 0.4], [px + s, deck + 0.21, z], DARK_WOOD);
  }
  for (const b of [-1.2, -0.4, 0.4, 1.2]) strand([px - 2.5, 2.9, pz + b], [px + 2.5, 2.9, pz + b], 0.3, 0.5);
  const leaf = kit.track(new SphereGeometry(1, 6, 4));
  for (let k = 0; k < 5; k++) {
    // The remainder shuffles the steps to 0, 3, 1, 4, 2, so the vines are 0.6, 0.9, 0.7, 1 and 0.8
    // long: uneven, yet the same on each build.
    const long = 0.6 + 0.1 * ((k * 3) % 5);
    const x = px - 2 + k;
    kit.cylinder(0.01, 0.01, long, [x, 2.95 - long / 2, pz + 1.72], '#3f6b3a');
    // Leaves alternate sides down the vine. Dividing by 6.5 puts the seventh at 6 / 6.5, about 92
    // percent of the length, so its centre stays just above the vine's end.
    for (let j = 0; j < 7; j++) {
      const made = kit.mesh(leaf, kit.material(j % 2 ? '#4d7f45' : '#3f6b3a'), [
        x + (j % 2 ? 0.05 : -0.05),
        2.92 - (j * long) / 6.5,
        pz + 1.73,
      ]);
      made.scale.set(0.07, 0.045, 0.02);
      made.rotation.z = j % 2 ? 0.7 : -0.7;
    }
  }
  lantern(px + 2.1, deck, pz + 1.4);
}

function picnic({ kit, lantern, strand, post }: CampTools) {
  const [wx, wz] = CAMPFIRE_PICNIC_TABLE;
  for (const b of [-0.29, 0, 0.29]) kit.box([2.1, 0.07, 0.27], [wx, 0.76, wz + b], '#a8733f', 0.015);
  for (const s of [-1, 1]) {
    kit.box([2.1, 0.06, 0.32], [wx, 0.44, wz + s * 0.8], '#a8733f', 0.015);
    // The turn has the opposite sign on each side, so the legs lean together at the top and spread
    // at the feet.
    for (const a of [-0.75, 0.75])
      kit.box([0.08, 0.86, 0.08], [wx + a, 0.38, wz + s * 0.38], DARK_WOOD).rotation.x = -s * 0.42;
  }
  for (const a of [-0.75, 0.75]) kit.box([0.07, 0.07, 1.8], [wx + a, 0.38, wz], DARK_WOOD);
  // Covers the table top only: it reaches 0.425 from the middle, and the benches begin at 0.64.
  kit.collider([2.1, 0.8, 0.85], [wx, 0.4, wz]);
  kit.contactShadow(wx, wz, 3, 2.6);
  // 0.795 is the top of the boards, 0.76 + 0.035. Passing undefined picks the root as parent and
  // makes room for the scale.
  lantern(wx + 0.5, 0.795, wz, undefined, 0.9);
  kit.box([0.24, 0.12, 0.18], [wx - 0.4, 0.855, wz], '#e9d9b5', 0.01);
  const corners: Vec3[] = [
    [wx - 1.9, 3, wz - 1.9],
    [wx + 1.9, 3, wz - 1.9],
    [wx + 1.9, 3, wz + 1.9],
  ];
  strand(corners[0] as Vec3, corners[1] as Vec3);
  strand(corners[1] as Vec3, corners[2] as Vec3);
  for (const [x, , z] of corners) post(x, 1.55, z, [0.1, 3.1, 0.1]);
}

function blanketSpot({ kit, checkCloth, cushionSeat, lantern }: CampTools) {
  const [kx, kz] = CAMPFIRE_BLANKET;
  checkCloth(kx, kz, [2.4, 1.7], ['#3c6b39', '#d9c25a']);
  cushionSeat(...(CAMPFIRE_SEATS[31] as Spot), '#2f8a5e');
  cushionSeat(...(CAMPFIRE_SEATS[32] as Spot), '#d9692c');
  kit.box([0.36, 0.32, 0.36], [kx + 0.5, 0.2, kz - 0.55], '#b07a48', 0.01);
  lantern(kx + 0.5, 0.36, kz - 0.55);
}

function hammocks({ kit, rope, strand }: CampTools) {
  for (const [j, { x, z, angle }] of CAMPFIRE_HAMMOCKS.entries()) {
    const [s, c] = [Math.sin(angle), Math.cos(angle)];
    const cloth = new PlaneGeometry(0.85, 2.3, 6, 18).rotateX(-QUARTER);
    const at = cloth.getAttribute('position');
    // u runs from -1 to 1 along the length and v across it. The long sag and the cross sag add up:
    // in the middle 0.38 + 0.1 = 0.48, which leaves the cloth 0.47 above level 0, as the group
    // hangs at 0.95.
    for (let i = 0; i < at.count; i++) {
      const [u, v] = [at.getZ(i) / 1.15, at.getX(i) / 0.425];
      at.setXYZ(i, at.getX(i) * (0.45 + 0.55 * u * u), -0.38 * (1 - u * u) - 0.1 * (1 - v * v), at.getZ(i));
    }
    cloth.computeVertexNormals();
    const map = kit.srgbTexture(64, 64, (context) => {
      for (let k = 0; k < 8; k++) {
        // Two colours for two hammocks: a third needs an entry here, and the strand below links
        // just the first pair.
        context.fillStyle = k % 2 ? '#e4e0d0' : (['#2f8a8a', '#d9692c'][j] as string);
        context.fillRect(k * 8, 0, 8, 64);
      }
    });
    const group = kit.group(x, z, angle, 0.95);
    kit.collider([0.7, 1, 2.3], [x, 0.5, z], angle);
    kit.mesh(
      cloth,
      kit.track(new MeshStandardMaterial({ map, side: DoubleSide, roughness: 1 })),
      [0, 0, 0],
      group,
    );
    for (const end of [-1, 1]) {
      const [tx, tz] = [x + end * 2 * s, z + end * 2 * c];
      kit.mesh(new CylinderGeometry(0.18, 0.26, 4.6, 12, 6, true), kit.material('#4b3122'), [tx, 2.3, tz]);
      kit.collider([0.5, 3, 0.5], [tx, 1.5, tz]);
      // The rope starts at the end of the cloth, 1.15 out at height 0.95, and ends 1.9 out, which
      // is inside the trunk that stands at 2.
      rope(x + end * 1.15 * s, 0.95, z + end * 1.15 * c, x + end * 1.9 * s, 1.5, z + end * 1.9 * c);
    }
    kit.contactShadow(x, z, 1.2, 2.6, angle);
  }
  const [a, b] = CAMPFIRE_HAMMOCKS as [
    { x: number; z: number; angle: number },
    { x: number; z: number; angle: number },
  ];
  strand(
    [a.x + 1.9 * Math.sin(a.angle), 3.3, a.z + 1.9 * Math.cos(a.angle)],
    [b.x - 1.9 * Math.sin(b.angle), 3.3, b.z - 1.9 * Math.cos(b.angle)],
    0.6,
  );
}

function hilltop({ kit, checkCloth, cushionSeat, logBench, lantern, ground }: CampTools) {
  const { x: hx, z: hz, height: top } = CAMPFIRE_HILL;
  checkCloth(hx, hz - 0.6, [2.2, 2.2], ['#ecebf3', '#203a8a']);
  for (const [i, colour] of ['#d9692c', '#2d63b3', '#2f8a5e', '#e2b53a'].entries())
    cushionSeat(...(CAMPFIRE_SEATS[35 + i] as Spot), colour);
  logBench(hx, hz + 2.6, 0, 2.2, 0.27, top + 0.27);

  const scope = kit.group(hx + 2.7, hz - 2.4, -2.4, top);
  for (let k = 0; k < 3; k++) {
    const turn = (k * 2 * Math.PI) / 3;
    const foot = new Vector3(0.6 * Math.sin(turn), 0, 0.6 * Math.cos(turn));
    const head = new Vector3(0, 1.25, 0);
    const leg = kit.cylinder(
      0.025,
      0.03,
      foot.distanceTo(head),
      foot.clone().add(head).multiplyScalar(0.5).toArray(),
      '#a0652e',
      scope,
    );
    // A cylinder stands along y, so this turns y into the direction from foot to head. Both
    // vectors must have length 1, hence normalize.
    leg.quaternion.setFromUnitVectors(new Vector3(0, 1, 0), head.clone().sub(foot).normalize());
  }
  kit.cylinder(0.07, 0.09, 0.14, [0, 1.27, 0], IRON, scope);
  const tube = new Group();
  tube.position.set(0, 1.42, 0);
  // Measured from upright: 1.57 - 0.85 = 0.72, so the tube points 0.85 radians above level,
  // towards the group's +z.
  tube.rotation.x = QUARTER - 0.85;
  scope.add(tube);
  kit.cylinder(0.085, 0.06, 1.1, [0, 0.1, 0], '#1d2a5a', tube);
  for (const [y, r] of [
    [0.63, 0.09],
    [0.2, 0.08],
    [-0.42, 0.068],
  ] as const)
    kit.cylinder(r, r, 0.04, [0, y, 0], '#e2a33a', tube);
  kit.cylinder(0.03, 0.03, 0.14, [0, -0.5, 0], IRON, tube);
  kit.cylinder(0.02, 0.02, 0.3, [0.1, -0.1, 0], IRON, tube);
  kit.collider([0.7, 1.5, 0.7], [hx + 2.7, 0.75, hz - 2.4]);

  for (const [dx, dz] of [
    [-2.1, -2],
    [2, 0.3],
    [-2.1, 1.4],
    [1.2, -2.9],
  ] as const)
    lantern(hx + dx, top, hz + dz);
  for (let k = 0; k < 6; k++) {
    const z = hz + 8.6 - 0.85 * k;
    // Compares the ground 0.3 on either side, so a rise of 0.3 gives atan(0.5) = 0.46 and a tilt
    // of 0.28. The factor 0.6 keeps the steps flatter than the hill.
    const slope = Math.atan((ground(hx, z - 0.3) - ground(hx, z + 0.3)) / 0.6);
    kit.box([1.5, 0.1, 0.22], [hx, ground(hx, z) + 0.04, z], '#6b4630', 0.02).rotation.x = 0.6 * slope;
  }
}

function shedYard({ kit }: CampTools) {
  // Half a turn makes the local +z side, with door and battens, face -z. A box turned by half
  // covers the same ground, so its collider needs no yaw.
  const shed = kit.group(-2.4, 20.2, Math.PI);
  kit.box([3.2, 1.9, 1.6], [0, 0.95, 0], '#a0703f', 0, shed);
  for (let k = 0; k < 5; k++) kit.box([3.22, 0.03, 0.03], [0, 0.3 + 0.34 * k, 0.8], '#5b3a24', 0, shed);
  kit.box([0.8, 1.5, 0.04], [0.8, 0.76, 0.81], '#6b4630', 0.01, shed);
  kit.box([3.6, 0.08, 2.2], [0, 2.05, 0], '#3c2c22', 0.01, shed).rotation.x = 0.18;
  kit.collider([3.4, 2, 1.8], [-2.4, 1, 20.2]);
  for (const [x, z, colour] of [
    [-0.2, 19.4, '#d9692c'],
    [0.45, 19.9, '#c94c34'],
  ] as const) {
    kit.cylinder(0.3, 0.3, 0.85, [x, 0.425, z], colour);
    for (const y of [0.2, 0.65]) kit.cylinder(0.308, 0.308, 0.05, [x, y, z], '#e7e2d4');
    kit.collider([0.6, 0.9, 0.6], [x, 0.45, z]);
  }
  // The second crate stands on the first: 0.6 + 0.45 / 2 = 0.825. The bands repeat the crate's
  // turn, since no group carries it.
  for (const [size, y, colour, turn] of [
    [0.6, 0.3, '#b9864e', 0],
    [0.45, 0.825, '#c9965e', 0.3],
  ] as const) {
    kit.box([size, size, size], [-4.4, y, 19.3], colour, 0.01).rotation.y = turn;
    for (const s of [-1, 1])
      kit.box(
        [size + 0.02, 0.06, size + 0.02],
        [-4.4, y + s * (size / 2 - 0.04), 19.3],
        '#8a6238',
      ).rotation.y = turn;
  }
  kit.collider([0.7, 1, 0.7], [-4.4, 0.5, 19.3]);
  const sign = kit.group(1.6, 15.2, 0.3);
  kit.box([0.09, 1.5, 0.09], [0, 0.75, 0], LIGHT_WOOD, 0.01, sign);
  for (const [y, turn] of [
    [1.3, 0.35],
    [1, -0.4],
    [0.72, 0.1],
  ] as const)
    kit.box([0.7, 0.16, 0.04], [0, y, 0.06], '#b98654', 0.01, sign).rotation.y = turn;
  kit.collider([0.3, 1.5, 0.3], [1.6, 0.75, 15.2]);
}

function scatteredThings({ kit, root, cut }: CampTools) {
  const pile = kit.group(4.3, -6.9, 0.55);
  const log = kit.track(new CylinderGeometry(0.17, 0.17, 1.1, 14).rotateX(QUARTER));
  [4, 3, 2].forEach((count, row) => {
    for (let k = 0; k < count; k++) {
      // Centres each row, so a row with one log less shifts by half a step and lies in the
      // hollows: 4 logs begin at -0.525, 3 at -0.35.
      const at: Vec3 = [(k - (count - 1) / 2) * 0.35, 0.17 + 0.3 * row, 0];
      kit.mesh(log, kit.material('#7a4b2c'), at, pile);
      // The discs sit 0.003 beyond the log's ends at 0.55 and show one side only, so the one at
      // the back is turned round.
      for (const s of [-1, 1]) cut(0.16, [at[0], at[1], s * 0.553], pile, [0, s > 0 ? 0 : Math.PI, 0]);
    }
  });
  const axe = new Group();
  axe.position.set(0.85, 0.42, 0.35);
  axe.rotation.z = 0.35;
  pile.add(axe);
  kit.box([0.04, 0.85, 0.03], [0, 0, 0], '#a0652e', 0.01, axe);
  kit.box([0.2, 0.12, 0.035], [-0.06, 0.36, 0], '#9aa3ab', 0.005, axe);
  kit.collider([1.8, 1, 1.4], [4.3, 0.5, -6.9], 0.55);

  kit.box([0.75, 0.45, 0.45], [-6.4, 0.225, 1.8], '#e0574e', 0.04);
  kit.box([0.79, 0.1, 0.49], [-6.4, 0.49, 1.8], '#f2efe8', 0.03);
  kit.collider([0.8, 0.6, 0.5], [-6.4, 0.3, 1.8]);

  // Lies flat with the neck along the local z. The layers rise in small steps so that none hides
  // the next: body up to 0.07, pale top to 0.078, sound hole to 0.083, neck to 0.095, strings at
  // 0.098.
  const guitar = kit.group(1.7, 6.1, 0.9, 0.05);
  for (const [z, r] of [
    [0, 0.24],
    [0.3, 0.18],
  ] as const) {
    const body = kit.cylinder(r, r, 0.1, [0, 0.02, z], '#7a4626', guitar);
    body.scale.z = 0.9;
    kit.cylinder(r - 0.012, r - 0.012, 0.01, [0, 0.073, z], '#d9a066', guitar).scale.z = 0.9;
  }
  kit.cylinder(0.055, 0.055, 0.004, [0, 0.081, 0.2], '#2a1d17', guitar);
  kit.box([0.055, 0.03, 0.72], [0, 0.08, 0.72], '#33231a', 0, guitar);
  kit.box([0.09, 0.03, 0.16], [0, 0.08, 1.14], '#33231a', 0, guitar);
  for (let k = 0; k < 6; k++)
    kit.box([0.002, 0.002, 1.15], [-0.02 + 0.008 * k, 0.098, 0.5], '#d9d2c2', 0, guitar);
  kit.contactShadow(1.7, 6.1, 1.4, 0.6, 0.9);

  for (const [i, colour] of ['#3a6a3a', '#c23b3b', '#2a4f9c'].entries())
    kit.box([0.32, 0.06, 0.24], [-2.3, 0.03 + 0.06 * i, 6.3], colour, 0.02, root, true).rotation.y = 0.2 * i;

  // The sweep of 0.6 pi goes a little past the equator, so the cap's rim curls in under it.
  const cap = kit.track(new SphereGeometry(1, 14, 7, 0, 2 * Math.PI, 0, Math.PI * 0.6));
  const stem = kit.track(new CylinderGeometry(0.03, 0.04, 0.16, 8));
  for (const [x, z, s] of [
    [-6.5, -4.6, 1],
    [7.8, 4.2, 0.8],
    [-8.4, 13.2, 1.2],
    [11.5, -5.5, 0.9],
    [-11, -2.5, 1],
    [5.2, 10.4, 0.8],
    [-3.8, -14.6, 1],
  ] as const)
    for (let k = 0; k < 3; k++) {
      const [mx, mz] = [x + 0.22 * k * s, z + 0.18 * s * (k % 2)];
      kit.mesh(stem, kit.material('#efe6d2'), [mx, 0.08 * s, mz]).scale.setScalar(s);
      kit.mesh(cap, kit.material('#d24a3a'), [mx, 0.145 * s, mz]).scale.set(0.1 * s, 0.07 * s, 0.1 * s);
    }

  layBoulders(kit);
}
