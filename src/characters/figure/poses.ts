/**
 * How figures stand, walk, sit, hold things and play emotes, for every family. Directions are those of the figure's
 * root: +z ahead, +x to its left, +y up. Positive pitch and lean raise the face.
 */
import type { Vector3 } from 'three';
import type { FigureMoment, MoveStyles } from './figureClock';

const { sin, abs, PI } = Math;

/**
 * `frequency`, `swing` of the thighs and `lean` of the back in radians, `bounce` in metres; `lift` of the feet in legs, and
 * `stoop` of the hips in their own height.
 */
export const WALK_GAITS = [
  { name: 'Default', frequency: 9, swing: 0.45, bounce: 0.03, lean: -0.05, lift: 0.09, stoop: 0 },
  { name: 'Bouncy', frequency: 10.5, swing: 0.5, bounce: 0.09, lean: -0.05, lift: 0.14, stoop: 0 },
  { name: 'Chill', frequency: 6.5, swing: 0.32, bounce: 0.015, lean: -0.05, lift: 0.05, stoop: 0 },
  { name: 'Sneaky', frequency: 7, swing: 0.35, bounce: 0.012, lean: -0.3, lift: 0.2, stoop: 0.08 },
  { name: 'March', frequency: 8, swing: 0.58, bounce: 0.04, lean: 0.05, lift: 0.36, stoop: 0 },
] as const;

const ENERGETIC = 1;
const SLEEPY = 2;
const CURIOUS = 3;

const CROSS_LEGGED = 1;
const LEAN_BACK = 2;
const HUG_KNEES = 3;

const BOOK = 1;
const MUG = 2;
const CONTROLLER = 3;
const PHONE = 4;
const PLUSHIE = 5;
const LANTERN = 6;
export const UMBRELLA = 7;
const GUITAR = 8;
const BALLOON = 9;
const FLOWER = 10;

/** Where the left hand takes hold, from the right one, in held sizes. */
export interface TwoHandGrip {
  width: number;
  lift: number;
  ahead?: number;
}

export const TWO_HAND_GRIPS: Readonly<Record<number, TwoHandGrip>> = {
  [BOOK]: { width: 2.6, lift: 0 },
  [CONTROLLER]: { width: 1.8, lift: 0 },
  [PLUSHIE]: { width: 1.8, lift: 0 },
  // Around the neck, not behind it.
  [GUITAR]: { width: 3.1, lift: 1.35, ahead: 0.85 },
};

const CARRIED = [LANTERN, BALLOON, FLOWER];
/** What the right hand closes around. */
export const CLOSED_AROUND: ReadonlySet<number> = new Set([UMBRELLA, ...CARRIED]);
const BOTH_ARMS = [BOOK, CONTROLLER, PHONE, PLUSHIE, GUITAR];

/** These leave the hands alone. */
const EMOTES_OF_THE_HEAD: readonly string[] = ['yes', 'no', 'crouch', 'spin'];

export type Side = 'left' | 'right';

export const gaitOf = ({ walk }: MoveStyles) => WALK_GAITS[walk] ?? WALK_GAITS[0];

const isIdle = ({ mode, emote }: FigureMoment) => mode === 'idle' && !emote;
const isCrouching = ({ mode, emote }: FigureMoment) => emote === 'crouch' && mode !== 'sit';
export const isSipping = ({ styles, time }: FigureMoment) => styles.held === MUG && time % 7 > 5.4;
const jumpOf = ({ emote, progress }: FigureMoment) => (emote === 'jump' ? sin(progress * PI) : 0);

/** How far emotes and habits lift the body off the ground. */
export function hopOf(now: FigureMoment): number {
  const { emote, styles, time } = now;
  let hop = 0.4 * jumpOf(now);
  if (isIdle(now) && styles.idle === ENERGETIC) hop += abs(sin(4.5 * time)) * 0.025;
  if (emote === 'cheer') hop += abs(sin(9 * time)) * 0.12;
  if (emote === 'dance') hop += abs(sin(8 * time)) * 0.06;
  return hop;
}

