/*
 * Builds a confetti cannon on a tripod and gives its group a way to be fired. The stand is placed
 * straight in the group, while the tilted barrel is a group of its own, so its parts are laid out
 * along an upright y axis and lean together. An empty object at the mouth is kept for the fire
 * function stored in userData, which hands it to fireConfetti when called. Seeded random numbers
 * fix the scraps in the mouth and on the floor, so a rebuild at the same place looks the same.
 */
import { CylinderGeometry, Group, Object3D, PlaneGeometry, TorusGeometry, Vector3 } from 'three';
import { linearFade } from '@/core/three/paint';
import { seededRandom } from '@/core/three/random';
import { GOLD } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import { CONFETTI_COLORS, fireConfetti } from '../tools/fireConfetti';
import type { Piece } from '../tools/types';

const UP = new Vector3(0, 1, 0);

export const confettiCannon: Piece = (den) => (group, item, colour) => {
  const { box, cachedGeometry, cylinder, finish, knob, mesh, metal, metalBox, ownMaterial, shade } = den;
  const steel = metal('#9aa1ab', 0.35);
  const strut = (from: Vector3, to: Vector3, radius: number) => {
    // The clone matters: sub changes its vector in place, and the shared hub would drift with each
    // leg.
    const way = to.clone().sub(from);
    // Rounding to a thousandth keeps tiny float differences from making new cache keys, so equal
    // legs share one geometry.
    const long = Math.round(way.length() * 1000) / 1000;
    const made = mesh(
      cachedGeometry(`strut ${radius} ${long}`, () => new CylinderGeometry(radius, radius, long, 10)),
      steel,
      [0, 0, 0],
      group,
    );
    // A cylinder is centred on its own origin, so it goes to the midpoint. This must come before
    // normalize below, which shortens way to length 1 in place.
    made.position.copy(from).addScaledVector(way, 0.5);
    made.quaternion.setFromUnitVectors(UP, way.normalize());
  };
  const hub = new Vector3(0, 0.62, 0);
  for (let k = 0; k < 3; k++) {
    const angle = 0.5 + (k / 3) * Math.PI * 2;
    const foot = new Vector3(0.245 * Math.sin(angle), 0.02, 0.245 * Math.cos(angle));
    strut(hub, foot, 0.012);
    // The brace meets the leg 42% of the way up: 0.02 + 0.42 * 0.6 = 0.272, almost level with its
    // start at 0.28. The foot is cloned because lerp would move it before the rubber foot below
    // reads it.
    strut(new Vector3(0, 0.28, 0), foot.clone().lerp(hub, 0.42), 0.006);
    cylinder(0.02, 0.026, 0.03, [foot.x, 0.015, foot.z], '#141416', group);
  }
  den.metalCylinder(0.012, 0.4, [0, 0.43, 0], '#9aa1ab', 0.35, group);
  den.metalCylinder(0.04, 0.05, [0, 0.62, 0], '#9aa1ab', 0.35, group);
  for (const x of [-0.095, 0.095]) {
    metalBox([0.012, 0.13, 0.05], [x, 0.68, 0], '#9aa1ab', 0.35, group);
    const nut = den.metalCylinder(0.022, 0.018, [x * 1.14, 0.69, 0], GOLD, 0.25, group);
    // Cylinders stand along y; a quarter turn about z points the nut along x, through the side
    // plate.
    nut.rotation.z = Math.PI / 2;
  }
  metalBox([0.2, 0.012, 0.05], [0, 0.62, 0], '#9aa1ab', 0.35, group);

  const barrel = new Group();
  barrel.position.set(0, 0.68, 0);
  // A positive turn about x leans the top of the barrel towards +z, here by about 45 degrees.
  barrel.rotation.x = 0.78;
  group.add(barrel);
  // Pairs of radius and height, from the closed rear end up the outside to the lip at 0.62, then
  // back down the inside to give the mouth a visible thickness.
  const pipe = turned([
    [0, -0.18],
    [0.05, -0.175],
    [0.066, -0.15],
    [0.07, -0.1],
    [0.066, 0.02],
    [0.064, 0.44],
    [0.07, 0.54],
    [0.088, 0.61],
    [0.09, 0.62],
    [0.083, 0.62],
    [0.066, 0.54],
    [0.058, 0.5],
  ]);
  mesh(pipe, metal('#d5dae2', 0.3), [0, 0, 0], barrel);
  const label = ownMaterial('polish');
  label.map = den.srgbTexture(1024, 512, (context) => {
    // Four times finer pixels, so paintLabel can work on a 256 x 128 field.
    context.scale(4, 4);
    paintLabel(context, colour, shade(colour, 0.7));
  });
  const sleeve = mesh(new CylinderGeometry(0.0665, 0.0685, 0.3, 36, 1, true), label, [0, 0.22, 0], barrel);
  // The words look up, where people stand.
  sleeve.rotation.y = -Math.PI / 2;
  for (const y of [0.05, 0.39, -0.11])
    mesh(
      cachedGeometry('cannon ring', () => new TorusGeometry(0.07, 0.008, 8, 32)),
      finish('plain', '#141416'),
      [0, y, 0],
      barrel,
    ).rotation.x = Math.PI / 2;
  mesh(
    cachedGeometry('cannon mouth', () => new TorusGeometry(0.087, 0.007, 8, 36)),
    metal('#dfe3e8', 0.1),
    [0, 0.62, 0],
    barrel,
  ).rotation.x = Math.PI / 2;
  // A dark disc closes the bore just below the scraps, which start at 0.566.
  cylinder(0.07, 0.07, 0.008, [0, 0.555, 0], '#1a1612', barrel);
  const load = seededRandom(3);
  for (let n = 0; n < 46; n++) {
    // The square root spreads scraps evenly over the disc; without it they would crowd at the
    // centre.
    const [far, angle] = [0.066 * Math.sqrt(load()), 6.28 * load()];
    const scrap = box(
      [0.022, 0.0015, 0.012],
      [far * Math.cos(angle), 0.566 + 0.016 * load(), far * Math.sin(angle)],
      CONFETTI_COLORS[n % 6] as string,
      0,
      barrel,
    );
    scrap.rotation.set(load() - 0.5, 3 * load(), load() - 0.5);
  }
  // The dial and needle that follow sit a little further out along x, so that neither is buried in
  // the gold case, whose face is at 0.086.
  const gauge = cylinder(0.028, 0.028, 0.016, [0.078, -0.04, 0], GOLD, barrel);
  gauge.material = metal(GOLD, 0.28);
  gauge.rotation.z = Math.PI / 2;
  cylinder(0.023, 0.023, 0.002, [0.0868, -0.04, 0], '#f2e9d2', barrel).rotation.z = Math.PI / 2;
  box([0.002, 0.018, 0.003], [0.0885, -0.034, 0.003], '#d8362b', 0, barrel).rotation.x = 0.6;
  box([0.02, 0.06, 0.016], [0, -0.06, -0.085], '#d8362b', 0.006, barrel).rotation.x = -0.3;
  metalBox([0.008, 0.1, 0.006], [0, -0.06, -0.112], '#9aa1ab', 0.35, barrel);
  knob(barrel, [0, -0.19, 0], 0.022);

  const muzzle = new Object3D();
  // Just beyond the lip at 0.62. As a child of the barrel it takes on the tilt and the place of
  // the whole piece.
  muzzle.position.y = 0.64;
  barrel.add(muzzle);
  group.userData.fire = () => fireConfetti(den, muzzle);

  // The seed comes from the place in the room: x = 1 and z = 2 give 17 + 10 + 9 = 36. Another spot
  // usually gets another litter.
  const last = seededRandom(Math.round(17 * item.x + 5 * item.z + 9));
  for (let k = 0; k < 16; k++) {
    const [far, angle] = [0.22 + 0.5 * last(), 6.28 * last()];
    // The plane is laid flat in the geometry itself, so that the turn about y below spins it on
    // the floor instead of standing it up.
    const scrap = mesh(
      cachedGeometry('scrap', () => new PlaneGeometry(0.045, 0.028).rotateX(-Math.PI / 2)),
      finish('plain', CONFETTI_COLORS[k % 6] as string),
      [far * Math.cos(angle), 0.004 + 0.0002 * k, far * Math.sin(angle)],
      group,
    );
    scrap.rotation.y = 3 * last();
    scrap.castShadow = false;
  }
};

