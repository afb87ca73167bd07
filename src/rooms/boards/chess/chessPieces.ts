import { BoxGeometry, type BufferGeometry, CylinderGeometry, SphereGeometry } from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { joined } from '@/rooms/three/coloured';
import type { BoardKit } from '../kit/boardKit';
import { carve, egg, type Field, slab, stick, union, without } from '../kit/carve';
import { lathe, type Stroke, shaded } from '../kit/lathe';

export type ChessPiece = 'p' | 'n' | 'b' | 'r' | 'q' | 'k';

/** Height of the turned body, and half the width of its head. */
export const CHESS_PIECE_SIZES = {
  p: { h: 0.06, w: 0.02 },
  r: { h: 0.1, w: 0.04 },
  n: { h: 0.07, w: 0.03 },
  b: { h: 0.1, w: 0.022 },
  q: { h: 0.12, w: 0.026 },
  k: { h: 0.13, w: 0.03 },
} as const;

/** A heavy foot with two steps: the part that every piece of a set shares, and that makes it a set. */
const foot: Stroke[] = [
  [
    [0.053, 0],
    [0.056, 0.003],
    [0.056, 0.009],
    [0.0525, 0.0125],
  ],
  [
    [0.0525, 0.0125],
    [0.049, 0.0125],
  ],
  [
    [0.049, 0.0125],
    [0.0485, 0.0165],
    [0.0445, 0.0205],
  ],
  [
    [0.0445, 0.0205],
    [0.041, 0.0205],
  ],
];

/** The hollow sweep from the foot to the neck, and the collar that fingers grip. */
const stem = (neck: number, narrow: number, collar: number): Stroke[] => [
  [
    [0.041, 0.0205],
    [narrow + (0.041 - narrow) * 0.6, 0.0205 + (neck - 0.0205) * 0.24],
    [narrow + (0.041 - narrow) * 0.22, 0.0205 + (neck - 0.0205) * 0.58],
    [narrow, neck - 0.004],
  ],
  [
    [narrow, neck - 0.004],
    [collar * 0.86, neck - 0.001],
  ],
  [
    [collar * 0.86, neck - 0.001],
    [collar, neck + 0.002],
    [collar * 0.86, neck + 0.0055],
  ],
  [
    [collar * 0.86, neck + 0.0055],
    [narrow * 0.98, neck + 0.0065],
  ],
];

const dome = (radius: number, from: number, height: number): Stroke => [
  [radius, from],
  [radius * 0.92, from + height * 0.45],
  [radius * 0.6, from + height * 0.82],
  [0, from + height],
];

function pawn() {
  const { h } = CHESS_PIECE_SIZES.p;
  const ball = 0.026;
  const middle = h + 0.018;
  return joined(
    lathe([...foot, ...stem(h * 0.86, 0.0165, 0.031)], 24, 3),
    shaded(new SphereGeometry(ball, 16, 10).translate(0, middle, 0)),
  );
}

function rook() {
  const { h, w } = CHESS_PIECE_SIZES.r;
  const body = lathe(
    [
      ...foot,
      ...stem(h * 0.68, 0.026, 0.036),
      [
        [0.0255, h * 0.68 + 0.0065],
        [0.028, h * 0.84],
        [w * 0.97, h * 0.9],
      ],
      [
        [w * 0.97, h * 0.9],
        [w, h * 0.92],
        [w, h + 0.002],
      ],
      [
        [w, h + 0.002],
        [w * 0.66, h + 0.002],
      ],
      [
        [w * 0.66, h + 0.002],
        [w * 0.62, h - 0.011],
      ],
      [
        [w * 0.62, h - 0.011],
        [0, h - 0.011],
      ],
    ],
    24,
    3,
  );
  // Four teeth, cut from the ring and not set upon it.
  const teeth = [0, 1, 2, 3].map((n) =>
    arc(w * 0.66, w, 0.0175, n * (Math.PI / 2) + 0.24, Math.PI / 2 - 0.48).translate(0, h + 0.002, 0),
  );
  return joined(body, ...teeth.map(shaded));
}

