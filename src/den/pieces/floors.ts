/*
 * Draws a square of floor, 200 by 200, as SVG markup in the style asked for. `drawFloor` first
 * lays a base in a shade of the colour, then the style's pattern over it, so gaps in a pattern
 * show the base as joints. When the lookup finds no style, planks are laid. Scattered marks come
 * from remainders instead of chance, so each drawing of a tile is the same.
 */
import { each, layers, pick, repeat, shade } from './drawings/shapes';

type Floor = (color: string) => string;

/** One tile of 2 by 2 metres each, in centimetres. */
const floors: Readonly<Record<string, Floor>> = {
  planks: (c) =>
    repeat(8, (r) =>
      repeat(2, (i) => {
        // Each row slides left by 0 to 199 so that the joints do not line up: row 1 starts its
        // planks at -77 and 123. Two planks of 200 therefore cover the tile at any shift. Both
        // look alike within a row, so what the right edge cuts off goes on at the left of the next
        // tile.
        const x = i * 200 - ((r * 77) % 200),
          y = r * 25;
        // Tone goes by the row alone; a tone for each plank would break the match across the
        // tile's edge.
        return `<rect x="${x}" y="${y}" width="200" height="25" fill="${shade(c, pick([-0.06, 0.06, 0, -0.1, 0.1, -0.03, 0.05, -0.08], r))}"/><path d="M${x + 6} ${y + 8}q46-4 96 0t90 0M${x + 12} ${y + 17}q40 4 90 0t84 1" stroke="${shade(c, -0.24)}" stroke-width="1" fill="none" stroke-opacity=".4"/><path d="M${x} ${y}v25M${x} ${y}h200" fill="none" stroke="${shade(c, -0.5)}" stroke-width="1.2" stroke-opacity=".5"/>`;
      }),
    ),

  parquet: (c) =>
    repeat(16, (i) => {
      // Sixteen blocks of 50, four to a row. Adding the row to `i` turns neighbours both ways:
      // block 4, below block 0, gives 4 + 1 = 5, odd, and stands upright.
      const x = (i % 4) * 50,
        y = (i >> 2) * 50,
        up = (i + (i >> 2)) % 2;
      // Four strips of 12.5 fill a block. `k + i` goes up to 18 for four tones, so `pick` has to
      // take indexes past the end of its list.
      return repeat(
        4,
        (k) =>
          `<rect x="${x + (up ? k * 12.5 : 0)}" y="${y + (up ? 0 : k * 12.5)}" width="${up ? 12.5 : 50}" height="${up ? 50 : 12.5}" fill="${shade(c, pick([-0.03, 0.04, 0, 0.06], k + i) + (up ? -0.05 : 0.04))}" stroke="${shade(c, -0.3)}" stroke-width=".6"/>`,
      );
    }),

  // Tiles of 48 on a grid of 50 leave 1 free on each side, where the base shows as a joint 2 wide.
  tiles: (c) =>
    repeat(
      16,
      (i) =>
        `<rect x="${(i % 4) * 50 + 1}" y="${(i >> 2) * 50 + 1}" width="48" height="48" rx="2" fill="${shade(c, 0.2 + (i % 3) * 0.06)}"/>`,
    ),

  // Without the row in the sum the colours would form stripes, because a row has an even four
  // squares.
  checker: (c) =>
    repeat(
      16,
      (i) =>
        `<rect x="${(i % 4) * 50}" y="${(i >> 2) * 50}" width="50" height="50" fill="${(i + (i >> 2)) % 2 ? shade(c, -0.2) : shade(c, 0.62)}"/>`,
    ),

  marble: (c) =>
    `<rect width="200" height="200" fill="${shade(c, 0.7)}"/><path d="M0 40q40 30 90 6t110 22M0 150q60-40 100 4t100-10M60 0q-10 60 30 100t10 100" fill="none" stroke="${shade(c, 0.2)}" stroke-width="2" stroke-opacity=".6"/><path d="M0 0h200v200M100 0v200M0 100h200" fill="none" stroke="${shade(c, 0.3)}"/>`,

  // Outlines have the same shade as the base below, so strokes and gaps join into one bed of
  // mortar.
  stone: (c) =>
    each(
      [
        'M2 2h86l8 50-60 22L2 60z',
        'M94 2h104v56l-58 14-38-20z',
        'M2 66l34 14 8 54-42 12z',
        'M42 78l56-22 36 20-4 62-80-4z',
        'M138 78l60-14v68l-64 6z',
        'M2 152l46-14 44 6-8 54H2z',
        'M98 144l100-6v60H90z',
      ],
      (d, i) =>
        `<path d="${d}" fill="${shade(c, pick([0.1, -0.06, 0.18, 0.04, 0.14, -0.02, 0.08], i))}" stroke="${shade(c, -0.45)}" stroke-width="4" stroke-linejoin="round"/>`,
    ),

  // 73 and 200 share no factor, so none of the 160 marks has the same x as another.
  carpet: (c) =>
    layers(
      `<rect width="200" height="200" fill="${c}"/>`,
      repeat(
        160,
        (i) =>
          `<path d="M${(i * 73) % 200} ${(i * 41) % 197}l3 3" stroke="${shade(c, i % 2 ? 0.22 : -0.2)}" stroke-width="2" stroke-linecap="round"/>`,
      ),
    ),

  concrete: (c) =>
    layers(
      `<rect width="200" height="200" fill="${shade(c, 0.12)}"/>`,
      repeat(
        40,
        (i) =>
          `<circle cx="${(i * 53) % 200}" cy="${(i * 97) % 200}" r="${1 + (i % 4)}" fill="${shade(c, i % 2 ? -0.14 : 0.3)}" fill-opacity=".35"/>`,
      ),
      `<path d="M0 0h200v200" fill="none" stroke="${shade(c, -0.3)}" stroke-width="1.5"/>`,
    ),
};

/** The tile of which a floor is laid, by its style and colour. */
export const drawFloor = (style: string, color: string): string =>
  `<rect width="200" height="200" fill="${shade(color, -0.45)}"/>${(floors[style] ?? floors.planks)?.(color)}`;
