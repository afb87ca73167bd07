/*
 * Builds a longcase clock from the feet up: plinth, hollow trunk, hood with dial, crest and
 * finials. The hands and the pendulum are groups with their origin at the pivot, so turning a
 * group swings the part. Once they exist they are set to the present time and stored in
 * userData.clockwork, where code that holds the group can find them. The fixed parts are placed in
 * the group's own coordinates.
 */
import { CircleGeometry, Group, Shape, TorusGeometry } from 'three';
import { GOLD } from '@/rooms/three/metals';
import { arch, cutOut, panes, turned } from '@/rooms/three/shapes';
import { paintClockDial } from '../painters/clockDial';
import { type Clockwork, setClockwork } from '../tools/clockwork';
import type { DenTools, Piece } from '../tools/types';

const BRASS = GOLD;
/**
 * Centre of the dial; the hood, columns, face, glass and hands are all placed from it and move
 * together.
 */
const DIAL_HEIGHT = 1.78;

export const grandfatherClock: Piece = (den) => (group, _item, colour) => {
  const { cachedGeometry, finish, glass, mesh, metal, metalBox, shade, woodBox } = den;
  const trim = shade(colour, 0.75);
  const wood = shade(colour, 1.15);
  // Each pair is a radius and a height, from the floor up.
  const foot = cachedGeometry('clock foot', () =>
    turned([
      [0.022, 0],
      [0.038, 0.014],
      [0.04, 0.03],
      [0.026, 0.05],
    ]),
  );
  for (const x of [-0.25, 0.25])
    for (const z of [-0.14, 0.14]) mesh(foot, finish('wood', trim), [x, 0, z], group);
  woodBox([0.6, 0.03, 0.4], [0, 0.062, 0], trim, group, 0.008);
  woodBox([0.58, 0.2, 0.37], [0, 0.17, 0], wood, group);
  den.panelDoor(group, 0.5, 0.15, [0, 0.17, 0.186], wood, 0.035);
  woodBox([0.56, 0.028, 0.38], [0, 0.284, 0], trim, group, 0.01);

  // The trunk is a real box, so that the pendulum swings inside it.
  woodBox([0.44, 1.2, 0.02], [0, 0.89, -0.14], '#1d120b', group);
  for (const x of [-0.205, 0.205]) woodBox([0.03, 1.2, 0.3], [x, 0.89, 0], wood, group);
  // The stiles leave an opening 0.32 wide, from -0.16 to 0.16. The rails below end at 0.45 and
  // begin at 1.37, so it is 0.92 high; the brass edging and the lower pane are sized to it.
  for (const side of [-1, 1]) woodBox([0.06, 1.2, 0.024], [side * 0.19, 0.89, 0.148], wood, group);
  for (const [y, height] of [
    [0.37, 0.16],
    [1.43, 0.12],
  ] as const)
    woodBox([0.33, height, 0.024], [0, y, 0.148], wood, group);
  for (const x of [-0.157, 0.157]) metalBox([0.008, 0.92, 0.01], [x, 0.91, 0.162], BRASS, 0.25, group);
  for (const y of [0.452, 1.368]) metalBox([0.32, 0.008, 0.01], [0, y, 0.162], BRASS, 0.25, group);
  metalBox([0.014, 0.028, 0.006], [0.19, 0.92, 0.163], BRASS, 0.25, group);
  woodBox([0.5, 0.035, 0.35], [0, 1.512, 0], trim, group, 0.012);

  woodBox([0.52, 0.5, 0.32], [0, DIAL_HEIGHT, -0.008], wood, group);
  for (const x of [-0.252, 0.252]) column(den, group, x, trim);
  // From here the front is layered by small steps in z: door to 0.16, face 0.163, bezel 0.164,
  // hour hand 0.17, minute hand 0.175, glass 0.186. A part moved past its neighbour would vanish
  // behind it or cut through it.
  woodBox([0.47, 0.47, 0.012], [0, DIAL_HEIGHT, 0.154], shade(colour, 0.45), group);
  const face = den.ownMaterial('plain');
  face.map = den.srgbTexture(512, 512, paintClockDial);
  mesh(
    cachedGeometry('clock dial', () => new CircleGeometry(0.205, 48)),
    face,
    [0, DIAL_HEIGHT, 0.163],
    group,
  ).castShadow = false;
  mesh(
    cachedGeometry('clock bezel', () => new TorusGeometry(0.21, 0.012, 8, 48)),
    metal(BRASS, 0.25),
    [0, DIAL_HEIGHT, 0.164],
    group,
  );
  // Brass leaves fill the corners between the round face and its square door.
  for (const x of [-1, 1])
    for (const y of [-1, 1])
      den.ellipsoid(
        [x * 0.195, DIAL_HEIGHT + y * 0.195, 0.161],
        [0.026, 0.012, 0.004],
        BRASS,
        group,
      ).rotation.z = x * y * (Math.PI / 4);

  woodBox([0.6, 0.03, 0.4], [0, 2.045, 0], trim, group, 0.01);
  woodBox([0.57, 0.025, 0.37], [0, 2.072, 0], wood, group);
  mesh(
    cachedGeometry('clock crest', () => cutOut(arch(0.56, 0.18, 0.13), 0.34, 0.012, 14)),
    finish('wood', wood),
    [0, 2.084, 0],
    group,
  );
  mesh(
    cachedGeometry('clock crest rim', () => cutOut(arch(0.4, 0.12, 0.085), 0.02, 0.006, 12)),
    finish('wood', trim),
    [0, 2.1, 0.168],
    group,
  );
  metalBox([0.034, 0.034, 0.008], [0, 2.155, 0.18], BRASS, 0.25, group).rotation.z = Math.PI / 4;
  // The profile ends at radius 0, which closes the tip.
  const finial = cachedGeometry('finial', () =>
    turned(
      [
        [0.026, 0],
        [0.03, 0.012],
        [0.012, 0.026],
        [0.012, 0.034],
        [0.034, 0.062],
        [0.026, 0.092],
        [0.008, 0.112],
        [0.006, 0.14],
        [0, 0.165],
      ],
      20,
      20,
    ),
  );
  // The middle finial starts at 2.262, a hair below the crest's top at 2.084 + 0.18, so that no
  // gap shows.
  for (const [x, y, size] of [
    [-0.25, 2.085, 0.8],
    [0.25, 2.085, 0.8],
    [0, 2.262, 1],
  ] as const)
    mesh(finial, metal(BRASS, 0.25), [x, y, 0.1], group).scale.setScalar(size);

  // The trunk pane and the dial pane share one geometry that already holds their positions, hence
  // the mesh at the origin.
  const clear = mesh(
    cachedGeometry('clock glass', () =>
      panes([
        [
          [0.31, 0.91, 0.003],
          [0, 0.91, 0.158],
        ],
        [
          [0.4, 0.4, 0.003],
          [0, DIAL_HEIGHT, 0.186],
        ],
      ]),
    ),
    glass('#e8f2ff', 0.07),
    [0, 0, 0],
    group,
  );
  // Shadow maps treat a transparent mesh as solid, so the panes would darken the dial and pendulum
  // behind them.
  clear.castShadow = false;
  const clockwork: Clockwork = {
    hour: hand(den, group, 0.11, 0.016, 0.17),
    minute: hand(den, group, 0.16, 0.011, 0.175),
    pendulum: pendulum(den, group),
  };
  // Gives hands and pendulum a proper pose from the start, before anything else moves them.
  setClockwork(clockwork, new Date(), 0.25);
  group.userData.clockwork = clockwork;
};