/** A piece of a thick ring, standing on y 0. */
function arc(inner: number, outer: number, height: number, start: number, length: number) {
  const steps = 5;
  const made = new BoxGeometry(length, height, outer - inner, steps, 1, 1).toNonIndexed();
  const at = made.getAttribute('position');
  for (let i = 0; i < at.count; i++) {
    const angle = start + at.getX(i) + length / 2;
    const slope = at.getY(i) > 0 ? 0.0009 : 0;
    const radius = (outer + inner) / 2 + at.getZ(i) * (1 - slope * 60);
    at.setXYZ(i, Math.sin(angle) * radius, at.getY(i) + height / 2, Math.cos(angle) * radius);
  }
  made.computeVertexNormals();
  return made;
}

function bishop() {
  const { h } = CHESS_PIECE_SIZES.b;
  const low = h * 0.74;
  const mitre = without(
    0.0012,
    union(
      0.004,
      egg([0, low + 0.03, 0], [0.0235, 0.027, 0.0235]),
      stick([0, low + 0.046, 0], [0, low + 0.056, 0], 0.012, 0.006),
    ),
    slab([0, low + 0.044, 0.0165], [0.05, 0.003, 0.018], -0.72),
  );
  return joined(
    lathe([...foot, ...stem(low, 0.0175, 0.033)], 20, 3),
    carve(mitre, [-0.027, low + 0.001, -0.027], [0.028, low + 0.068, 0.028], 0.004),
    shaded(new SphereGeometry(0.0068, 10, 8).translate(0, low + 0.066, 0)),
  );
}

function queen() {
  const { h, w } = CHESS_PIECE_SIZES.q;
  const neck = h * 0.72;
  const crown = h + 0.014;
  const points = Array.from({ length: 8 }, (_, n) => {
    const angle = ((n + 0.5) * Math.PI) / 4;
    return shaded(
      new SphereGeometry(0.0068, 9, 6).translate(
        Math.sin(angle) * w * 1.34,
        crown + 0.002,
        Math.cos(angle) * w * 1.34,
      ),
    );
  });
  return joined(
    lathe(
      [
        ...foot,
        ...stem(neck, 0.019, 0.037),
        [
          [0.0186, neck + 0.0065],
          [0.029, neck + 0.0095],
        ],
        [
          [0.029, neck + 0.0095],
          [0.0195, neck + 0.0125],
        ],
        [
          [0.0195, neck + 0.0125],
          [0.021, neck + 0.024],
          [w, h - 0.006],
          [w * 1.5, crown],
        ],
        [
          [w * 1.5, crown],
          [w * 1.14, crown + 0.0005],
        ],
        [
          [w * 1.14, crown + 0.0005],
          [w * 0.95, crown - 0.006],
        ],
        dome(w * 0.95, crown - 0.006, 0.015),
      ],
      24,
      3,
    ),
    ...points,
    shaded(new SphereGeometry(0.0085, 12, 9).translate(0, crown + 0.0145, 0)),
  );
}

function king() {
  const { h, w } = CHESS_PIECE_SIZES.k;
  const neck = h * 0.72;
  const top = h + 0.014;
  const bar = (width: number, height: number, y: number) =>
    shaded(new RoundedBoxGeometry(width, height, 0.011, 1, 0.002).translate(0, y, 0));
  return joined(
    lathe(
      [
        ...foot,
        ...stem(neck, 0.0205, 0.039),
        [
          [0.02, neck + 0.0065],
          [0.031, neck + 0.0095],
        ],
        [
          [0.031, neck + 0.0095],
          [0.021, neck + 0.0125],
        ],
        [
          [0.021, neck + 0.0125],
          [0.0225, neck + 0.022],
          [w * 1.16, h + 0.001],
        ],
        [
          [w * 1.16, h + 0.001],
          [w * 1.16, h + 0.0045],
        ],
        dome(w * 1.16, h + 0.0045, top - h),
      ],
      24,
      3,
    ),
    shaded(new CylinderGeometry(0.0055, 0.009, 0.006, 12).translate(0, top + 0.004, 0)),
    bar(0.011, 0.036, top + 0.021),
    bar(0.033, 0.0115, top + 0.0235),
  );
}

