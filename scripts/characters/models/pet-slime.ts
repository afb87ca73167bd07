import { Animal, bone } from '../toolkit/animal';
import { clip } from '../toolkit/clips';
import { hit, outward, union } from '../toolkit/field';
import { facing, mirror, placed, turned } from '../toolkit/frame';
import { colour } from '../toolkit/shade';
import { ball, egg, loft, tube } from '../toolkit/shapes';
import type { Vec3 } from '../toolkit/vector';

// It has no legs: its bones lie in layers, and their distance makes it tall or flat.
const layers = [
  bone('Foot', undefined, [0, 0.01, 0], [0, 0.012, 0.001], 0.095),
  bone('Belly', 'Foot', [0, 0.07, 0], [0, 0.072, 0.001], 0.08),
  bone('Tip', 'Belly', [0, 0.15, 0], [0, 0.152, 0.001], 0.04),
];
const jelly = { name: 'Main', colour: colour('#6ed3b4'), roughness: 0.28 };
const figure = new Animal('Slime', jelly, layers, 0.022);

const drop = loft(
  [
    [0, 0.1, 0.1],
    [0.014, 0.11, 0.108],
    [0.045, 0.112, 0.108],
    [0.085, 0.102, 0.098],
    [0.12, 0.08, 0.077],
    [0.148, 0.045, 0.044],
    [0.16, 0.02, 0.02],
  ],
  { round: 0.012 },
);
const curl = tube(
  [
    [0, 0.135, 0],
    [0, 0.162, -0.002],
    [0.006, 0.182, -0.004],
    [0.021, 0.189, -0.002],
  ],
  [0.04, 0.021, 0.0135, 0.0085],
  0.02,
);
// What runs down at the rim.
const drips = Array.from({ length: 7 }, (_, i) => {
  const turn = (i / 7) * Math.PI * 2 + 0.45 + 0.2 * Math.sin(i * 2.4);
  return egg(
    [Math.sin(turn) * 0.099, 0.0115, Math.cos(turn) * 0.097],
    [0.022 + 0.006 * Math.sin(i * 1.7), 0.0125, 0.022],
  );
});
const body = union(0.018, drop, curl, ...drips);
figure.world = body;
figure.fur(body, { cell: 0.0032, triangles: 3200 });

const face = (x: number, y: number) => hit(body, [x, y, 0.4], [0, 0, -1]);
const eyeAt = face(0.04, 0.082);
const eyes = mirror(placed(egg([0, 0, 0], [0.0145, 0.019, 0.0065]), turned(eyeAt, -0.25, 0.32, 0)));
figure.detail('#243b42', eyes, { cell: 0.0024, triangles: 380 }, 'Belly');
const glint = (x: number) =>
  union(
    0.001,
    ball(hit(eyes, [x + 0.0045, eyeAt[1] + 0.0075, 0.4], [0, 0, -1]), 0.005),
    ball(hit(eyes, [x - 0.0045, eyeAt[1] - 0.0075, 0.4], [0, 0, -1]), 0.0025),
  );
// The shine of its wet skin.
const shineAt = (x: number, y: number, r: Vec3, lean: number) => {
  const on = face(x, y);
  return placed(egg([0, 0, 0], r), facing(on, outward(body, on), lean));
};
figure.detail(
  '#ffffff',
  union(
    0.001,
    glint(eyeAt[0]),
    glint(-eyeAt[0]),
    shineAt(-0.047, 0.125, [0.0065, 0.014, 0.0022], -0.75),
    shineAt(-0.066, 0.106, [0.0045, 0.005, 0.0022], -0.5),
  ),
  { cell: 0.0015, triangles: 520 },
  'Belly',
);
figure.detail(
  '#ff9fb5',
  mirror(placed(egg([0, 0, 0], [0.0125, 0.0075, 0.003]), turned(face(0.065, 0.06), -0.1, 0.6, 0))),
  { cell: 0.002, triangles: 200 },
  'Belly',
);
figure.detail(
  '#243b42',
  tube(
    (
      [
        [-0.0125, 0.0615],
        [-0.0068, 0.0565],
        [0, 0.0548],
        [0.0068, 0.0565],
        [0.0125, 0.0615],
      ] as const
    ).map(([x, y]) => face(x, y)),
    [0.0018, 0.0023, 0.0024, 0.0023, 0.0018],
    0.001,
  ),
  { cell: 0.0014, triangles: 300 },
  'Belly',
);

/** `tall` is by how many metres it stretches, `off` how high it leaps. */
const stretched = (tall: number, off = 0, sway = 0) => ({
  move: { Foot: [0, off, 0], Belly: [0, tall * 0.45, 0], Tip: [0, tall * 0.55, 0] } as Record<string, Vec3>,
  turn: { Belly: [0, 0, sway * 0.5], Tip: [sway * 0.4, 0, sway] } as Record<string, Vec3>,
});
const TURN = Math.PI * 2;
const hop = (name: string, seconds: number, high: number) =>
  clip(figure.bones, {
    name,
    seconds,
    rate: 24,
    pose: (_, share) => {
      // Flat before and after the leap, tall on its way up.
      const off = Math.max(0, Math.sin(share * TURN)) * high;
      return stretched(-0.03 * Math.cos((share - 0.85) * TURN) + 0.006, off, 0.06 * Math.sin(share * TURN));
    },
  });
figure.clips = [
  clip(figure.bones, {
    name: 'Idle',
    seconds: 4,
    rate: 10,
    pose: (t) => stretched(0.008 * Math.sin((t / 2) * TURN), 0, 0.09 * Math.sin((t / 4) * TURN)),
  }),
  hop('Walk', 0.6, 0.022),
  hop('Run', 0.42, 0.05),
];

export default figure.model('slime', { armature: 'AnimalArmature' });
