/*
 * Draws pieces that hang on or stand against a wall, seen from above as shallow strips around
 * their own middle. Most are a bar in the piece's colour with a line for the face, while the shelf
 * and the fireplace carry things of their own. Parts drawn later cover those before them.
 */
import type { DrawPiece } from '../drawPiece';
import { books, disc, flame, halo, hard, layers, leaves, placed, repeat, shade, wood } from './shapes';

export const wallPieces = {
  wallShelf: (c) =>
    layers(
      wood(0, 0, 118, 23, 2, shade(c, 0.1)),
      books(-54, 0, 36, 18),
      placed(8, 0, 0, layers(leaves(6, 11, 4, '#5f8f58'), disc(0, 0, 4, '#c4704a'))),
      placed(40, 0, 8, hard(0, 0, 18, 12, 1, '#d9a441')),
    ),

  wallArt: (c) =>
    layers(hard(0, 0, 118, 9, 1.5, c), '<path d="M-52 1.5h104" stroke="#264653" stroke-width="3"/>'),

  // Nine photos, 24 wide and 35 apart, run from x -152 to 152, which centres the row on the 340
  // wide board. Another count or spacing needs another start.
  photoBoard: (c) =>
    layers(
      hard(0, 0, 340, 9, 1.5, shade(c, 0.1)),
      repeat(
        9,
        (i) =>
          `<rect x="${-152 + i * 35}" y="-1" width="24" height="5" fill="#fff8ea" stroke="#cdb89a" stroke-width=".6"/>`,
      ),
    ),

  socialRadar: (c) =>
    layers(hard(0, 0, 200, 9, 1.5, c), '<path d="M-92 2h184" stroke="#5fd39a" stroke-width="3"/>'),

  wallLabel: (c) => hard(0, 0, 118, 7, 1.5, c),

  clock: (c) => layers(hard(0, 0, 58, 9, 4, c), '<path d="M-20 2h40" stroke="#fff8ea" stroke-width="3"/>'),

  // The order does the masking here. The glow lies below the body, the mantel hides the upper ends
  // of the joints, and the fire opening at y 2 begins where the joints at x -30 and 30 stop. The
  // log comes before the flames, so they burn in front of it.
  fireplace: (c) =>
    layers(
      placed(0, 40, 0, halo(84)),
      hard(0, 4, 178, 54, 4, shade(c, 0.18)),
      `<path d="M-60-18v40M-30-18v20M30-18v20M60-18v40M-88 2h28M60 2h28" stroke="${shade(c, -0.25)}" stroke-width="1.2" stroke-opacity=".6"/>`,
      wood(0, -14, 182, 26, 3, '#6b4a30'),
      `<rect x="-44" y="2" width="88" height="26" rx="3" fill="#2a1410"/>`,
      placed(0, 14, 0, wood(0, 3, 56, 8, 4, '#5a3524')),
      placed(-13, 13, 0, flame(0.8)),
      placed(11, 14, 0, flame(0.95)),
      disc(-62, -14, 5, '#f6e3c0'),
      disc(-48, -13, 4, '#f6e3c0'),
      placed(58, -14, -6, hard(0, 0, 26, 8, 1, '#d9a441')),
    ),
} satisfies Record<string, DrawPiece>;
