import { Animal, BOUND, bone, dogLegs, gait, rest, STRIDE } from '../toolkit/animal';
import { carve, hit, outward, union } from '../toolkit/field';
import { facing, mirror, placed, turned } from '../toolkit/frame';
import { colour } from '../toolkit/shade';
import { ball, egg, limb, tube } from '../toolkit/shapes';
import type { Vec3 } from '../toolkit/vector';

const HONEY = '#f3cf9c';
const DARK = '#33221f';

const { limbs, ankles } = dogLegs(
  [
    [0.044, 0.112, 0.056],
    [0.046, 0.064, 0.058],
    [0.046, 0.021, 0.061],
  ],
  [
    [0.042, 0.125, -0.062],
    [0.045, 0.1, -0.064],
    [0.048, 0.058, -0.064],
    [0.048, 0.021, -0.06],
  ],
  { front: [0.032, 0.028], back: [0.034, 0.034, 0.028] },
);
const trunk = [
  bone('Back', undefined, [0, 0.14, -0.045], [0, 0.142, 0.02], 0.076),
  bone('Chest', 'Back', [0, 0.145, 0.02], [0, 0.165, 0.06], 0.07),
  bone('Head', 'Chest', [0, 0.2, 0.072], [0, 0.262, 0.09], 0.085),
  bone('Tail1', 'Back', [0, 0.155, -0.115], [0, 0.165, -0.14], 0.02),
];
const coat = { name: 'Main', colour: colour('#96623f') };
const figure = new Animal('Bear', coat, [...trunk, ...limbs], 0.01, ankles);

const skull = union(
  0.03,
  egg([0, 0.262, 0.086], [0.088, 0.076, 0.072]),
  mirror(egg([0.045, 0.236, 0.096], [0.044, 0.036, 0.042])),
);
const muzzle = egg([0, 0.236, 0.155], [0.036, 0.028, 0.03]);
const onMuzzle = (x: number, y: number) => hit(muzzle, [x, y, 0.4], [0, 0, -1]);
const earAt = turned([0.066, 0.33, 0.074], -0.1, 0.25, -0.25);
const ears = mirror(
  placed(
    carve(0.005, egg([0, 0, 0], [0.031, 0.031, 0.016]), egg([0, 0.002, 0.018], [0.02, 0.02, 0.011])),
    earAt,
  ),
);
const torso = union(
  0.04,
  egg([0, 0.145, -0.035], [0.082, 0.078, 0.092]),
  egg([0, 0.15, 0.035], [0.075, 0.075, 0.062]),
  limb([0, 0.165, 0.045], [0, 0.215, 0.075], 0.062, 0.055),
);
const legs = mirror(
  union(
    0.018,
    limb([0.043, 0.12, 0.052], [0.046, 0.025, 0.059], 0.039, 0.029),
    egg([0.047, 0.019, 0.07], [0.031, 0.0205, 0.035]),
    limb([0.043, 0.125, -0.058], [0.049, 0.025, -0.06], 0.046, 0.029),
    egg([0.05, 0.019, -0.05], [0.031, 0.0205, 0.035]),
  ),
);
const body = union(0.024, torso, legs, egg([0, 0.165, -0.13], [0.025, 0.024, 0.022]), skull);
const whole = union(0.008, body, ears);
figure.world = union(0.002, whole, muzzle);
// The moon on its chest, and soles that show when it walks away.
const moon = carve(
  0.002,
  egg([0, 0.176, 0.12], [0.044, 0.034, 0.06]),
  egg([0, 0.196, 0.12], [0.046, 0.031, 0.08]),
);
figure.fur(whole, { cell: 0.0034, triangles: 4600, error: 0.0004 }, [
  [HONEY, moon],
  [HONEY, mirror(placed(egg([0, 0.002, 0.012], [0.0195, 0.0195, 0.0115]), earAt))],
]);
figure.detail(HONEY, muzzle, { cell: 0.003, triangles: 600, fold: 0.6 }, 'Head');
figure.detail(
  DARK,
  union(
    0.004,
    egg([0, 0.25, 0.181], [0.0165, 0.0115, 0.009]),
    tube([onMuzzle(0, 0.244), onMuzzle(0, 0.229)], [0.0023, 0.0023], 0.001),
    mirror(
      tube(
        [onMuzzle(0, 0.229), onMuzzle(0.008, 0.2235), onMuzzle(0.016, 0.2265)],
        [0.0023, 0.0023, 0.0018],
        0.001,
      ),
    ),
  ),
  { cell: 0.0015, triangles: 620 },
  'Head',
);
figure.eyes(hit(skull, [0.0385, 0.264, 0.4], [0, 0, -1]), 1.5);

// A bee that rests between its ears.
const seat = hit(skull, [0.012, 0.5, 0.098], [0, -1, 0]);
const bee = (shape: ReturnType<typeof egg>) => placed(shape, facing(seat, [0.55, 0.1, 1]));
const at = ([x, y, z]: Vec3): Vec3 => [x, y + 0.0105, z];
const trim = outward(skull, seat);
if (trim[1] < 0.5) throw new Error('The bee would slide off.');
figure.detail(
  '#ffcb3d',
  bee(egg(at([0, 0, 0]), [0.0125, 0.0118, 0.0175])),
  { cell: 0.0022, triangles: 300 },
  'Head',
);
figure.detail(
  DARK,
  bee(
    union(
      0.001,
      egg(at([0, 0, 0.0005]), [0.01295, 0.01225, 0.0032]),
      egg(at([0, 0, -0.0095]), [0.0112, 0.0106, 0.0032]),
      mirror(ball(at([0.0062, 0.003, 0.0125]), 0.0026)),
    ),
  ),
  { cell: 0.0016, triangles: 420 },
  'Head',
);
figure.detail(
  '#eef6ff',
  bee(
    mirror(
      placed(egg([0, 0.011, 0], [0.0075, 0.013, 0.0022]), turned([0.005, 0.02, -0.002], -0.5, 0.5, -0.7)),
    ),
  ),
  { cell: 0.0018, triangles: 280 },
  'Head',
);

// Its height here by its height in the app.
const PACE = 0.361 / 0.36;
figure.clips = [
  rest(figure.bones, 'Idle', 'Chest', 'Head', ['Tail1'], 0.15),
  gait(figure.bones, STRIDE, 'Back', ['Tail1'], 'Head', {
    name: 'Walk',
    seconds: 0.54,
    speed: PACE * 0.26,
    ground: 0.6,
    lift: 0.018,
    bounce: 0.004,
  }),
  gait(figure.bones, BOUND, 'Back', ['Tail1'], 'Head', {
    name: 'Gallop',
    seconds: 0.4,
    speed: PACE * 0.7,
    ground: 0.3,
    lift: 0.026,
    bounce: 0.014,
    top: 0.92,
    pitch: 0.12,
  }),
];

export default figure.model('bear', { armature: 'AnimalArmature' });
