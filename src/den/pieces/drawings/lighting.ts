/*
 * Lamps and fires from above. Where there is a `halo` it comes first, so that the glow lies under
 * the body instead of tinting it.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, each, flame, halo, layers, pick, placed, repeat, shade, soft, wood } from './shapes';

export const lighting = {
  floorLamp: (c) =>
    layers(halo(58), disc(0, 0, 23, c), disc(0, 0, 14, shade(c, 0.5)), disc(0, 0, 5, '#fffdf0')),

  // Ten sags of 29.6 lead from -148 to 148, and eleven bulbs hang at their ends. Another number of
  // sags needs one bulb more than that, and a new step in both places.
  stringLights: (c) =>
    layers(
      `<path d="M-148-2${repeat(10, () => 'q15 7 29.6 0')}" fill="none" stroke="#3a2a20" stroke-width="1.6"/>`,
      repeat(
        11,
        (i) =>
          `<circle cx="${-148 + i * 29.6}" cy="1" r="9" fill="${c}" fill-opacity=".3"/><circle cx="${-148 + i * 29.6}" cy="1" r="4" fill="${pick(['#ffe3a0', '#ffb7a0', '#fff1c4'], i)}"/>`,
      ),
    ),

  candles: (c) =>
    layers(
      halo(34),
      each(
        [
          [-8, 4, 7],
          [8, 6, 6],
          [2, -9, 6.5],
        ],
        ([x, y, r]) => layers(disc(x, y, r, c), `<circle cx="${x}" cy="${y}" r="2.4" fill="#ff9a3c"/>`),
      ),
    ),

  // The fourteen stones are spaced by 0.4488 radians and turned by 25.7 degrees, both a fourteenth
  // of a full turn. Another count needs both changed, or the stones no longer face the middle.
  firepit: (c) =>
    layers(
      halo(92),
      repeat(14, (i) =>
        placed(
          58 * Math.cos(i * 0.4488),
          58 * Math.sin(i * 0.4488),
          i * 25.7,
          soft(0, 0, 19, 25, 7, shade(c, (i % 3) * 0.09)),
        ),
      ),
      disc(0, 0, 46, '#2a1c18'),
      placed(0, 0, 30, wood(0, 0, 60, 12, 5, '#6b4429')),
      placed(0, 0, -35, wood(0, 0, 60, 12, 5, '#7a4f30')),
      flame(1.9),
    ),

  lavaLamp: (c) =>
    layers(
      halo(32, 'pink'),
      disc(0, 0, 17, '#c9ced4', 'sheen'),
      disc(0, 0, 12, shade(c, 0.25)),
      disc(-3, -2, 5, c),
      disc(5, 4, 3, shade(c, -0.1)),
    ),

  // Dot 4 lies 28 + 20 % 18 = 30 from the middle; none comes nearer than 28, so the body of 20
  // hides none.
  planetarium: (c) =>
    layers(
      halo(46, 'blue'),
      repeat(
        16,
        (i) =>
          `<circle cx="${(28 + ((i * 5) % 18)) * Math.cos(i * 2.4)}" cy="${(28 + ((i * 5) % 18)) * Math.sin(i * 2.4)}" r="1.6" fill="#eef0ff"/>`,
      ),
      disc(0, 0, 20, '#23264a'),
      disc(0, 0, 13, c),
      repeat(
        6,
        (i) => `<circle cx="${8 * Math.cos(i * 1.05)}" cy="${8 * Math.sin(i * 1.05)}" r="1.4" fill="#fff"/>`,
      ),
    ),
} satisfies Record<string, DrawPiece>;
