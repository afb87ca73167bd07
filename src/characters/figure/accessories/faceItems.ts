import type { Vec3 } from '@/core/three/vec3';
import { type Piece, pair, piece, rod } from './accessoryPiece';
import type { Reach } from './surface';

const { PI } = Math;

const bridge = piece('cyl', 'main', [0, 0.08, 1], [0.03, 0.2, 0.03], [0, 0, PI / 2]);

/** From the outer end of a lens over the temple to the ear. Hair may cover an arm, but no arm stands off the head. */
function arms(reach: Reach, from: number, high: number): Piece[] {
  const wideAt = (z: number) =>
    Math.min(...[-1, 1].map((side) => (reach([0, high, z], [side, 0, 0]) ?? 0.8) + 0.02));
  const temple = wideAt(0.5);
  // Below hoods and long hair they go on straight, or they would show between the strands.
  const [before, ear] = temple < 0.95 ? [temple, Math.min(1.1, wideAt(0))] : [0.82, 0.78];
  // Between two places on a round head, a straight arm would sink into it.
  const halfway = temple < 0.95 ? Math.min(1.1, wideAt(0.25)) : (before + ear) / 2;
  const steps = [
    [from, 0.95],
    [Math.max(from, before), 0.5],
    [Math.max(halfway, (before + ear) / 2), 0.25],
    [ear, 0],
  ] as const;
  return pair((side) =>
    steps.slice(1).map(([x, z], i) => {
      const [beforeX, beforeZ] = steps[i] as (typeof steps)[number];
      return piece(
        'box',
        'main',
        [((x + beforeX) / 2) * side, high, (z + beforeZ) / 2],
        [0.045, 0.06, Math.hypot(x - beforeX, z - beforeZ) + 0.02],
        [0, -Math.atan2(x - beforeX, beforeZ - z) * side, 0],
      );
    }),
  ).flat();
}

/** An upright rectangle of four bars. */
const frame = (x: number, y: number, z: number, [wide, high]: [number, number]): Piece[] => [
  ...[-1, 1].map((end) => piece('box', 'main', [x, y + (end * high) / 2, z], [wide + 0.07, 0.07, 0.07])),
  ...[-1, 1].map((end) => piece('box', 'main', [x + (end * wide) / 2, y, z], [0.07, high, 0.07])),
];

/** Farther out than this there is hair, and below it a cheek that is this far from the middle of the face. */
const [WIDEST_CHEEK, UNDER_HAIR] = [0.99, 0.9];
/** From where a mask ends to behind the ear: ahead of the middle of the face, and at which height for both loops. */
const LOOPS = [
  [0.58, -0.2, -0.46],
  [0.34, -0.12, -0.42],
  [0.16, -0.05, -0.36],
  [0, -0.04, -0.27],
  [-0.1, -0.15, -0.16],
] as const;

function earLoops(reach: Reach): Piece[] {
  return pair((side) => {
    const wideAt = (high: number, z: number) => reach([0, high, z], [side, 0, 0]) ?? UNDER_HAIR;
    const isHidden = LOOPS.some(
      ([z, upper, lower]) => Math.max(wideAt(upper, z), wideAt(lower, z)) > WIDEST_CHEEK,
    );
    const on = (high: number, z: number): Vec3 => {
      const below = isHidden ? Math.sqrt(UNDER_HAIR ** 2 - high ** 2 - z ** 2) : Number.POSITIVE_INFINITY;
      return [side * Math.min(below, wideAt(high, z) + 0.015), high, z];
    };
    return LOOPS.slice(1).flatMap(([z, upper, lower], i) => {
      const [beforeZ, beforeUpper, beforeLower] = LOOPS[i] as (typeof LOOPS)[number];
      return [
        rod('white', on(beforeUpper, beforeZ), on(upper, z), 0.018),
        rod('white', on(beforeLower, beforeZ), on(lower, z), 0.018),
      ];
    });
  }).flat();
}

/** These cover the mouth, not the eyes. */
export const MASKS: ReadonlySet<number> = new Set([5, 6]);

/** By the number that looks are saved with. Around the middle of the face, in face radii: its surface is at z 1. */
export const FACE_ITEMS: Readonly<Record<number, (reach: Reach) => Piece[]>> = {
  // Round glasses
  1: (reach) => [
    ...pair((side) => piece('ring', 'main', [0.36 * side, 0.05, 0.98], 0.3, [0, 0.2 * side, 0])),
    bridge,
    ...arms(reach, 0.66, 0.09),
  ],
  // Sunglasses
  2: (reach) => [
    ...pair((side) =>
      piece('sphere', 'dark', [0.36 * side, 0.06, 0.97], [0.3, 0.22, 0.06], [0, 0.2 * side, 0]),
    ),
    piece('box', 'main', [0, 0.2, 0.98], [1.3, 0.06, 0.05]),
    ...arms(reach, 0.65, 0.2),
  ],
  // Heart glasses
  3: (reach) => [
    ...pair((side) => piece('heart', 'main', [0.36 * side, 0.05, 0.98], 0.32)),
    bridge,
    ...arms(reach, 0.6, 0.14),
  ],
  // Nerd glasses
  4: (reach) => [
    ...pair((side) => frame(0.36 * side, 0.05, 0.98, [0.5, 0.4])).flat(),
    ...pair((side) => piece('box', 'glass', [0.36 * side, 0.05, 0.97], [0.46, 0.36, 0.01])),
    bridge,
    ...arms(reach, 0.63, 0.16),
  ],
  // Face mask
  5: (reach) => [piece('veil', 'main', [0, 0, 0]), ...earLoops(reach)],
  // Bandana
  6: () => [
    piece('wrap', 'main', [0, 0, 0]),
    piece('cone', 'main', [0, -1.02, 0.7], [0.52, 0.78, 0.05], [PI + 0.26, 0, 0]),
  ],
};
