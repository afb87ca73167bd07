import { Animal, bone, gait, type Leg, type Limb, rest } from '../toolkit/animal';
import { hit, union } from '../toolkit/field';
import { mirror, placed, turned } from '../toolkit/frame';
import { colour } from '../toolkit/shade';
import { ball, egg, limb, ring, tube } from '../toolkit/shapes';

const ORANGE = '#f58a2c';
const BLUE = '#4c8fd6';

const limbs: Limb[] = [
  bone('Body', undefined, [0, 0.1, -0.03], [0, 0.11, 0.03], 0.07),
  bone('Neck', 'Body', [0, 0.135, 0.04], [0, 0.17, 0.052], 0.038),
  bone('Head', 'Neck', [0, 0.185, 0.056], [0, 0.225, 0.062], 0.052),
  bone('Tail', 'Body', [0, 0.125, -0.095], [0, 0.15, -0.135], 0.02),
];
for (const [mark, x] of [
  ['L', 1],
  ['R', -1],
] as const)
  limbs.push(
    bone(`Wing${mark}`, 'Body', [0.064 * x, 0.125, 0.02], [0.078 * x, 0.105, -0.06], 0.018),
    bone(`Thigh${mark}`, 'Body', [0.03 * x, 0.066, 0], [0.031 * x, 0.04, 0.004], 0.008),
    bone(`Shin${mark}`, `Thigh${mark}`, [0.031 * x, 0.04, 0.004], [0.031 * x, 0.012, 0], 0.007),
    bone(`Foot${mark}`, `Shin${mark}`, [0.031 * x, 0.012, 0], [0.034 * x, 0.005, 0.035], 0.009),
  );
const figure = new Animal('Duck', { name: 'Main', colour: colour('#ffd24a') }, limbs, 0.006);

const skull = union(
  0.02,
  egg([0, 0.222, 0.058], [0.056, 0.052, 0.053]),
  mirror(egg([0.024, 0.208, 0.074], [0.027, 0.024, 0.026])),
);
const torso = union(
  0.03,
  egg([0, 0.1, -0.012], [0.07, 0.061, 0.083]),
  egg([0, 0.112, 0.034], [0.057, 0.056, 0.045]),
  limb([0, 0.125, 0.034], [0, 0.19, 0.054], 0.043, 0.034),
  // A tail that turns up.
  tube(
    [
      [0, 0.112, -0.065],
      [0, 0.132, -0.108],
      [0, 0.162, -0.134],
    ],
    [0.038, 0.024, 0.006],
    0.02,
  ),
);
// Three feathers at the end of each wing.
const wing = placed(
  union(
    0.007,
    egg([0, 0.004, 0.004], [0.012, 0.034, 0.046]),
    ...[0, 1, 2].map((i) =>
      limb([0, 0.016 - i * 0.017, -0.022], [0.004, 0.024 - i * 0.019, -0.062 + i * 0.011], 0.0125, 0.0075),
    ),
  ),
  turned([0.071, 0.108, 0.006], 0.12, -0.14, 0.1),
);
const tuft = union(
  0.004,
  tube(
    [
      [0, 0.268, 0.056],
      [0, 0.292, 0.05],
      [0.003, 0.302, 0.034],
    ],
    [0.009, 0.0065, 0.0025],
    0.006,
  ),
  tube(
    [
      [0, 0.268, 0.048],
      [-0.004, 0.286, 0.036],
      [-0.005, 0.29, 0.022],
    ],
    [0.008, 0.0055, 0.0025],
    0.006,
  ),
);
const body = union(0.008, union(0.018, torso, skull), tuft);
const whole = union(0.004, body, mirror(wing));
figure.world = whole;
figure.fur(whole, { cell: 0.0028, triangles: 4300 }, [
  ['#fff3c9', egg([0, 0.075, 0.06], [0.045, 0.055, 0.042])],
]);

