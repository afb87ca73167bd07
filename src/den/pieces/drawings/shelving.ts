/*
 * Draws storage and standing furniture as SVG markup, one function for each key, from the piece's
 * colour `c`. Coordinates run out from the middle of the piece, so negative and positive x are its
 * two halves. `layers` puts its parts together in the order given, and as SVG paints later marks
 * over earlier ones, the body comes first and what lies on it after. `satisfies` checks the
 * signatures yet keeps the exact keys in the type.
 */
import type { DrawPiece } from '../drawPiece';
import { books, disc, each, hard, layers, leaves, placed, repeat, ring, shade, soft, wood } from './shapes';

export const shelving = {
  // The two fronts, 66 wide around x -34 and 34, reach from -67 to -1 and from 1 to 67. That
  // leaves a gap of 2 in the middle, with the handles at x -6 and 6 on either side of it.
  wardrobe: (c) =>
    layers(
      wood(0, 0, 138, 62, 4, shade(c, 0.1)),
      hard(-34, 29, 66, 6, 2, shade(c, 0.22)),
      hard(34, 29, 66, 6, 2, shade(c, 0.22)),
      `<path d="M-6 33v-4M6 33v-4" stroke="#e6c372" stroke-width="3" stroke-linecap="round"/>`,
      placed(-34, -8, 4, wood(0, 0, 44, 28, 3, '#b98a5a')),
      placed(36, -8, -3, hard(0, 0, 38, 26, 4, '#8a6a9a')),
    ),

  // `replace(/^/, …)` matches the empty start of the string and so puts an opening `<g>` before
  // the leaves; the bare `</g>` closes it after the disc, so both share the shift to 36, 2. The
  // order of these arguments matters: with the closing tag after the last `books`, that row would
  // move from x 50 to 86.
  bookshelf: (c) =>
    layers(
      wood(0, 0, 138, 38, 3, c),
      `<rect x="-64" y="-13" width="128" height="29" rx="1" fill="${shade(c, -0.45)}"/>`,
      books(-62, 2, 84, 27),
      leaves(7, 13, 5, '#5f8f58').replace(/^/, '<g transform="translate(36 2)">'),
      disc(0, 0, 4, '#c4704a'),
      '</g>',
      books(50, 2, 14, 27),
    ),

  displayShelf: (c) =>
    layers(
      wood(0, 0, 118, 38, 3, shade(c, 0.1)),
      disc(-40, 2, 9, '#d4af37'),
      ring(-40, 2, 5, '#fff0b0'),
      placed(-14, 3, 12, hard(0, 0, 17, 22, 2, '#2e6fd8')),
      placed(14, 2, 0, `<path d="M0-10l8 8-8 12-8-12z" fill="#9b7fd6" stroke="#5d458f"/>`),
      disc(42, 2, 10, '#1a1a20', 'sheen'),
      disc(42, 2, 3.4, '#e0a15c'),
    ),

  tvStand: (c) =>
    layers(
      wood(0, 0, 158, 43, 4, shade(c, 0.12)),
      hard(0, -8, 104, 8, 2, '#15181f'),
      hard(-48, 10, 34, 12, 3, '#22262f'),
      hard(44, 10, 22, 14, 3, '#e8e4ee'),
    ),

  piano: (c) =>
    layers(
      hard(0, -8, 148, 46, 4, shade(c, 0.12)),
      hard(0, 20, 148, 24, 3, shade(c, 0.2)),
      '<rect x="-66" y="13" width="132" height="17" fill="#fbf6ea"/>',
      repeat(27, (i) => `<path d="M${-66 + i * 4.9} 13v17" stroke="#b8ae9c" stroke-width=".6"/>`),
      repeat(19, (i) =>
        i % 7 === 2 || i % 7 === 6
          ? ''
          : `<rect x="${-62.5 + i * 6.8}" y="13" width="3.4" height="10" fill="#1a1820"/>`,
      ),
      placed(
        0,
        -9,
        0,
        layers(
          hard(0, 0, 50, 18, 1, '#fff8ea'),
          '<path d="M0-8v16M-20-4h15M-20 0h15M-20 4h15M5-4h15M5 0h15M5 4h15" stroke="#8a7d70" stroke-width="1"/>',
        ),
      ),
    ),

  ottoman: (c) =>
    layers(
      soft(0, 0, 67, 67, 17, c),
      `<path d="M-28-28L28 28M28-28L-28 28" stroke="${shade(c, -0.3)}" stroke-width="1.6" stroke-opacity=".6"/>`,
      disc(0, 0, 3.4, shade(c, -0.2)),
    ),

  sideboard: (c) =>
    layers(
      wood(0, 0, 138, 43, 4, shade(c, 0.1)),
      placed(-44, 0, 0, layers(leaves(7, 17, 6, '#5f8f58'), disc(0, 0, 6, '#e8ded0'))),
      disc(2, 2, 11, '#cf7f4f'),
      ring(2, 2, 6, '#7a3a22', 3, 0.6),
      placed(44, 0, 4, hard(0, 0, 34, 22, 2, '#3f7f86')),
    ),

  // The second rect paints over the water with `url(#piece-sheen)`, so the SVG that takes in this
  // markup has to define that id. Each fish is x, y, colour and turn; its path faces right, and
  // 180 makes it swim left.
  fishTank: (c) =>
    layers(
      wood(0, 0, 108, 43, 4, c),
      '<rect x="-49" y="-17" width="98" height="34" rx="4" fill="#4fb4cf"/><rect x="-49" y="-17" width="98" height="34" rx="4" fill="url(#piece-sheen)"/><path d="M-49 8q20-6 38 0t38-1 22 0v6q0 4-4 4h-90q-4 0-4-4z" fill="#e8d3a0" fill-opacity=".8"/>',
      each(
        [
          [-26, -4, '#ff8a3c', 0],
          [4, 2, '#ffd54a', 180],
          [28, -7, '#ff6f7f', 0],
        ],
        ([x, y, f, t]) => placed(x, y, t, `<path d="M7 0C3-5-4-4-6 0s9 5 13 0zM-5 0l-6-4v8z" fill="${f}"/>`),
      ),
      placed(40, 8, 0, leaves(5, 10, 3, '#3f9a5a')),
    ),

  // A stroke lies half on each side of its path: at y 1.5 and 3 wide it covers y 0 to 3, within
  // the frame, which ends at 4.
  wallMirror: (c) =>
    layers(hard(0, 0, 78, 8, 2, c), '<path d="M-33 1.5h66" stroke="#dff1ff" stroke-width="3"/>'),

  grandfatherClock: (c) =>
    layers(wood(0, 0, 58, 38, 4, shade(c, 0.1)), hard(0, 15, 46, 8, 2, '#f4e6c4'), disc(0, -4, 9, '#d6b25a')),
} satisfies Record<string, DrawPiece>;
