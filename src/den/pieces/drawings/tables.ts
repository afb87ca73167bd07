/*
 * Draws tables, with the things that stand on them, as SVG markup around the middle of each piece.
 * `c` colours the furniture while the things on it keep fixed colours, but the game table has
 * fixed wood and takes `c` for its playing surface. Parts are listed from the bottom up, since
 * later markup covers earlier.
 */
import type { DrawPiece } from '../drawPiece';
import {
  chair,
  cup,
  disc,
  each,
  halo,
  hard,
  layers,
  leaves,
  pick,
  placed,
  repeat,
  ring,
  shade,
  soft,
  wood,
} from './shapes';

export const tables = {
  // The two sheets share nearly the same middle; the upper one is smaller and turned the other
  // way, so that the edges of the lower one still show.
  coffeeTable: (c) =>
    layers(
      wood(0, 0, 118, 68, 9, shade(c, 0.12)),
      placed(-34, -2, -9, hard(0, 0, 30, 22, 2, '#2f5a52')),
      placed(-33, -3, 6, hard(0, 0, 26, 18, 2, '#d9b26a')),
      cup(34, 6),
      leaves(6, 11, 4, '#5f8f58'),
      disc(0, 0, 4, '#c4704a'),
    ),

  sideTable: (c) =>
    layers(
      disc(0, 0, 26, shade(c, 0.12), 'sheen'),
      ring(0, 0, 20, shade(c, -0.25), 1, 0.6),
      cup(7, 6),
      placed(-7, -5, -20, hard(0, 0, 18, 13, 1.5, '#c4704a')),
    ),

  // The three rings stand at y -16, -4 and 8 on the narrow box at x 54, and `pick` gives each its
  // own colour by the same index.
  desk: (c) =>
    layers(
      wood(0, 0, 138, 68, 5, shade(c, 0.06)),
      `<path d="M-66 33H66" stroke="#45d8cc" stroke-width="2"/>`,
      hard(-14, -20, 82, 9, 3, '#151b26'),
      `<path d="M-52-14q38 16 76 0l8 12q-46 12-92 0z" fill="#6fc6ff" fill-opacity=".22"/>`,
      hard(54, -4, 22, 44, 3, '#1b222e'),
      repeat(3, (i) => ring(54, -16 + i * 12, 4, pick(['#ff6f9f', '#8f7cff', '#45d8cc'], i), 1.8)),
      hard(-14, 12, 60, 17, 3, '#232b39'),
      `<path d="M-40 9h52M-40 13h52" stroke="#8fa0b8" stroke-width="2" stroke-dasharray="3 1.5"/>`,
      hard(28, 12, 8, 12, 4, '#e8e4f0'),
    ),

  // Chairs come first, so the table top hides what reaches under it: they stand 119 from the
  // middle and the top ends at 94. The board counts 64 squares by row, with `i % 8` as column and
  // `i >> 3` as row. Adding the row to `i` swaps the colours from row to row: square 8 starts row
  // 1 with 8 + 1 = 9, odd and dark, under the light square 0. Men lie on square centres, such as
  // -35, 35 in the first column of the last row.
  gameTable: (c) =>
    layers(
      chair('#9a5638', 0, 0, -119),
      chair('#9a5638', 180, 0, 119),
      chair('#9a5638', -90, -119, 0),
      chair('#9a5638', 90, 119, 0),
      wood(0, 0, 188, 188, 16, '#6b4429'),
      soft(0, 0, 166, 166, 8, c),
      hard(0, 0, 88, 88, 3, '#4a2e1c'),
      repeat(
        64,
        (i) =>
          `<rect x="${-40 + (i % 8) * 10}" y="${-40 + (i >> 3) * 10}" width="10" height="10" fill="${(i + (i >> 3)) % 2 ? '#a8784c' : '#e6cfa3'}"/>`,
      ),
      each(
        [
          [-35, 35],
          [-15, 25],
          [5, 15],
          [25, 35],
        ],
        ([x, y]) => disc(x, y, 3.6, '#f6ecd8'),
      ),
      each(
        [
          [-25, -35],
          [-5, -15],
          [15, -35],
          [35, -25],
        ],
        ([x, y]) => disc(x, y, 3.6, '#3a2a20'),
      ),
    ),

  // Reads the piece as well as its colour: `frameColor` wins when it is set, and `c` serves only
  // for the fallback on null or undefined. The halo is drawn first, so the wood covers its middle
  // and the glow shows around it.
  nightstand: (c, piece) =>
    layers(
      halo(38),
      wood(0, 0, 48, 42, 4, piece.frameColor ?? shade(c, 0.12)),
      disc(0, -3, 13, '#ffe9bd'),
      disc(0, -3, 5, '#fffbe8'),
    ),

  recordPlayer: (c) =>
    layers(
      wood(0, 0, 78, 43, 4, shade(c, 0.08)),
      hard(0, 0, 70, 36, 3, '#241a14'),
      disc(-12, 0, 16, '#15131a', 'sheen'),
      ring(-12, 0, 12, '#fff', 0.5, 0.3),
      ring(-12, 0, 9, '#fff', 0.5, 0.3),
      disc(-12, 0, 5, '#d9705a'),
      '<path d="M22-11l-2 14-13 6" fill="none" stroke="#e8e6ea" stroke-width="2.4" stroke-linecap="round" stroke-linejoin="round"/><circle cx="22" cy="-11" r="3.4" fill="#cfd3d6"/>',
    ),
} satisfies Record<string, DrawPiece>;
