import { type Piece, pair, piece } from './accessoryPiece';

const { PI } = Math;

const bridge = piece('cyl', 'main', [0, 0.08, 1], [0.03, 0.2, 0.03], [0, 0, PI / 2]);

/** These cover the mouth, not the eyes. */
export const MASKS: ReadonlySet<number> = new Set([5, 6]);

/** By the number that looks are saved with. Around the middle of the face, in face radii: its surface is at z 1. */
export const FACE_ITEM_PIECES: Readonly<Record<number, Piece[]>> = {
  // Round glasses
  1: [...pair((side) => piece('ring', 'main', [0.36 * side, 0.05, 0.98], 0.3, [0, 0.2 * side, 0])), bridge],
  // Sunglasses
  2: [
    ...pair((side) => piece('sphere', 'dark', [0.36 * side, 0.06, 0.97], [0.3, 0.22, 0.06])),
    piece('box', 'main', [0, 0.2, 0.98], [1.05, 0.06, 0.05]),
  ],
  // Heart glasses
  3: [...pair((side) => piece('heart', 'main', [0.36 * side, 0.05, 0.98], 0.32)), bridge],
  // Nerd glasses
  4: [
    ...pair((side) => piece('box', 'main', [0.36 * side, 0.05, 0.98], [0.5, 0.36, 0.05])),
    ...pair((side) => piece('box', 'white', [0.36 * side, 0.05, 1], [0.4, 0.27, 0.02])),
    bridge,
  ],
  // Face mask
  5: [piece('veil', 'main', [0, 0, 0], [0.86, 1.25, 1.1])],
  // Bandana
  6: [
    piece('veil', 'main', [0, 0.06, 0], [0.9, 1.25, 1.14]),
    piece('cone', 'main', [0, -1.02, 0.7], [0.52, 0.78, 0.05], [PI + 0.26, 0, 0]),
  ],
};