function column(
  { cachedGeometry, finish, mesh, metalCylinder }: DenTools,
  group: Group,
  x: number,
  wood: string,
) {
  const shaft = cachedGeometry('clock column', () =>
    turned(
      [
        [0.02, 0],
        [0.022, 0.05],
        [0.013, 0.08],
        [0.019, 0.21],
        [0.013, 0.35],
        [0.022, 0.38],
        [0.02, 0.43],
      ],
      16,
      18,
    ),
  );
  // The shaft is 0.43 high and grows from its foot, so starting 0.215 below the dial's centre puts
  // its middle level with the dial.
  mesh(shaft, finish('wood', wood), [x, DIAL_HEIGHT - 0.215, 0.155], group);
  for (const y of [-0.232, 0.232])
    metalCylinder(0.026, 0.03, [x, DIAL_HEIGHT + y, 0.155], BRASS, 0.25, group);
}

/** Named, so that the room's merge leaves it free to turn. */
function moving(den: DenTools, part: Group, name: string) {
  // The names go on what batch returns, so a part has to be complete first; hand and pendulum
  // therefore call this last.
  for (const made of den.batch(() => false, part)) made.name = name;
  return part;
}

/**
 * Draws a hand that points straight up from its pivot, with a short tail of 0.12 of its length
 * below.
 */
