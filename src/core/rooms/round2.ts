/** Rounded to two decimals, halves away from zero, so that a room and its mirror image agree. */
export const round2 = (value: number): number =>
  (Math.sign(value) * Math.round(Math.abs(value) * 100 + 1e-9)) / 100;
