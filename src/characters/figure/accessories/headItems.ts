import type { Vec3 } from '@/core/three/vec3';
import { type AccessoryPaint, type Piece, pair, piece, several } from './accessoryPiece';
import type { Reach } from './surface';

const { PI, sin, cos, max, min, hypot } = Math;
const ROUND = 2 * PI;

/** Height of the head's surface over a point beside its middle. */
const heightAt = (reach: Reach, x: number, z: number): number =>
  reach([x, 0, z], [0, 1, 0]) ?? Math.sqrt(max(0, 1 - x * x - z * z));

const move = (pieces: Piece[], [x, y, z]: Vec3): Piece[] =>
  pieces.map((own) => ({ ...own, p: [own.p[0] + x, own.p[1] + y, own.p[2] + z] }));

/** How far a pair may move from its place to stand beside a figure's own ears instead of on their tips. */
const STEPS_ASIDE = [
  [0, 0],
  [0, -0.2],
  [-0.14, 0],
  [-0.14, -0.2],
  [0, 0.2],
  [-0.26, 0],
  [-0.26, 0.15],
  [0.14, 0],
  [0, 0.35],
  [0.1, 0.45],
  [-0.14, 0.45],
] as const;

/** Height below which a place is no better for being lower. */
const LOWEST = 0.75;

/** Ears and horns: one on each side, each with its foot in the hair or hood below it. */
function onTop(foot: [x: number, z: number], deep: number, make: (side: number) => Piece[]) {
  return (reach: Reach): Piece[] => {
    const spots = STEPS_ASIDE.map(([aside, back]) => {
      const [x, z] = [foot[0] + aside, foot[1] + back];
      const height = max(heightAt(reach, x, z), heightAt(reach, -x, z));
      // Nor behind them, where nobody would see what was chosen.
      const hidden = max(0, heightAt(reach, x, z + 0.3) - height, heightAt(reach, -x, z + 0.3) - height);
      // A forehead lies lower than any place for ears.
      const high = max(LOWEST, height);
      return { x, z, height, cost: high + 1.2 * hypot(aside, back) + 1.5 * hidden };
    });
    const { x, z, height } = spots.reduce((best, spot) => (spot.cost < best.cost ? spot : best));
    return pair((side) => move(make(side), [x * side, height - deep, z])).flat();
  };
}

/** Crowns and party hats: they stand on the surface under their whole rim, and lean as it does. */
function standing([x, z]: [x: number, z: number], rim: number, deep: number, pieces: Piece[]) {
  return (reach: Reach): Piece[] => {
    const heights = Array.from({ length: 12 }, (_, n) =>
      heightAt(reach, x + rim * sin((ROUND * n) / 12), z + rim * cos((ROUND * n) / 12)),
    ).sort((a, b) => a - b);
    // A single leaf or ear under the rim doesn't lift it.
    const level = ((heights[5] as number) + (heights[6] as number)) / 2;
    return move(pieces, [x, level - deep, z]);
  };
}

/** A wreath that lies on the hair all around. */
function wreath(reach: Reach): Piece[] {
  const UP = 0.62;
  const far = (turn: number) =>
    min(1.45, reach([0, 0, 0], [cos(UP) * sin(turn), sin(UP), cos(UP) * cos(turn)]) ?? 1);
  const on = (turn: number, off: number): Vec3 => {
    const away = far(turn) + off;
    return [away * cos(UP) * sin(turn), away * sin(UP), away * cos(UP) * cos(turn)];
  };
  const blossom = (turn: number, paint: AccessoryPaint, size: number): Piece[] => {
    const [x, y, z] = on(turn, 0.02);
    // Petals around a middle, in the plane of the head's surface.
    const petals = several(5, (n) => {
      const [a, b] = [size * cos((ROUND * n) / 5), size * sin((ROUND * n) / 5)];
      return piece(
        'sphere',
        paint,
        [
          x + a * cos(turn) - b * sin(UP) * sin(turn),
          y + b * cos(UP),
          z - a * sin(turn) - b * sin(UP) * cos(turn),
        ],
        size * 0.72,
      );
    });
    return [
      ...petals,
      piece('sphere', paint === 'main' ? 'white' : 'main', on(turn, 0.02 + size * 0.5), size * 0.52),
    ];
  };
  return Array.from({ length: 12 }, (_, n) => (ROUND * n) / 12).flatMap((turn, n) => [
    ...[-0.13, 0.13].map((by) =>
      piece(
        'sphere',
        'leaf',
        on(turn + 0.26 + by, 0),
        [0.19, 0.07, 0.1],
        [0, turn + 0.26 + by, by > 0 ? 0.5 : -0.5],
      ),
    ),
    ...blossom(turn, n % 2 ? 'white' : 'main', n % 2 ? 0.095 : 0.13),
  ]);
}

