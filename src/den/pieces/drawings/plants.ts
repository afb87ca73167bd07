/*
 * Plants from above, built from the pot upwards. Longer, darker leaves lie below shorter, lighter
 * ones, and a twist keeps the rings from lining up.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, layers, leaves, placed, repeat, shade } from './shapes';

export const plants = {
  plant: (c, piece) =>
    layers(
      disc(0, 0, 17, piece.potColor ?? '#b8673f'),
      disc(0, 0, 13, '#3a2a1c'),
      leaves(9, 30, 8, c),
      leaves(6, 20, 6, shade(c, 0.18), 24),
    ),

  tallPlant: (c, piece) =>
    layers(
      disc(0, 0, 20, piece.potColor ?? '#d8cfbf'),
      leaves(7, 38, 13, c),
      leaves(7, 29, 11, shade(c, 0.14), 26),
      leaves(4, 17, 8, shade(c, 0.26), 10),
    ),

  // Steps of 0.7 radians and of 40 degrees are nearly the same angle; the extra 90 points each
  // leaf's foot at the stem.
  figTree: (c) =>
    layers(
      disc(0, 0, 21, '#8fb4a8'),
      disc(0, 0, 16, '#3a2a1c'),
      repeat(9, (i) =>
        placed(
          22 * Math.cos(i * 0.7),
          22 * Math.sin(i * 0.7),
          i * 40 + 90,
          `<path d="M0 10C-14 8-15-8-6-11q6-5 12 0C15-8 14 8 0 10z" fill="${shade(c, (i % 3) * 0.12)}" stroke="${shade(c, -0.4)}"/><path d="M0 8V-9M0 0l-7-5M0 0l7-5" stroke="${shade(c, 0.4)}" stroke-width="1" fill="none"/>`,
        ),
      ),
      disc(3, 4, 4.5, '#7a4a7a'),
    ),
} satisfies Record<string, DrawPiece>;