/** How far crouching lowers the body, in heights of the thigh joints. */
export const crouchOf = (now: FigureMoment) => (isCrouching(now) ? 0.3 : 0);

/** The whole body's turn about the vertical axis. */
export function spinOf({ emote, progress, time }: FigureMoment): number {
  if (emote === 'spin') return 2 * PI * progress;
  return emote === 'dance' ? 0.35 * sin(8 * time) : 0;
}

export function leanOf(now: FigureMoment): number {
  const { mode, styles } = now;
  if (isCrouching(now)) return -0.35;
  if (mode === 'walk') return gaitOf(styles).lean - 0.16 * now.hurry;
  if (mode !== 'sit') return 0;
  if (styles.sit === LEAN_BACK) return 0.3;
  return styles.sit === HUG_KNEES ? -0.25 : 0;
}

/** Pitch, yaw and roll of the head, into x, y and z. */
export function poseHead(now: FigureMoment, head: { set(x: number, y: number, z: number): unknown }) {
  const { mode, emote, time, styles, lookYaw, lookPitch } = now;
  const walking = mode === 'walk';
  const reading = styles.tablet && !walking;
  const resting = isIdle(now) || mode === 'sit';
  const nod = emote === 'yes' ? 0.25 * sin(12 * time) : 0;
  const shake = emote === 'no' ? 0.4 * sin(12 * time) : 0;

  let pitch = 0;
  if (reading) pitch = -0.35 + 0.04 * sin(0.6 * time);
  else if (resting && styles.idle === SLEEPY) pitch = -0.3 - 0.05 * sin(0.8 * time);
  else if (!walking && [BOOK, CONTROLLER, PHONE].includes(styles.held)) pitch = -0.32;
  else if (isSipping(now)) pitch = 0.25;

  if (lookYaw || lookPitch) {
    head.set(nod + lookPitch + (reading ? pitch : 0), shake + lookYaw, 0);
    return;
  }
  const sway = resting && styles.idle === CURIOUS ? 0.55 * sin(0.7 * time) : 0;
  const glance = reading ? 0.18 * sin(0.37 * time) * sin(0.23 * time) : 0;
  const roll = (walking ? 0 : 0.04 * sin(1.1 * time)) + (emote === 'dance' ? 0.12 * sin(4 * time) : 0);
  head.set(nod + pitch, shake + sway + glance, roll);
}

type Arm = readonly [
  upperOut: number,
  upperUp: number,
  upperAhead: number,
  out: number,
  up: number,
  ahead: number,
];
const ARMS = {
  cheer: [0.4, 1, 0.1, 0.1, 1, 0.35],
  sip: [0.1, -0.6, 0.6, -0.55, 0.75, 0.4],
  raise: [0.25, -0.55, 0.5, 0.02, 0.3, 1],
  carry: [0.2, -1, 0.05, 0.05, -0.6, 1],
  cuddle: [0.1, -0.75, 0.6, -0.9, 0.1, 0.4],
  strum: [0.15, -1, 0.3, -0.5, -0.4, 0.6],
  fret: [0.15, -1, 0.3, -0.8, 0.2, 0.6],
  hold: [0.12, -1, 0.28, -0.18, 0.15, 1],
} as const satisfies Record<string, Arm>;

/** Null for an arm without a pose of its own. */
function armOf(now: FigureMoment, side: Side): Arm | null {
  const { mode, emote, styles } = now;
  const { held } = styles;
  if (emote === 'cheer') return ARMS.cheer;
  if (held && (side === 'right' || BOTH_ARMS.includes(held))) {
    if (isSipping(now)) return ARMS.sip;
    if (held === UMBRELLA) return ARMS.raise;
    // Over the lap, not in it.
    if (CARRIED.includes(held)) return mode === 'sit' ? ARMS.raise : ARMS.carry;
    if (held === PLUSHIE) return ARMS.cuddle;
    if (held === GUITAR) return side === 'right' ? ARMS.strum : ARMS.fret;
    return ARMS.hold;
  }
  return null;
}