const beak = union(
  0.004,
  egg([0, 0.2105, 0.117], [0.0245, 0.0088, 0.0255]),
  egg([0, 0.2165, 0.108], [0.017, 0.0115, 0.018]),
  // Open a little: it has something to say.
  placed(egg([0, 0, 0], [0.0185, 0.005, 0.0195]), turned([0, 0.1985, 0.109], 0.16, 0, 0)),
);
figure.detail(ORANGE, beak, { cell: 0.002, triangles: 620, fold: 0.7 }, 'Head');
const foot = (x: number) =>
  union(
    0.005,
    limb([0.031 * x, 0.062, 0.001], [0.031 * x, 0.012, 0], 0.0085, 0.0065),
    ...[-0.34, 0, 0.34].map((turn) =>
      limb(
        [0.031 * x, 0.0085, 0],
        [(0.033 + Math.sin(turn) * 0.04) * x, 0.0052, Math.cos(turn) * 0.04],
        0.0062,
        0.0052,
      ),
    ),
    egg([0.033 * x, 0.0055, 0.019], [0.0125, 0.0035, 0.0155]),
  );
figure.detail(ORANGE, union(0.001, foot(1), foot(-1)), { cell: 0.002, triangles: 900, fold: 0.6 });
figure.eyes(hit(skull, [0.029, 0.229, 0.3], [0, 0, -1]), 1.2);

// A sailor's bow.
const bowAt = hit(torso, [0, 0.158, 0.3], [0, 0, -1]);
figure.detail(
  BLUE,
  union(
    0.003,
    ring([0, 0.166, 0.048], [0.0405, 0.0405], 0.0062, -0.25),
    ball([0, bowAt[1], bowAt[2] + 0.004], 0.0075),
    mirror(
      union(
        0.004,
        placed(
          egg([0.0155, 0, 0], [0.0145, 0.0115, 0.0055]),
          turned([0, bowAt[1], bowAt[2] + 0.004], 0, 0.3, 0.25),
        ),
        placed(
          egg([0.011, -0.015, 0], [0.0062, 0.0145, 0.0035]),
          turned([0, bowAt[1], bowAt[2] + 0.003], 0.2, 0.2, 0.4),
        ),
      ),
    ),
  ),
  { cell: 0.0022, triangles: 900, fold: 0.7 },
  'Neck',
);

const waddle: Leg[] = (['L', 'R'] as const).map((mark, i) => ({
  upper: `Thigh${mark}`,
  lower: `Shin${mark}`,
  paw: `Foot${mark}`,
  lands: i / 2,
}));
// Its height here by its height in the app.
const PACE = 0.302 / 0.29;
const flap = (open: number) => ({
  WingL: [0, 0, open] as [number, number, number],
  WingR: [0, 0, -open] as [number, number, number],
});
const step = { ground: 0.6, droop: 0.5, bounce: 0.004 };
figure.clips = [
  rest(figure.bones, 'Idle', 'Body', 'Head', ['Tail'], 0.3),
  gait(figure.bones, waddle, 'Body', ['Tail'], 'Head', {
    name: 'Walk',
    seconds: 0.42,
    speed: PACE * 0.16,
    lift: 0.014,
    ...step,
    more: (share) => ({
      Neck: [0.1 * Math.sin(share * Math.PI * 4), 0, 0.1 * Math.sin(share * Math.PI * 2)],
      ...flap(0.05),
    }),
  }),
  gait(figure.bones, waddle, 'Body', ['Tail'], 'Head', {
    name: 'Run',
    seconds: 0.3,
    speed: PACE * 0.75,
    lift: 0.016,
    ...step,
    ground: 0.18,
    more: (share) => ({ Neck: [0.25, 0, 0], ...flap(0.75 + 0.45 * Math.sin(share * Math.PI * 4)) }),
  }),
];

export default figure.model('duck', { armature: 'AnimalArmature' });
