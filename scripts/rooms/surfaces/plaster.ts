import { clouds, noise } from './noise';
import type { Surface } from './painter';

/** Lime plaster, 3 m of wall: broad trowel strokes that light only grazes. */
export const plaster: Surface = {
  size: [768, 768],
  metres: 3,
  at(u, v) {
    const bend = clouds(u, v, 3, 3, 2) - 0.5;
    const strokes = clouds((u + bend * 0.22) % 1, (v + bend * 0.1 + 1) % 1, 7, 16, 11, 3);
    const grain = noise(u, v, 300, 300, 4);
    const tone =
      0.93 + 0.075 * (strokes - 0.5) + 0.05 * (clouds(u, v, 4, 4, 21) - 0.5) + 0.012 * (grain - 0.5);
    return { colour: [tone, tone * 0.992, tone * 0.978], relief: strokes * 3 + grain * 0.15 };
  },
};
