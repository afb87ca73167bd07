/*
 * Turns a colour into SVG markup for the bathroom pieces, seen from above. `drawPiece` spreads
 * this map into its table and calls the function under the piece's type with a full six-digit
 * colour, which `shade` needs to read its channels. Later arguments of `layers` cover earlier
 * ones, so bodies come first and fittings last.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, each, hard, layers, placed, repeat, shade, soft } from './shapes';

export const bathroom = {
  // The water is 144 by 54 in a tub of 168 by 77, which leaves a rim of about 12 all round. Its
  // shape is there twice, first for the colour and then for the light, so both must change
  // together.
  bathtub: (c) =>
    layers(
      hard(0, 0, 168, 77, 30, c),
      '<rect x="-72" y="-27" width="144" height="54" rx="26" fill="#8fd0e2"/><rect x="-72" y="-27" width="144" height="54" rx="26" fill="url(#piece-puff)"/>',
      each(
        [
          [-40, -6, 11],
          [-26, 6, 9],
          [-50, 9, 8],
          [-14, -8, 7],
          [-34, 14, 6],
        ],
        ([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#fff" fill-opacity=".82"/>`,
      ),
      '<path d="M80 0H62" stroke="#9aa6b0" stroke-width="6" stroke-linecap="round"/>',
      placed(
        24,
        5,
        -20,
        '<path d="M8 0C4-6-5-5-7 0s10 6 15 0z" fill="#ffd54a"/><circle cx="6" cy="-1" r="4" fill="#ffd54a"/><path d="M9-1l4 1-4 1z" fill="#ff8a3c"/>',
      ),
    ),

  toilet: (c) =>
    layers(
      hard(0, -23, 41, 19, 5, c),
      hard(0, 9, 36, 48, 18, c),
      '<ellipse cy="11" rx="11" ry="16" fill="#b9d6e0" stroke="#93aab5"/><circle cy="-23" r="3" fill="#9aa6b0"/>',
    ),

  bathroomSink: (c) =>
    layers(
      hard(0, 0, 63, 47, 8, c),
      '<ellipse cy="4" rx="22" ry="15" fill="#cfdfe6" stroke="#a5b6bf"/><circle cy="5" r="2.5" fill="#7f8f99"/><path d="M0-19V-6" stroke="#9aa6b0" stroke-width="5" stroke-linecap="round"/>',
      disc(24, -14, 4, '#f2a7c3'),
    ),

  // Tiles lie in rows of five, 17 apart and 15.5 wide, so the darker base shows as joints. Tile 7
  // is in column 2 of row 1, at -8 -25, with an opacity of 0.6. The holes in the shower head are
  // spaced in radians.
  shower: (c) =>
    layers(
      hard(0, 0, 93, 93, 5, shade(c, 0.35)),
      repeat(
        25,
        (i) =>
          `<rect x="${-42 + (i % 5) * 17}" y="${-42 + Math.floor(i / 5) * 17}" width="15.5" height="15.5" rx="1" fill="${c}" fill-opacity="${0.45 + (i % 3) * 0.15}"/>`,
      ),
      '<path d="M-45-45H45V45" fill="none" stroke="#e6fbff" stroke-width="4" stroke-opacity=".9"/>',
      disc(-22, -22, 14, '#b4bec6', 'sheen'),
      repeat(
        7,
        (i) => `<circle cx="${-22 + 8 * Math.cos(i)}" cy="${-22 + 8 * Math.sin(i)}" r="1.2" fill="#56636d"/>`,
      ),
      '<circle cx="10" cy="10" r="4" fill="#7f909a"/>',
    ),

  // The laundry is drawn round 0 0 and then moved, so that each item turns round its own middle.
  washingMachine: (c) =>
    layers(
      hard(0, 0, 63, 63, 6, shade(c, 0.35)),
      hard(0, 26, 59, 8, 3, '#6f8ba0'),
      placed(-6, -6, -10, soft(0, 0, 34, 26, 5, '#8fb4c8')),
      placed(-3, -9, 6, soft(0, 0, 30, 18, 5, '#f4d3c0')),
      disc(21, 26, 3, '#fff'),
    ),

  bathMat: (c) =>
    layers(
      soft(0, 0, 88, 58, 9, c),
      `<rect x="-36" y="-21" width="72" height="42" rx="6" fill="none" stroke="${shade(c, 0.5)}" stroke-width="3" stroke-dasharray="2 4" stroke-linecap="round"/>`,
    ),
} satisfies Record<string, DrawPiece>;
