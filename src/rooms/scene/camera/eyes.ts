import { MathUtils } from 'three';

const MOST_HIGH = 75;
/** Wider pictures make halls of rooms, and dots of what stands in them. */
const MOST_WIDE = 85;

/** The vertical angle, in degrees, of somebody's own eyes in a picture of that aspect. */
export const eyeLens = (aspect: number) =>
  Math.min(
    MOST_HIGH,
    2 * MathUtils.RAD2DEG * Math.atan(Math.tan((MOST_WIDE / 2) * MathUtils.DEG2RAD) / aspect),
  );

/** Rooms with low ceilings: whoever comes in looks down to what stands in them. Tall pictures show much ceiling. */
export const gazeInDen = (aspect: number) => (aspect < 1 ? -0.28 : -0.12);