function hand(den: DenTools, group: Group, length: number, width: number, z: number) {
  const part = new Group();
  part.position.set(0, DIAL_HEIGHT, z);
  group.add(part);
  const outline = new Shape();
  outline.moveTo(0, -0.12 * length);
  // Factors of width and length, up one side and down the other. The width counts from the middle
  // line: the hour hand reaches 0.016 to either side at y 0.073 and comes to a point at 0.11.
  for (const [x, y] of [
    [0.35, 0],
    [0.35, 0.55],
    [1, 0.66],
    [0, 1],
    [-1, 0.66],
    [-0.35, 0.55],
    [-0.35, 0],
  ] as const)
    outline.lineTo(x * width, y * length);
  // The cached name tells hands apart by length alone, so a hand with another outline needs a
  // length of its own.
  den.mesh(
    den.cachedGeometry(`clock hand ${length}`, () => cutOut(outline, 0.003, 0.0008, 1)),
    den.material('#0e0b08'),
    [0, 0, 0],
    part,
  );
  den.metalCylinder(0.011, 0.008, [0, 0, 0.002], BRASS, 0.25, part).rotation.x = Math.PI / 2;
  return moving(den, part, 'clock-hand');
}

function pendulum(den: DenTools, group: Group) {
  const part = new Group();
  part.position.set(0, 1.28, 0.03);
  group.add(part);
  // A rod of 0.66 centred at -0.33 has its upper end on the pivot and its lower end in the bob.
  den.metalCylinder(0.006, 0.66, [0, -0.33, 0], BRASS, 0.25, part);
  den.ellipsoid([0, -0.66, 0], [0.075, 0.075, 0.018], '#e6d3a0', part).material = den.metal('#f0dfb4', 0.2);
  den.mesh(
    den.cachedGeometry('pendulum rim', () => new TorusGeometry(0.074, 0.007, 8, 32)),
    den.metal(BRASS, 0.25),
    [0, -0.66, 0],
    part,
  );
  // The weights hang in the clock's group and not in the swinging part, so they stay still, 0.08
  // behind the rod.
  for (const [x, y] of [
    [-0.105, 1.0],
    [0.105, 0.88],
  ] as const) {
    den.metalCylinder(0.032, 0.26, [x, y, -0.05], BRASS, 0.25, group);
    den.metalCylinder(0.036, 0.016, [x, y + 0.13, -0.05], '#dfe3e8', 0.2, group);
    den.metalCylinder(0.003, 1.42 - y - 0.13, [x, (1.42 + y + 0.13) / 2, -0.05], '#dfe3e8', 0.2, group);
  }
  return moving(den, part, 'clock-pendulum');
}