/** Whether a hand of somebody who sits has nothing to do. */
export const isHandAtRest = (now: FigureMoment, side: Side) =>
  now.mode === 'sit' && (!now.emote || EMOTES_OF_THE_HEAD.includes(now.emote)) && !armOf(now, side);

type Way = readonly [out: number, up: number, ahead: number];

/**
 * Where a hand rests: `along` is a share of the way from hip to knee, or with `shin` from knee to ankle; `over` is how many
 * knees thick it lies above or before that. `fingers` is where they point, and `elbow` to which side that keeps.
 */
export interface HandRest {
  along: number;
  shin?: boolean;
  fingers: Way;
  elbow: Way;
  /** Radians by which the palm turns down. */
  roll: number;
}

const RESTING_HANDS: Readonly<Record<number, HandRest>> = {
  [CROSS_LEGGED]: { along: 0.8, fingers: [0.5, -0.35, 0.8], elbow: [1, -0.4, -0.3], roll: 1.2 },
  [HUG_KNEES]: { along: 0.3, shin: true, fingers: [-1, -0.1, 0.15], elbow: [1, -0.5, 0], roll: 0 },
};
const ON_THIGHS: HandRest = { along: 0.55, fingers: [-0.15, -0.2, 1], elbow: [0.7, -0.3, -1], roll: 1.2 };

/** Null for hands that the figure leans on. */
export const handRestOf = ({ styles }: FigureMoment): HandRest | null =>
  styles.sit === LEAN_BACK ? null : (RESTING_HANDS[styles.sit] ?? ON_THIGHS);

/** Where upper and lower arm point. False when the arm just hangs or swings, which clips may do better. */
export function poseArm(now: FigureMoment, side: Side, upper: Vector3, lower: Vector3): boolean {
  const { mode, emote, time, styles } = now;
  const out = side === 'left' ? 1 : -1;
  const jump = jumpOf(now);
  // The right hand may be full.
  if (emote === 'wave' && side === (styles.held ? 'left' : 'right')) {
    upper.set(0.75 * out, 0.65, 0.1);
    lower.set((0.15 + 0.35 * sin(14 * time)) * out, 1, 0.1);
    return true;
  }
  if (emote === 'dance') {
    const beat = sin(8 * time) * out;
    upper.set(0.6 * out, -0.45 + 0.3 * beat, 0.35);
    lower.set(0.1 * out, 0.55 + 0.4 * beat, 0.8);
    return true;
  }
  if (jump) {
    upper.set((0.3 + jump) * out, 0.2 + jump, 0);
    lower.set(0.3 * out, 0.6 + jump, 0);
    return true;
  }
  const arm = armOf(now, side);
  if (arm) {
    upper.set(arm[0] * out, arm[1], arm[2]);
    lower.set(arm[3] * out, arm[4], arm[5]);
    return true;
  }
  const stride = now.stride * out;
  const walking = mode === 'walk';
  upper.set(
    (0.17 + (styles.armsOut ?? 0) + 0.02 * sin(1.8 * time)) * out,
    -1,
    walking ? -0.5 * stride : 0.03,
  );
  lower.set(0.1 * out, -1 + 0.7 * now.hurry, walking ? 0.15 - 0.35 * stride + 0.7 * now.hurry : 0.14);
  return false;
}

/** Where thigh and shin of somebody who sits point. */
export function poseSeatedLeg({ styles }: FigureMoment, side: Side, upper: Vector3, lower: Vector3): void {
  const out = side === 'left' ? 1 : -1;
  if (styles.sit === CROSS_LEGGED) {
    upper.set(0.85 * out, -0.15, 0.6);
    lower.set(-0.95 * out, -0.25, 0.25);
  } else if (styles.sit === HUG_KNEES) {
    upper.set(0.12 * out, 0.55, 0.85);
    lower.set(0, -1, -0.1);
  } else {
    upper.set(0, -0.12, 1);
    lower.set(0, -1, styles.sit === LEAN_BACK ? 0.35 : 0.08);
  }
}
