import type { Vec3 } from '@/core/three/vec3';
import { type AccessoryPaint, type Piece, pair, piece, several } from './accessoryPiece';

const { PI, sin, cos } = Math;

/** How far wings are swept back. */
const SWEEP = 0.4;

/** A point of a wing, `far` out from where it grows, `up` radians above the horizon. */
const onWing = (side: number, up: number, far: number): Vec3 => [
  side * (0.1 + far * cos(up) * cos(SWEEP)),
  0.3 + far * sin(up),
  -0.56 - far * cos(up) * sin(SWEEP),
];

function feather(
  paint: AccessoryPaint,
  side: number,
  up: number,
  length: number,
  width: number,
  thick = 0.06,
) {
  const turn: Vec3 = [0, SWEEP * side, up * side];
  return piece('sphere', paint, onWing(side, up, length * 0.9), [length, width, thick], turn);
}

/** One panel of a bat's wing, or with `outwards` one of the claws at its rim. */
function membrane(
  side: number,
  up: number,
  far: number,
  [radius, height]: [number, number],
  outwards = false,
) {
  const turn = side * (up - PI / 2) + (outwards ? 0 : PI);
  return piece('cone', 'dark', onWing(side, up, far), [radius, height, 0.05], [0, SWEEP * side, turn]);
}

export const CAPE = 7;
/** Bags, wings, capes and tails; the others are worn around the neck. */
export const BEHIND: ReadonlySet<number> = new Set([3, 4, 5, 6, CAPE, 8, 9]);

const clasp = piece('torus', 'gold', [0, 0.92, -0.02], [0.5, 0.42, 0.6], [PI / 2 + 0.1, 0, 0]);
/** Ends above skirts and tails. */
export const CHILD_CAPE: Piece[] = [piece('cape', 'main', [0, 0, 0], [1, 1.9, 1]), clasp];

/** By the number that looks are saved with. Around the chest, in back sizes (¾ of the way from there to the head). */
export const BACK_ITEM_PIECES: Readonly<Record<number, Piece[]>> = {
  // Scarf
  1: [
    piece('sphere', 'main', [0, 0.9, -0.02], [0.62, 0.17, 0.52], [0.14, 0, 0.05]),
    piece('sphere', 'main', [0, 1.05, 0], [0.52, 0.15, 0.46], [0.08, 0, -0.06]),
    piece('box', 'main', [0.24, 0.48, 0.62], [0.26, 0.85, 0.12], [-0.16, 0, 0.1]),
  ],
  // Bow tie
  2: [
    ...pair((side) =>
      piece('cone', 'main', [0.15 * side, 0.79, 0.48], [0.15, 0.3, 0.09], [0, 0, (PI / 2) * side]),
    ),
    piece('sphere', 'main', [0, 0.79, 0.46], [0.08, 0.08, 0.14]),
  ],
  // Backpack
  3: [
    piece('box', 'main', [0, -0.05, -0.77], [1, 1, 0.5]),
    piece('cyl', 'main', [0, 0.45, -0.77], [0.25, 1, 0.25], [0, 0, PI / 2]),
    piece('box', 'main', [0, -0.25, -1.05], [0.72, 0.45, 0.18]),
    piece('sphere', 'gold', [0, -0.1, -1.15], 0.06),
    ...pair((side) => piece('ring', 'dark', [0.42 * side, 0.27, -0.02], [0.6, 0.58, 1.4], [0, PI / 2, 0])),
  ],
  // Angel wings
  4: pair((side) => side).flatMap((side) => [
    feather('white', side, 0.95, 0.5, 0.17),
    feather('white', side, 0.62, 0.66, 0.17),
    feather('white', side, 0.28, 0.66, 0.17),
    feather('white', side, -0.08, 0.54, 0.16),
    feather('white', side, -0.45, 0.4, 0.14),
  ]),
  // Bat wings
  5: pair((side) => side).flatMap((side) => [
    ...several(3, (n) => membrane(side, 0.75 - 0.55 * n, 0.6, [0.36, 1.2])),
    ...several(4, (n) => membrane(side, 1.02 - 0.55 * n, 1.28, [0.1, 0.3], true)),
  ]),
  // Butterfly wings
  6: pair((side) => side).flatMap((side) => [
    feather('main', side, 0.62, 0.64, 0.42, 0.05),
    feather('pink', side, 0.62, 0.4, 0.22, 0.07),
    feather('pink', side, -0.6, 0.42, 0.3, 0.05),
  ]),
  // Cape
  7: [piece('cape', 'main', [0, -0.8, 0], [1, 3.5, 1]), clasp],
  // Cat tail
  8: [piece('catTail', 'main', [0, 0, 0])],
  // Fox tail
  9: [
    piece('sphere', 'main', [0, -1.05, -0.7], [0.17, 0.17, 0.38], [0.3, 0, 0]),
    piece('sphere', 'main', [0, -0.78, -1.22], [0.35, 0.35, 0.64], [0.7, 0, 0]),
    piece('sphere', 'white', [0, -0.4, -1.6], [0.24, 0.24, 0.4], [0.85, 0, 0]),
  ],
};
