import type { DenTools } from './types';

/** Rugs at one height flicker through each other: each lies a hair higher than the one before it. */
const LIFT = 0.0004;
const THICKEST = 0.037;
const laid = new WeakMap<DenTools['track'], number>();

/** How many rugs lie there already. */
export function layRug({ track }: DenTools) {
  const below = laid.get(track) ?? 0;
  laid.set(track, below + 1);
  return { below, lift: LIFT * below };
}

/** Just above the highest rug: for all that lands or shines on the floor. */
export const aboveRugs = ({ track }: DenTools): number => THICKEST + LIFT * (laid.get(track) ?? 0) + 0.002;
