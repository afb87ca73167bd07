import { smoothstep } from '@/core/numbers';
import { clouds } from './noise';
import { dim, hex, mixTone, type Surface } from './painter';

/** Bark, 1 m along the trunk (v): long plates with dark cracks and a little moss. */
export const bark: Surface = {
  size: [512, 512],
  metres: 1,
  at(u, v) {
    const bend = 0.05 * (clouds(u, v, 5, 5, 3) - 0.5);
    // Fissures run where two slow waves of noise meet; they are long, because trunks grow faster than they swell.
    const wave = clouds((u + bend + 1) % 1, (v + bend + 1) % 1, 15, 3, 2, 3);
    const gap = smoothstep(0.0, 0.3, Math.abs(wave - 0.5) * 3.2);
    const fibre = clouds(u, v, 44, 6, 6, 3);
    let colour = mixTone(hex('#64503e'), hex('#a88b6e'), gap * (0.3 + 0.7 * fibre));
    colour = dim(colour, 0.85 + 0.3 * clouds(u, v, 8, 3, 9));
    colour = mixTone(colour, hex('#6f7a45'), 0.35 * smoothstep(0.58, 0.76, clouds(u, v, 3, 3, 12)));
    return { colour: dim(colour, 0.62 + 0.38 * gap), relief: gap * 11 + fibre * 5 };
  },
};
