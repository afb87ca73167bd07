export const clamp = (value: number, low = 0, high = 1): number => Math.min(high, Math.max(low, value));

export const mix = (from: number, to: number, share: number): number => from + (to - from) * share;

/** A way from 0 to 1 that starts and ends slowly. */
export const ease = (share: number): number => share * share * (3 - 2 * share);

/** 0 at `from`, 1 at `to`, and a soft way between. */
export const smoothstep = (from: number, to: number, value: number): number =>
  ease(clamp((value - from) / (to - from)));
