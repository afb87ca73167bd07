import type { Vec3 } from '@/core/three/vec3';
import { type Piece, pair, piece, rod, several } from './accessoryPiece';

const { PI, sin, cos } = Math;

/** The neck leads from the middle of the body to the left hand. */
const GUITAR_TILT = 0.69;
const alongGuitar = (far: number, z: number): Vec3 => [
  far * cos(GUITAR_TILT),
  far * sin(GUITAR_TILT) - 0.4,
  z,
];

/**
 * Leans from the hand past the face to over the top of the head, which lies at `crown` from the hand. Children's heads are as
 * wide as their arms are long.
 */
export function umbrella([x, y, z]: Vec3, isChild: boolean): Piece[] {
  const [width, inwards] = isChild ? [7.2, 0.22] : [5.6, 0.5];
  const canopy: Vec3 = [x * inwards, y + 1.7, z * 0.8];
  const high = Math.hypot(...canopy);
  const along = (far: number): Vec3 => [
    (canopy[0] * far) / high,
    (canopy[1] * far) / high,
    (canopy[2] * far) / high,
  ];
  const shaft = rod('dark', along(-1), along(high + 1.7), 0.08);
  const [leanBack, , leanAside] = shaft.r ?? [0, 0, 0];
  return [
    shaft,
    piece('canopy', 'main', canopy, width, [leanBack / 2, 0, leanAside / 2]),
    piece('sphere', 'dark', along(high + 2.1), 0.15),
  ];
}

const balloon = (high: number): Piece[] => [
  piece('cyl', 'white', [0, high / 2 - 0.6, 0], [0.025, high - 1.2, 0.025]),
  piece('sphere', 'main', [0, high, 0], [1.4, 1.65, 1.4]),
  piece('cone', 'main', [0, high - 1.7, 0], [0.25, 0.3, 0.25], [PI, 0, 0]),
];

/** By the number that looks are saved with. Around the right hand; what both hands hold reaches towards +x. */
export const HELD_ITEM_PIECES: Readonly<Record<number, Piece[]>> = {
  // Book, open towards its reader
  1: [
    piece('box', 'main', [1.3, 0.6, 0.9], [2.6, 1.9, 0.35], [0.9, 0, 0]),
    piece('box', 'white', [1.3, 0.62, 0.83], [2.4, 1.75, 0.3], [0.9, 0, 0]),
  ],
  // Mug
  2: [
    piece('cyl', 'main', [0, 0.55, 0.55], [0.55, 1.1, 0.55]),
    piece('torus', 'main', [0.6, 0.55, 0.55], 0.32, [0, PI / 2, 0]),
    piece('cyl', 'dark', [0, 1.06, 0.55], [0.48, 0.04, 0.48]),
  ],
  // Controller
  3: [
    piece('box', 'dark', [0.9, 0.2, 0.9], [2.6, 0.45, 1.1], [-0.5, 0, 0]),
    piece('sphere', 'main', [1.8, 0.25, 0.9], [0.55, 0.3, 0.55]),
    piece('sphere', 'main', [0, 0.25, 0.9], [0.55, 0.3, 0.55]),
    piece('sphere', 'pink', [0.35, 0.55, 0.75], 0.13),
    piece('sphere', 'leaf', [1.45, 0.55, 0.75], 0.13),
  ],
  // Phone, its screen towards whoever holds it
  4: [
    piece('box', 'dark', [0, 0.75, 0.5], [0.75, 1.45, 0.1], [0.6, 0, 0]),
    piece('box', 'main', [0, 0.76, 0.45], [0.65, 1.25, 0.05], [0.6, 0, 0]),
  ],
  // Plushie
  5: [
    piece('sphere', 'main', [0.9, 0.3, 1.1], [1.1, 1, 0.9]),
    piece('sphere', 'main', [0.9, 1.4, 1.1], [0.75, 0.7, 0.7]),
    ...pair((side) => piece('sphere', 'main', [0.9 + 0.55 * side, 1.95, 1.1], [0.28, 0.28, 0.2])),
    piece('sphere', 'white', [0.9, 1.3, 1.65], [0.32, 0.24, 0.18]),
    ...pair((side) => piece('sphere', 'dark', [0.9 + 0.25 * side, 1.52, 1.68], [0.08, 0.08, 0.05])),
  ],
  // Lantern
  6: [
    piece('arc', 'dark', [0, -0.2, 0], 0.45, [0, 0, PI]),
    piece('cyl', 'gold', [0, -1, 0], [0.55, 0.1, 0.55]),
    piece('cyl', 'white', [0, -1.6, 0], [0.42, 1.1, 0.42]),
    piece('cone', 'gold', [0, -2.35, 0], [0.6, 0.45, 0.6], [PI, 0, 0]),
    piece('cyl', 'gold', [0, -2.2, 0], [0.55, 0.1, 0.55]),
  ],
  // Guitar
  8: [
    piece('sphere', 'main', [0, -0.4, 1.1], [1.5, 1.5, 0.45]),
    piece('sphere', 'main', alongGuitar(1.5, 1.1), [1.1, 1.1, 0.42]),
    piece('sphere', 'dark', alongGuitar(0.75, 1.45), [0.45, 0.45, 0.14]),
    piece('box', 'dark', alongGuitar(-0.7, 1.5), [0.2, 0.9, 0.16], [0, 0, GUITAR_TILT]),
    piece('box', 'dark', alongGuitar(2.9, 1.45), [3.6, 0.32, 0.2], [0, 0, GUITAR_TILT]),
    piece('box', 'main', alongGuitar(4.9, 1.42), [0.8, 0.55, 0.2], [0, 0, GUITAR_TILT]),
  ],
  // Balloon
  9: balloon(9.6),
  // Flower
  10: [
    piece('cyl', 'leaf', [0, 1.1, 0.3], [0.07, 2.4, 0.07], [0.25, 0, 0]),
    piece('sphere', 'leaf', [0.3, 1, 0.25], [0.35, 0.12, 0.2], [0, 0, 0.6]),
    ...several(5, (n) =>
      piece(
        'sphere',
        'main',
        [0.38 * sin(1.2566 * n), 2.35, 0.62 + 0.38 * cos(1.2566 * n)],
        [0.3, 0.3, 0.14],
      ),
    ),
    piece('sphere', 'gold', [0, 2.37, 0.62], 0.2),
  ],
};

/** What differs for children: their heads are high above their hands. */
export const CHILD_HELD_ITEM_PIECES: Readonly<Record<number, Piece[]>> = { 9: balloon(16) };

const TILT = 0.75;
const SCREEN = 0.06;

/** What people hold while they use the tablet of a room. */
export const ROOM_TABLET_PIECES: Piece[] = [
  piece('box', 'dark', [1.3, 0.33, 0.81], [2.8, 1.9, 0.14], [TILT, 0, 0]),
  piece(
    'box',
    'main',
    [1.3, 0.33 + SCREEN * sin(TILT), 0.81 - SCREEN * cos(TILT)],
    [2.5, 1.65, 0.04],
    [TILT, 0, 0],
  ),
];