/** A band over the head and a cup on each ear, as wide as whatever is worn below them. */
function headphones(reach: Reach): Piece[] {
  const far = (side: number, z: number) => reach([0, -0.05, z], [side, 0, 0]) ?? 0.9;
  // Not around bunches of hair, which start behind the ears.
  const wide = (side: number) => min(1.25, max(0.9, min(far(side, 0), far(side, 0.35) + 0.06)));
  const half = max(wide(1), wide(-1));
  const high = max(half, min(1.5, heightAt(reach, 0, 0) + 0.03));
  return [
    piece('arc', 'dark', [0, 0, 0], [half + 0.06, high, 1.3]),
    ...pair((side) => piece('sphere', 'dark', [(half - 0.02) * side, -0.08, 0], [0.13, 0.3, 0.3])),
    ...pair((side) => piece('sphere', 'main', [(half + 0.07) * side, -0.08, 0], [0.15, 0.27, 0.27])),
  ];
}

/**
 * By the number that looks are saved with, as all items here: hats that cover the head, and bands around it. They are
 * the same for everybody, around the middle of the head, in head radii.
 */
export const FIXED_HEAD_ITEMS: Readonly<Record<number, Piece[]>> = {
  // Beanie
  1: [
    piece('hemi', 'main', [0, 0.12, 0], [1.07, 1.06, 1.07], [-0.2, 0, 0]),
    piece('torus', 'main', [0, 0.16, 0.01], [0.99, 0.99, 1.15], [PI / 2 - 0.2, 0, 0]),
    piece('sphere', 'white', [0, 1.2, -0.22], 0.25),
  ],
  // Cap
  2: [
    piece('hemi', 'main', [0, 0.18, 0], [1.06, 0.92, 1.07], [-0.12, 0, 0]),
    piece('visor', 'main', [0, 0.38, 0.1], 1, [-0.02, 0, 0]),
    piece('sphere', 'main', [0, 1.1, -0.1], [0.1, 0.06, 0.1]),
  ],
  // Wizard hat
  3: [
    piece('pointedHat', 'main', [0, 0.42, 0], 1, [-0.14, 0, 0]),
    piece('torus', 'gold', [0, 0.56, 0], [0.9, 0.9, 0.5], [PI / 2 - 0.14, 0, 0]),
    piece('star', 'gold', [0, 0.95, 0.78], 0.2, [-0.5, 0, 0.2]),
    piece('star', 'gold', [0.42, 1.32, 0.42], 0.12, [-0.4, 0.8, 0]),
    piece('star', 'gold', [-0.5, 1.1, 0.5], 0.1, [-0.4, -0.8, 0.4]),
  ],
  // Straw hat
  7: [
    piece('strawHat', 'main', [0, 0.42, -0.04], 1, [-0.2, 0, 0]),
    piece('torus', 'pink', [0, 0.57, -0.07], [0.96, 0.96, 0.55], [PI / 2 - 0.2, 0, 0]),
  ],
  // Headband
  8: [
    piece('ring', 'main', [0, 0.12, 0.05], [0.93, 0.98, 1.7], [PI / 2 - 0.45, 0, 0]),
    piece('sphere', 'main', [0.58, 0.5, 0.78], [0.22, 0.14, 0.1], [0, 0.6, 0.5]),
  ],
};

