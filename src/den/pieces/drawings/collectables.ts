/*
 * Collectables and party pieces as seen from above, each a function from colour to SVG markup that
 * `drawPiece` finds by type. Patterns are reckoned from the index and never from chance, so a
 * piece gives the same markup at every drawing. `neonSign` and `poster` also have a front, which
 * `PieceIcon` prefers, so a change here does not show on their cards.
 */
import type { DrawPiece } from '../drawPiece';
import { disc, each, halo, hard, layers, pick, placed, repeat, ring, shade, soft, wood } from './shapes';

export const collectables = {
  // Each entry is a metal, a place along the shelf and a radius. The outermost reach 38 + 9 = 47,
  // inside the glass that ends at 54.
  trophyCase: (c) =>
    layers(
      wood(0, 0, 118, 38, 3, c),
      '<rect x="-54" y="-13" width="108" height="28" rx="2" fill="#cfe6f0" fill-opacity=".32"/>',
      each(
        [
          ['#d4af37', -38, 9],
          ['#c4c7cc', -12, 8],
          ['#b0723f', 13, 8],
          ['#d4af37', 38, 9],
        ],
        ([m, x, r]) => layers(disc(x, 1, r, m, 'sheen'), ring(x, 1, r * 0.5, '#fff', 1.6, 0.6)),
      ),
    ),

  arcade: (c) =>
    layers(
      hard(0, 0, 78, 88, 6, c),
      hard(0, -32, 70, 16, 3, '#ff5a8a'),
      '<path d="M-29-18h58l4 30H-33z" fill="#0d1230"/><path d="M-12-8h6v6h-6zM6-8h6v6H6zM-6 0H6v5H-6z" fill="#7ff0c8"/>',
      hard(0, 28, 72, 26, 4, shade(c, 0.18)),
      disc(-20, 28, 6, '#ff4f5f'),
      disc(6, 32, 4, '#ffd54a'),
      disc(18, 26, 4, '#5fd3ff'),
    ),

  globe: (c) =>
    layers(
      ring(0, 0, 22, '#b98a3c', 3),
      disc(0, 0, 19, c),
      '<path d="M-10-10c6-5 12-3 11 2s-7 4-6 9-7 3-9-2 0-6 4-9zM6 2c5-2 9 1 8 5s-6 6-8 3-3-6 0-8z" fill="#7fb069"/>',
    ),

  statue: (c) =>
    layers(
      hard(0, 0, 46, 46, 4, shade(c, -0.08)),
      soft(0, 3, 33, 18, 9, c),
      disc(0, 0, 9, shade(c, 0.3)),
      `<path d="M-6-2q6-6 12 0" fill="none" stroke="${shade(c, -0.3)}" stroke-width="2"/>`,
    ),

  // A stalk and its ear are two shapes with the same turn round the middle of the vase; if only
  // one of the angles changed, the ears would leave their stalks.
  vase: (c) =>
    layers(
      disc(0, 0, 18, c),
      disc(0, 0, 8, '#1f3440'),
      repeat(
        5,
        (i) =>
          `<path transform="rotate(${i * 72 + 12})" d="M0 0q5-12 0-23" stroke="#c9a46a" stroke-width="1.8" fill="none"/><ellipse transform="rotate(${i * 72 + 12})" cy="-23" rx="3.5" ry="7" fill="#efd9ae"/>`,
      ),
    ),

  // The three legs turn singly, 120 degrees apart. The tube and its two brass ends are one group,
  // so that they stay in line when turned by 32 degrees.
  telescope: (c) =>
    layers(
      repeat(
        3,
        (i) =>
          `<path transform="rotate(${i * 120 + 20})" d="M0 0V36" stroke="#8a5f3c" stroke-width="5" stroke-linecap="round"/>`,
      ),
      placed(
        0,
        0,
        32,
        layers(
          hard(0, -4, 17, 62, 6, shade(c, 0.2)),
          hard(0, -34, 21, 10, 3, '#d6b25a'),
          hard(0, 24, 11, 12, 3, '#d6b25a'),
        ),
      ),
    ),

  // `halo` draws one and a half times the radius it is given: 44 becomes 66, so the glow reaches
  // past the ends of the tube at 54.
  neonSign: (c) =>
    layers(
      halo(44, 'pink'),
      `<rect x="-54" y="-3" width="108" height="6" rx="3" fill="#fff" stroke="${c}" stroke-width="3"/>`,
    ),

  poster: (c) => hard(0, 0, 68, 7, 1, c),

  jukebox: (c) =>
    layers(
      hard(0, 0, 93, 52, 18, c),
      `<path d="M-38 18V-2a18 18 0 0 1 18-18h40A18 18 0 0 1 38-2v20" fill="none" stroke="#ffd54a" stroke-width="4"/><path d="M-31 18V0a14 14 0 0 1 14-14h34A14 14 0 0 1 31 0v18" fill="none" stroke="#7ff0e0" stroke-width="3"/>`,
      disc(0, 5, 11, '#15131a', 'sheen'),
      disc(0, 5, 3.5, '#ffd54a'),
    ),

  // The colour index grows by 3 along a row and by 1, going round the five colours, from one row
  // to the next. A row thus shows each colour once, and no tile has its own colour beside, above
  // or below it. Tile 7, in column 2 of row 1, gets 7 * 3 + 1 = 22 and so colour 2. With a factor
  // of 5 each row would be of one colour.
  discoFloor: (c) =>
    layers(
      hard(0, 0, 198, 198, 4, '#1c1730'),
      repeat(
        25,
        (i) =>
          `<rect x="${-94 + (i % 5) * 38}" y="${-94 + Math.floor(i / 5) * 38}" width="35" height="35" rx="3" fill="${pick([c, '#ff5aa8', '#45d8cc', '#ffd54a', '#5f8fff'], i * 3 + Math.floor(i / 5))}" fill-opacity="${0.6 + (i % 3) * 0.18}"/>`,
      ),
      '<rect x="-99" y="-99" width="198" height="198" fill="url(#piece-puff)"/>',
    ),

  confettiCannon: (c) =>
    layers(
      hard(0, -6, 24, 34, 8, c),
      '<path d="M-12-12h24M-12-2h24" stroke="#fff" stroke-width="4" stroke-opacity=".85"/>',
      disc(-15, -12, 6, '#3a2a40'),
      disc(15, -12, 6, '#3a2a40'),
      repeat(
        11,
        (i) =>
          `<rect transform="translate(${((i * 17) % 34) - 17} ${14 + ((i * 5) % 14)}) rotate(${i * 40})" width="4" height="2.4" fill="${pick(['#ffd54a', '#5fd3ff', '#8fe08a', '#ff8ac0'], i)}"/>`,
      ),
    ),

  mailbox: (c) =>
    layers(
      hard(0, 0, 43, 36, 9, c),
      hard(0, 15, 41, 7, 3, shade(c, 0.25)),
      `<path d="M18-10v14" stroke="#ff5a4a" stroke-width="4"/><path d="M-12-8H8v13h-20zM-12-8l10 7L8-8" fill="#fff8ea" stroke="#c9b8a0"/>`,
    ),

  // The curtain is five folds of 13, from -54 to 11, and leaves the right side open. Each further
  // pair after `t` mirrors the bend before it, which makes the folds go in and out by turns.
  photoBooth: (c) =>
    layers(
      hard(0, 0, 128, 117, 5, c),
      '<rect x="-54" y="-48" width="108" height="96" rx="2" fill="#2a1620"/>',
      disc(-18, 6, 17, '#a8553a'),
      hard(40, 0, 18, 46, 3, '#3a4150'),
      disc(34, 0, 6, '#7fd0ff'),
      `<path d="M-54 50q7-9 13 0t13 0 13 0 13 0 13 0" fill="none" stroke="${shade(c, 0.3)}" stroke-width="7"/>`,
      hard(0, -50, 96, 9, 2, '#ffe6a8'),
    ),
} satisfies Record<string, DrawPiece>;
