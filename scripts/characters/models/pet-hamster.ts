import { Animal, BOUND, bone, dogLegs, gait, rest, STRIDE } from '../toolkit/animal';
import { carve, hit, union } from '../toolkit/field';
import { facing, mirror, placed, turned } from '../toolkit/frame';
import { colour } from '../toolkit/shade';
import { egg, limb, tube } from '../toolkit/shapes';

const CREAM = '#fff6ea';
const PINK = '#f3a7a0';

const { limbs, ankles } = dogLegs(
  [
    [0.026, 0.05, 0.05],
    [0.028, 0.029, 0.051],
    [0.028, 0.011, 0.053],
  ],
  [
    [0.034, 0.055, -0.03],
    [0.036, 0.042, -0.032],
    [0.037, 0.025, -0.031],
    [0.037, 0.011, -0.028],
  ],
  { front: [0.011, 0.008], back: [0.016, 0.014, 0.009] },
);
const trunk = [
  bone('Back', undefined, [0, 0.068, -0.03], [0, 0.07, 0.01], 0.058),
  bone('Chest', 'Back', [0, 0.072, 0.01], [0, 0.082, 0.03], 0.05),
  bone('Head', 'Chest', [0, 0.092, 0.038], [0, 0.118, 0.06], 0.052),
  bone('Tail1', 'Back', [0, 0.045, -0.085], [0, 0.045, -0.096], 0.008),
];
const coat = { name: 'Main', colour: colour('#eda653') };
const figure = new Animal('Hamster', coat, [...trunk, ...limbs], 0.007, ankles);

const skull = union(
  0.022,
  egg([0, 0.118, 0.052], [0.056, 0.047, 0.046]),
  // Cheeks full of seeds.
  mirror(egg([0.036, 0.099, 0.063], [0.034, 0.028, 0.031])),
  egg([0, 0.106, 0.089], [0.0195, 0.0155, 0.017]),
);
const earAt = turned([0.037, 0.16, 0.038], -0.15, 0.35, -0.35);
const ears = mirror(
  placed(
    carve(0.003, egg([0, 0, 0], [0.0165, 0.0195, 0.008]), egg([0, 0.001, 0.0085], [0.011, 0.0135, 0.006])),
    earAt,
  ),
);
const torso = union(
  0.03,
  egg([0, 0.066, -0.028], [0.062, 0.06, 0.062]),
  egg([0, 0.07, 0.02], [0.052, 0.056, 0.045]),
);
const legs = mirror(
  union(
    0.008,
    limb([0.026, 0.055, 0.052], [0.028, 0.014, 0.056], 0.0135, 0.009),
    egg([0.028, 0.0085, 0.061], [0.0095, 0.0085, 0.014]),
    egg([0.037, 0.034, -0.028], [0.024, 0.028, 0.032]),
    egg([0.038, 0.0085, -0.017], [0.0115, 0.0085, 0.021]),
  ),
);
const body = union(0.01, union(0.02, torso, skull), legs, egg([0, 0.045, -0.089], [0.0085, 0.0085, 0.011]));
const whole = union(0.004, body, ears);
const face = (x: number, y: number) => hit(skull, [x, y, 0.3], [0, 0, -1]);
figure.world = whole;
figure.fur(whole, { cell: 0.0025, triangles: 4300 }, [
  // Belly, cheeks and a blaze between the eyes.
  [
    CREAM,
    union(0.012, egg([0, 0.03, 0.03], [0.044, 0.042, 0.075]), egg([0, 0.055, 0.075], [0.035, 0.04, 0.035])),
  ],
  [
    CREAM,
    union(
      0.01,
      mirror(egg([0.034, 0.092, 0.082], [0.031, 0.0195, 0.034])),
      mirror(egg([0.011, 0.104, 0.1], [0.021, 0.018, 0.03])),
      limb([0, 0.115, 0.1], [0, 0.158, 0.085], 0.011, 0.004),
    ),
  ],
  [PINK, (_, y, z) => Math.max(y - 0.0105, -z - 0.075)],
]);
figure.detail(
  PINK,
  mirror(placed(egg([0, 0.001, 0.0018], [0.0105, 0.013, 0.0028]), earAt)),
  { cell: 0.0018, triangles: 200 },
  'Head',
);
figure.eyes(face(0.0295, 0.1205), 1.12, '#241518');
figure.detail(
  '#e8807d',
  egg([0, 0.1125, 0.1055], [0.0068, 0.0046, 0.0042]),
  { cell: 0.0015, triangles: 120 },
  'Head',
);
const line = (...points: [number, number][]) =>
  tube(
    points.map(([x, y]) => face(x, y)),
    points.map(() => 0.0014),
    0.0008,
  );
figure.detail(
  '#5a3428',
  union(0.0008, line([0, 0.109], [0, 0.1035]), mirror(line([0, 0.1035], [0.005, 0.1002], [0.0105, 0.1022]))),
  { cell: 0.001, triangles: 280 },
  'Head',
);
// Its sunflower, worn behind the ear.
const flower = facing(hit(whole, [0.048, 0.3, 0.052], [0, -1, 0]), [0.45, 0.35, 1]);
figure.detail(
  '#ffc933',
  placed(
    union(
      0.001,
      ...Array.from({ length: 9 }, (_, i) => {
        const turn = (i / 9) * Math.PI * 2;
        return placed(egg([0, 0.0135, 0], [0.0052, 0.0085, 0.0022]), turned([0, 0, 0], 0, 0, turn));
      }),
    ),
    flower,
  ),
  { cell: 0.0017, triangles: 700 },
  'Head',
);
figure.detail(
  '#5b3a26',
  placed(egg([0, 0, 0.001], [0.0082, 0.0082, 0.0042]), flower),
  { cell: 0.0018, triangles: 160 },
  'Head',
);

// Its height here by its height in the app.
const PACE = 0.18 / 0.2;
const tail = ['Tail1'];
figure.clips = [
  rest(figure.bones, 'Idle', 'Chest', 'Head', tail, 0.1),
  gait(figure.bones, STRIDE, 'Back', tail, 'Head', {
    name: 'Walk',
    seconds: 0.26,
    speed: PACE * 0.18,
    ground: 0.58,
    lift: 0.008,
    bounce: 0.002,
    droop: 0.3,
  }),
  gait(figure.bones, BOUND, 'Back', tail, 'Head', {
    name: 'Gallop',
    seconds: 0.25,
    speed: PACE * 0.55,
    ground: 0.2,
    lift: 0.01,
    bounce: 0.012,
    top: 0.92,
    pitch: 0.1,
    droop: 0.3,
  }),
];

export default figure.model('hamster', { armature: 'AnimalArmature' });