function paintLabel(context: CanvasRenderingContext2D, colour: string, dark: string) {
  // Both ends have the same colour, so no seam shows where the label meets itself round the
  // barrel.
  context.fillStyle = linearFade(
    context,
    [0, 0, 256, 0],
    [
      [0, colour],
      [0.5, dark],
      [1, colour],
    ],
  );
  context.fillRect(0, 0, 256, 128);
  context.fillStyle = '#ffd23f';
  for (const y of [0, 118]) context.fillRect(0, y, 256, 10);
  context.fillStyle = '#ffffff';
  context.font = '800 25px system-ui, sans-serif';
  context.textAlign = 'center';
  context.textBaseline = 'middle';
  // Twice round the barrel, and read along it: from any side somebody sees the whole word.
  for (const x of [64, 192]) {
    context.save();
    context.translate(x, 64);
    context.rotate(-Math.PI / 2);
    // After the quarter turn, the first factor runs along the barrel and the second round it. The
    // widest text allowed, 160 * 0.62 = 99, fits the 108 between the yellow bands.
    context.scale(0.62, 1.6);
    context.fillText('CONFETTI', 0, 1, 160);
    context.restore();
  }
  context.fillStyle = '#ffd23f';
  for (const [x, y] of [
    [6, 34],
    [128, 34],
    [6, 94],
    [128, 94],
  ] as const) {
    context.beginPath();
    // Seven radians is more than a full turn, so the circle closes.
    context.arc(x, y, 5, 0, 7);
    context.fill();
  }
}
