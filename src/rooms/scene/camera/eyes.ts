import { MathUtils } from 'three';

const USUAL = 75;
/** Wider pictures make halls of rooms, and dots of what stands in them. */
const MOST_WIDE = 85;
/** Tall pictures see a little more, or a table would be all that fits. */
const TALL = 84;

/** The vertical angle, in degrees, of somebody's own eyes in a picture of that aspect. */
export const eyeLens = (aspect: number) =>
  Math.min(
    aspect < 0.75 ? TALL : USUAL,
    2 * MathUtils.RAD2DEG * Math.atan(Math.tan((MOST_WIDE / 2) * MathUtils.DEG2RAD) / aspect),
  );

/** Rooms with low ceilings: whoever comes in looks down to what stands in them. Tall pictures show much ceiling. */
export const gazeInDen = (aspect: number) => (aspect < 1 ? -0.26 : -0.12);
