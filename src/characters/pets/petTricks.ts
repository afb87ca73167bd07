export const TRICK_SECONDS = { sit: 4, roll: 1.2, spin: 1.2 };
export type PetTrick = keyof typeof TRICK_SECONDS;

export const isPetTrick = (kind: string): kind is PetTrick => Object.hasOwn(TRICK_SECONDS, kind);

/** What a trick adds to a pet that stands, in the pet's own sizes and radians. */
export interface TrickPose {
  /** About its back, through the middle of its body. */
  roll: number;
  spin: number;
  lift: number;
  /** Share of its height. */
  height: number;
}

/** `done` runs from 0 to 1. */
export function trickPose(trick: PetTrick, done: number): TrickPose {
  const pose = { roll: 0, spin: 0, lift: 0, height: 1 };
  const { sin, min, PI } = Math;
  if (trick === 'roll') return { ...pose, roll: 2 * PI * done, lift: 0.1 * sin(PI * done) };
  if (trick === 'spin') return { ...pose, spin: 4 * PI * done, lift: 0.12 * sin(PI * done) };
  // Down at once, and up again in the last moment.
  const release = done > 0.85 ? (1 - done) / 0.15 : 1;
  return { ...pose, height: 1 - 0.22 * sin((min(1, 6 * done) * PI) / 2) * release };
}
