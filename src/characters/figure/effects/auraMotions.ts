import type { SpriteKind } from './sprites';

export const AURA_PARTICLE_COUNT = 28;

/** One particle of an aura. Motions write its place, from the figure's feet, and its light. */
export interface Mote {
  readonly n: number;
  /** Three numbers from 0 to 1 that make it different from the others. */
  readonly a: number;
  readonly b: number;
  readonly c: number;
  x: number;
  y: number;
  z: number;
  light: number;
}

/** `time` in seconds, `height` of the figure in metres. */
type Motion = (mote: Mote, time: number, height: number) => void;

const { sin, cos, max, min } = Math;
const ROUND = 2 * Math.PI;

const circle = (mote: Mote, angle: number, radius: number) => {
  mote.x = radius * cos(angle);
  mote.z = radius * sin(angle);
};

const twinkle: Motion = (mote, time, height) => {
  const { a, b } = mote;
  circle(mote, ROUND * a, 0.35 + 0.2 * b);
  mote.y = 0.15 + a * height;
  mote.light = max(0, sin(3 * time + 40 * b));
};

const rise: Motion = (mote, time, height) => {
  const { n, a, b } = mote;
  const column = height + 0.4;
  const risen = (b * column + time * (0.25 + 0.2 * a)) % column;
  circle(mote, ROUND * a + 0.6 * time, 0.35 + 0.15 * a);
  mote.y = 0.2 + risen;
  mote.light = min(1, 2 * (column - risen)) * (n % 2 ? 1 : 0.7);
};

const roam: Motion = (mote, time, height) => {
  const { a, b } = mote;
  const angle = time * (0.3 + 0.3 * a) + ROUND * b;
  mote.x = cos(angle) * (0.45 + 0.3 * a);
  mote.z = sin(1.3 * angle) * (0.45 + 0.3 * b);
  mote.y = height * (0.3 + 0.6 * a) + 0.15 * sin(1.5 * time + 9 * b);
  mote.light = 0.5 + 0.5 * sin(4 * time + 30 * a);
};

const rain: Motion = (mote, time, height) => {
  const { a, b, c } = mote;
  const fallen = (b + 2.4 * time) % 1;
  mote.x = (a - 0.5) * 0.55;
  mote.z = (c - 0.5) * 0.35;
  mote.y = height + 0.2 - 0.7 * height * fallen;
  mote.light = 1 - 0.6 * fallen;
};

const drift: Motion = (mote, time, height) => {
  const { a, b, c } = mote;
  const fallen = (b * (height + 0.6) + 0.3 * time) % (height + 0.6);
  mote.x = (a - 0.5) * 1.2 + 0.12 * sin(time + 9 * b);
  mote.z = (c - 0.5) * 1.1;
  mote.y = height + 0.5 - fallen;
  mote.light = min(1, 3 * fallen);
};

/** Every third particle is a star of the ring. */
const EACH_STAR = 3;
const STARS = Math.ceil(AURA_PARTICLE_COUNT / EACH_STAR);

const crown: Motion = (mote, time, height) => {
  const angle = 1.2 * time + (mote.n / EACH_STAR / STARS) * ROUND;
  circle(mote, angle, 0.38);
  mote.y = height + 0.08 + 0.03 * sin(2 * angle);
  mote.light = mote.n % EACH_STAR ? 0 : 1;
};

export interface Aura {
  sprite: SpriteKind;
  /** Metres. */
  size: number;
  /** In place of the colour that the person chose. */
  colour?: string;
  move: Motion;
}

/** In the order of the auras that people choose from; the first is none. */
export const AURA_MOTIONS: readonly (Aura | null)[] = [
  null,
  { sprite: 'sparkle', size: 0.2, move: twinkle },
  { sprite: 'heart', size: 0.24, move: rise },
  { sprite: 'note', size: 0.26, move: rise },
  { sprite: 'firefly', size: 0.14, move: roam },
  { sprite: 'rain', size: 0.09, colour: '#9fc8ff', move: rain },
  { sprite: 'leaf', size: 0.2, move: drift },
  { sprite: 'snow', size: 0.17, move: drift },
  { sprite: 'star', size: 0.2, move: crown },
  { sprite: 'bubble', size: 0.2, move: rise },
];
export const RAIN_CLOUD = 5;