/** These find their place on the hair, ears or hood that are there. */
export const FITTED_HEAD_ITEMS: Readonly<Record<number, (reach: Reach) => Piece[]>> = {
  // Party hat
  4: standing([0.15, 0], 0.34, 0.06, [
    piece('cone', 'main', [0.05, 0.5, 0], [0.42, 1.1, 0.42], [0, 0, -0.14]),
    piece('sphere', 'white', [0.13, 1.07, 0], 0.15),
    piece('torus', 'white', [-0.02, 0.03, 0], [0.38, 0.38, 0.45], [PI / 2, -0.14, 0]),
  ]),
  // Crown
  5: standing([0, 0], 0.55, 0.08, [
    piece('band', 'gold', [0, 0.17, 0], [0.66, 0.34, 0.66]),
    ...several(5, (n) =>
      piece(
        'cone',
        'gold',
        [0.64 * sin(1.2566 * n), 0.46, 0.64 * cos(1.2566 * n)],
        [0.2, 0.32, 0.07],
        [0, 1.2566 * n, 0],
      ),
    ),
    ...several(5, (n) =>
      piece('sphere', 'gold', [0.64 * sin(1.2566 * n), 0.63, 0.64 * cos(1.2566 * n)], 0.055),
    ),
    piece('sphere', 'main', [0, 0.19, 0.66], [0.11, 0.11, 0.06]),
    ...pair((side) => piece('sphere', 'main', [0.63 * sin(0.9 * side), 0.19, 0.63 * cos(0.9)], 0.07)),
  ]),
  // Flower crown
  6: wreath,
  // Headphones
  9: headphones,
  // Cat ears
  10: onTop([0.5, 0], 0.1, (side) => [
    piece('cone', 'main', [0.06 * side, 0.28, 0], [0.3, 0.7, 0.14], [0, 0, -0.26 * side]),
    piece('cone', 'pink', [0.05 * side, 0.25, 0.055], [0.18, 0.5, 0.1], [0, 0, -0.26 * side]),
  ]),
  // Bunny ears
  11: onTop([0.3, 0], 0.1, (side) => [
    piece('sphere', 'main', [0.05 * side, 0.66, -0.05], [0.22, 0.75, 0.14], [0, 0, -0.12 * side]),
    piece('sphere', 'pink', [0.05 * side, 0.64, 0.05], [0.12, 0.55, 0.06], [0, 0, -0.12 * side]),
  ]),
  // Bear ears
  12: onTop([0.6, 0], 0.08, (side) => [
    piece('sphere', 'main', [0.05 * side, 0.14, 0], [0.32, 0.32, 0.18]),
    piece('sphere', 'pink', [0.05 * side, 0.14, 0.1], [0.19, 0.19, 0.1]),
  ]),
  // Halo
  13: (reach) => [piece('ring', 'gold', [0, min(2, heightAt(reach, 0, 0)) + 0.42, 0], 0.62, [PI / 2, 0, 0])],
  // Devil horns
  14: onTop([0.45, 0.15], 0.06, (side) => [
    piece('cyl', 'main', [0.02 * side, 0.09, 0], [0.11, 0.28, 0.11], [0, 0, -0.45 * side]),
    piece('sphere', 'main', [0.081 * side, 0.216, 0], 0.112),
    piece('cone', 'main', [0.061 * side, 0.415, 0], [0.11, 0.4, 0.11], [0, 0, 0.1 * side]),
  ]),
  // Antenna
  15: onTop([0.28, 0], 0.06, (side) => [
    piece('cyl', 'dark', [0.09 * side, 0.3, 0], [0.035, 0.66, 0.035], [0, 0, -0.3 * side]),
    piece('sphere', 'main', [0.19 * side, 0.64, 0], 0.15),
  ]),
};

/** These go around the head, and the others stand on it. */
export const WRAPPED_HEAD_ITEMS: ReadonlySet<number> = new Set([1, 2, 8]);

/** These pull over the whole head: a figure's own ears or hat would stick out of them. */
export const COVERING_HEAD_ITEMS: ReadonlySet<number> = new Set([1, 2, 3, 7]);
