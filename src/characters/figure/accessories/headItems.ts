import { type Piece, pair, piece, several } from './accessoryPiece';

const { PI, sin, cos } = Math;

/** By the number that looks are saved with. Around the middle of the head, in head radii. */
export const HEAD_ITEM_PIECES: Readonly<Record<number, Piece[]>> = {
  // Beanie
  1: [
    piece('hemi', 'main', [0, 0.1, 0], [1.08, 1.02, 1.08], [-0.2, 0, 0]),
    piece('torus', 'main', [0, 0.1, 0], [1.02, 1.02, 1.3], [PI / 2 - 0.2, 0, 0]),
    piece('sphere', 'white', [0, 1.15, -0.15], 0.28),
  ],
  // Cap
  2: [
    piece('hemi', 'main', [0, 0.2, 0], [1.05, 0.85, 1.05], [-0.15, 0, 0]),
    piece('cyl', 'main', [0, 0.3, 0.95], [0.62, 0.06, 0.55], [0.12, 0, 0]),
    piece('sphere', 'main', [0, 1.05, -0.1], 0.1),
  ],
  // Wizard hat
  3: [
    piece('cone', 'main', [0, 1.55, -0.1], [0.88, 1.9, 0.88], [-0.12, 0, 0]),
    piece('cyl', 'main', [0, 0.62, 0], [1.45, 0.08, 1.45]),
    piece('sphere', 'gold', [0.27, 1.3, 0.54], [0.12, 0.12, 0.05]),
  ],
  // Party hat
  4: [
    piece('cone', 'main', [0.15, 1.33, 0], [0.42, 1.1, 0.42], [0, 0, -0.18]),
    piece('sphere', 'white', [0.25, 1.88, 0], 0.14),
    piece('ring', 'white', [0.08, 0.9, 0], 0.39, [PI / 2, -0.18, 0]),
  ],
  // Crown
  5: [
    piece('cyl', 'gold', [0, 0.92, 0], [0.62, 0.32, 0.62]),
    ...several(5, (n) =>
      piece('cone', 'gold', [0.55 * sin(1.2566 * n), 1.22, 0.55 * cos(1.2566 * n)], [0.13, 0.3, 0.13]),
    ),
    piece('sphere', 'main', [0, 0.95, 0.6], [0.1, 0.1, 0.06]),
  ],
  // Flower crown
  6: [
    piece('torus', 'leaf', [0, 0.72, 0], 0.9, [PI / 2 - 0.15, 0, 0]),
    ...several(7, (n) => {
      const angle = 0.9 * n - 2.7;
      const at = [0.9 * sin(angle), 0.78 + 0.12 * cos(angle), 0.9 * cos(angle)] as const;
      return piece('sphere', n % 2 ? 'white' : 'main', at, 0.17);
    }),
  ],
  // Straw hat
  7: [
    piece('cyl', 'main', [0, 0.55, 0], [1.75, 0.05, 1.75]),
    piece('hemi', 'main', [0, 0.55, 0], [0.92, 0.7, 0.92]),
    piece('torus', 'pink', [0, 0.68, 0], [0.86, 0.86, 0.5], [PI / 2, 0, 0]),
  ],
  // Headband
  8: [
    piece('ring', 'main', [0, 0.12, 0.05], [0.93, 0.98, 1.7], [PI / 2 - 0.45, 0, 0]),
    piece('sphere', 'main', [0.58, 0.5, 0.78], [0.22, 0.14, 0.1], [0, 0.6, 0.5]),
  ],
  // Headphones
  9: [
    piece('arc', 'dark', [0, 0.05, 0], 1),
    ...pair((side) => piece('sphere', 'main', [0.86 * side, -0.05, 0], [0.25, 0.34, 0.34])),
  ],
  // Cat ears
  10: [
    ...pair((side) => piece('cone', 'main', [0.5 * side, 0.95, 0], [0.3, 0.7, 0.16], [0, 0, -0.3 * side])),
    ...pair((side) =>
      piece('cone', 'pink', [0.5 * side, 0.92, 0.07], [0.17, 0.49, 0.06], [0, 0, -0.3 * side]),
    ),
  ],
  // Bunny ears
  11: [
    ...pair((side) =>
      piece('sphere', 'main', [0.32 * side, 1.55, -0.05], [0.22, 0.75, 0.14], [0, 0, -0.12 * side]),
    ),
    ...pair((side) =>
      piece('sphere', 'pink', [0.32 * side, 1.52, 0.06], [0.12, 0.55, 0.05], [0, 0, -0.12 * side]),
    ),
  ],
  // Bear ears
  12: [
    ...pair((side) => piece('sphere', 'main', [0.62 * side, 0.72, 0], [0.32, 0.32, 0.18])),
    ...pair((side) => piece('sphere', 'pink', [0.62 * side, 0.72, 0.1], [0.18, 0.18, 0.08])),
  ],
  // Halo
  13: [piece('ring', 'gold', [0, 1.55, 0], 0.62, [PI / 2, 0, 0])],
  // Devil horns
  14: pair((side) =>
    piece('cone', 'main', [0.45 * side, 0.97, 0.15], [0.16, 0.5, 0.16], [-0.2, 0, -0.35 * side]),
  ),
  // Antenna
  15: [
    ...pair((side) =>
      piece('cyl', 'dark', [0.256 * side, 1.107, 0], [0.035, 0.9, 0.035], [0, 0, -0.3 * side]),
    ),
    ...pair((side) => piece('sphere', 'main', [0.48 * side, 1.55, 0], 0.15)),
  ],
};

/** These go around the head, and the others stand on it. */
export const WRAPPED_HEAD_ITEMS: ReadonlySet<number> = new Set([1, 2, 8]);

/** These pull over the whole head: a figure's own ears or hat would stick out of them. */
export const COVERING_HEAD_ITEMS: ReadonlySet<number> = new Set([1, 2, 3, 7]);
