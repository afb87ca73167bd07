import { type Piece, pair, piece, several } from './accessoryPiece';

const { PI } = Math;

/** By the number that looks are saved with. Around the chest, in back sizes (¾ of the way from there to the head). */
export const BACK_ITEM_PIECES: Readonly<Record<number, Piece[]>> = {
  // Scarf
  1: [
    piece('torus', 'main', [0, 0.95, 0.05], [0.75, 0.75, 1.1], [PI / 2, 0, 0]),
    piece('box', 'main', [0.3, 0.5, 0.5], [0.28, 0.7, 0.08], [0.15, 0, 0.1]),
  ],
  // Bow tie
  2: [
    ...pair((side) =>
      piece('cone', 'main', [0.2 * side, 0.9, 0.62], [0.16, 0.3, 0.1], [0, 0, (-PI / 2) * side]),
    ),
    piece('sphere', 'main', [0, 0.9, 0.64], 0.07),
  ],
  // Backpack
  3: [
    piece('box', 'main', [0, 0.1, -0.75], [1.1, 1.3, 0.55]),
    piece('box', 'main', [0, -0.25, -1.05], [0.8, 0.55, 0.15]),
    ...pair((side) =>
      piece('cyl', 'dark', [0.45 * side, 0.3, -0.15], [0.06, 1.4, 0.06], [PI / 2 - 0.3, 0, 0]),
    ),
  ],
  // Angel wings
  4: [-1, 1].flatMap((side) =>
    several(3, (n) =>
      piece(
        'sphere',
        'white',
        [side * (0.7 + 0.45 * n), 0.55 - 0.2 * n, -0.7],
        [0.5 - 0.06 * n, 0.25, 0.07],
        [0, 0.35 * side, side * (0.5 + 0.2 * n)],
      ),
    ),
  ),
  // Bat wings
  5: [
    ...pair((side) =>
      piece('cone', 'dark', [side, 0.45, -0.65], [0.55, 1.4, 0.05], [0, 0.4 * side, 1.9 * side]),
    ),
    ...pair((side) =>
      piece('cone', 'dark', [1.3 * side, 0.2, -0.6], [0.35, 0.9, 0.05], [0, 0.4 * side, 2.4 * side]),
    ),
  ],
  // Butterfly wings
  6: [
    ...pair((side) =>
      piece('sphere', 'main', [0.75 * side, 0.55, -0.7], [0.55, 0.7, 0.05], [0, 0.4 * side, 0.5 * side]),
    ),
    ...pair((side) =>
      piece('sphere', 'pink', [0.65 * side, -0.2, -0.68], [0.35, 0.45, 0.05], [0, 0.4 * side, -0.3 * side]),
    ),
  ],
  // Cape
  7: [
    piece('box', 'main', [0, -0.55, -0.62], [1.5, 2.2, 0.06], [0.08, 0, 0]),
    piece('torus', 'gold', [0, 0.95, 0.05], 0.62, [PI / 2, 0, 0]),
  ],
  // Cat tail
  8: [piece('torus', 'main', [0, -0.6, -0.9], 0.6, [0, PI / 2, -0.6])],
  // Fox tail
  9: [
    piece('sphere', 'main', [0, -0.6, -1.05], [0.35, 0.35, 0.9], [-0.7, 0, 0]),
    piece('sphere', 'white', [0, -0.05, -1.55], [0.22, 0.22, 0.3], [-0.7, 0, 0]),
  ],
};
