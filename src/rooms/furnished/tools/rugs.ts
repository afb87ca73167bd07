import type { DenTools } from './types';

/** Rugs at one height flicker through each other: each lies a hair higher than the one before it. */
const LIFT = 0.0004;
const THICKEST = 0.037;

/** How many rugs lie below the one that is being built. */
export const layRug = ({ registered: { rugs } }: DenTools) => ({ ...rugs, lift: LIFT * rugs.below });

/** Just above the highest rug: for all that lands or shines on the floor. */
export const aboveRugs = ({ registered: { rugs } }: DenTools): number => THICKEST + LIFT * rugs.all + 0.002;
