import { smoothstep } from '@/core/numbers';
import { clouds, noise } from './noise';
import type { Surface } from './painter';

/** Furniture wood, 1 m along the grain (v) and across, to be multiplied with the piece's colour. */
export const wood: Surface = {
  size: [512, 512],
  metres: 1,
  at(u, v) {
    const warp = clouds(u, v, 3, 2, 1, 3);
    const rings = Math.abs(((u * 9 + warp * 3.2) % 1) - 0.5) * 2;
    const fibre = noise(u, v, 200, 7, 4) * 0.6 + noise(u, v, 400, 16, 5) * 0.4;
    const tone =
      1 -
      0.13 * smoothstep(0.3, 1, rings) * (0.4 + 0.6 * fibre) -
      0.08 * fibre -
      0.06 * clouds(u, v, 5, 2, 8);
    return { colour: [tone, tone * 0.975, tone * 0.94], relief: fibre * 0.2 };
  },
};