/** Looks towards +z. The neck leans back and the muzzle hangs: without that curve it is a dog. */
const horse = (): Field => {
  const both = (make: (side: number) => Field) => [make(-1), make(1)] as const;
  const neck = union(
    0.014,
    stick([0, 0.026, 0.002], [0, 0.064, -0.012], 0.031, 0.024),
    stick([0, 0.064, -0.012], [0, 0.112, -0.004], 0.024, 0.0165),
    egg([0, 0.052, 0.013], [0.021, 0.022, 0.019]),
  );
  const head = union(
    0.01,
    stick([0, 0.117, 0.003], [0, 0.089, 0.041], 0.0165, 0.0115),
    egg([0, 0.104, 0.01], [0.0165, 0.018, 0.0185]),
    egg([0, 0.0875, 0.043], [0.012, 0.0105, 0.0105]),
  );
  const mane = union(
    0.004,
    stick([0, 0.137, 0.001], [0, 0.118, -0.026], 0.006, 0.0075),
    stick([0, 0.118, -0.026], [0, 0.075, -0.038], 0.0075, 0.0075),
    stick([0, 0.075, -0.038], [0, 0.036, -0.031], 0.0075, 0.006),
  );
  const ears = both((side) =>
    stick([side * 0.0095, 0.124, -0.002], [side * 0.011, 0.1475, 0.003], 0.0068, 0.0022),
  );
  const cuts = [0.05, 0.067, 0.084, 0.101, 0.118].map((y) =>
    slab([0, y, -0.045], [0.02, 0.0014, 0.0155], 0.5),
  );
  const body = without(
    0.003,
    union(0.005, neck, head, ...ears),
    slab([0, 0.0835, 0.05], [0.02, 0.0011, 0.0145], 0.62),
  );
  const eyes = both((side) => egg([side * 0.0165, 0.1105, 0.0165], [0.0035, 0.0042, 0.0048]));
  const nostrils = both((side) => egg([side * 0.0085, 0.0905, 0.0525], [0.0028, 0.0026, 0.0028]));
  const pupils = both((side) => egg([side * 0.0148, 0.1105, 0.0165], [0.0028, 0.0028, 0.0032]));
  const carved = without(0.0015, union(0.003, body, without(0.002, mane, ...cuts)), ...eyes, ...nostrils);
  return (x, y, z) => Math.min(carved(x, y, z), pupils[0](x, y, z), pupils[1](x, y, z));
};

function knight() {
  return joined(
    lathe(
      [
        ...foot,
        [
          [0.041, 0.0205],
          [0.041, 0.024],
          [0.036, 0.0275],
          [0.02, 0.0285],
        ],
      ],
      20,
      3,
    ),
    carve(horse(), [-0.034, 0.0245, -0.05], [0.035, 0.153, 0.058], 0.0043),
  );
}

const MAKERS = { p: pawn, r: rook, n: knight, b: bishop, q: queen, k: king };

const carved = new Map<ChessPiece, BufferGeometry>();

/** Carving takes a moment, so the shapes outlive their board; each board gets copies that it may free. */
export const chessPieceGeometry = (kit: BoardKit, piece: ChessPiece) =>
  kit.cachedGeometry(`chess ${piece}`, () => {
    const shape = carved.get(piece) ?? MAKERS[piece]();
    carved.set(piece, shape);
    return shape.clone();
  });
