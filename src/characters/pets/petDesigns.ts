/*
 * Describes pets as plain data: tinted solids with places, sizes and turns, and no three.js
 * objects. Small helpers make single pieces, mirror them for both sides and gather them into eyes,
 * paws, whiskers and tails. They run once, when the module loads, to fill a table keyed by pet
 * number. Pets of one kind read the same entry, so whoever builds from it must leave it unchanged.
 */
import type { Vec3 } from '@/core/three/vec3';
import type { AccessoryPiece } from '../figure/pieces';

/**
 * Each name stands for a solid of unit size that a piece then stretches. The three spheres have
 * the same form and differ only in how finely they are divided.
 */
export type PetShape = 'sphere' | 'largeSphere' | 'smallSphere' | 'cone' | 'cyl' | 'hemi';
/** `main` is the colour that people choose, `light` a pale kin of it. */
export type PetPaint = 'main' | 'light' | 'pink' | 'dark' | 'white' | 'gold' | 'whisker';
/**
 * In a piece, p is its place, s its size along x, y and z, and r its turn in radians, left
 * undefined when it has none.
 */
export type PetPiece = AccessoryPiece<PetShape, PetPaint>;

/**
 * A movable part with pieces placed relative to its pivot, so turning it keeps the root where it
 * is. The cat's tail turns about a height of 0.16, and its first ball lies 0.04 above that, at
 * 0.2. Pivots are measured from the pet's origin, ears included: moving a head's pivot leaves ears
 * and eyes behind, so they have to be moved by the same amount.
 */
export interface PetPart {
  /** What it turns about. */
  at: Vec3;
  pieces: PetPiece[];
}

/** A pet made of simple solids. It stands on its origin and faces +z; heads, ears and tails are measured from their `at`. */
export interface ProceduralPetDef {
  /**
   * Measured from the pet's origin, with the floor at height 0; a piece's lowest point is its
   * height less its vertical radius.
   */
  body: PetPiece[];
  head: PetPart;
  /** Or wings, which sit on the body. */
  ears: PetPart[];
  /** Measured from the pet's origin. */
  eyes: PetPiece[];
  /**
   * Left out for the slime, the duck and the hamster. The cone at the duck's back belongs to its
   * body, so it doesn't turn as a tail.
   */
  tail?: PetPart;
  /** How fast the tail wags, in radians a second. */
  wag: number;
  /** How far the head nods, in radians. */
  bob: number;
}

/**
 * This number and the next are keys of the table below and are kept in saved looks, so a new value
 * would leave those looks without their pet.
 */
export const SLIME = 4;
export const DUCK = 5;

const { PI } = Math;

/**
 * Takes the shape first and returns a maker for its pieces. A single number as size means the same
 * along all axes: 0.045 becomes [0.045, 0.045, 0.045].
 */
const solid =
  (shape: PetShape) =>
  (paint: PetPaint, p: Vec3, size: Vec3 | number, r?: Vec3): PetPiece => ({
    shape,
    paint,
    p,
    s: typeof size === 'number' ? [size, size, size] : size,
    r,
  });
/**
 * Cones and cylinders take radius, height, radius, and their place is the middle of that height.
 * The cat's ear, [0.042, 0.075, 0.028], is thus 0.075 high and 0.084 wide at its base.
 */
const cone = solid('cone');
const cyl = solid('cyl');
/**
 * The flat side of a dome lies at its place, not below it: the slime's dome, placed at height 0
 * with a size of 0.2 upwards, stands on the floor and is 0.2 high.
 */
const hemi = solid('hemi');
/** Where two large ones cross, the border frays unless they are fine; of a whisker's root nobody sees the corners. */
const sphere = (paint: PetPaint, p: Vec3, size: Vec3 | number, r?: Vec3): PetPiece => {
  // The longest radius decides, whether the size is one number or three: a cat's body at 0.16 gets
  // the finest sphere, its muzzle at 0.055 the middle one, its nose at 0.013 the coarsest.
  const largest = Math.max(...[size].flat());
  const shape = largest > 0.07 ? 'largeSphere' : 'sphere';
  return solid(largest < 0.03 ? 'smallSphere' : shape)(paint, p, size, r);
};

/** Once for the right side (-1) and once for the left (1). */
const both = <T>(make: (side: number) => T): T[] => [-1, 1].map(make);

// The highlights sit to the same side of both eyes, as light does.
const eyes = (y: number, z: number, x: number, k = 1): PetPiece[] => [
  ...both((side) => sphere('dark', [side * x, y, z], [0.021 * k, 0.026 * k, 0.014 * k])),
  ...both((side) =>
    sphere(
      'white',
      [side * x + 0.007 * k, y + 0.009 * k, z + 0.009 * k],
      [0.0065 * k, 0.0065 * k, 0.004 * k],
    ),
  ),
];

/**
 * Two paws in front at z and two behind at -z. A paw's vertical radius is 0.03, so the default
 * height of 0.03 puts its sole exactly on the floor; another height lifts or sinks it by the
 * difference.
 */
const paws = (y = 0.03, x = 0.06, z = 0.08): PetPiece[] =>
  [z, -z].flatMap((end) => both((side) => sphere('light', [side * x, y, end], [0.034, 0.03, 0.042])));

/**
 * Two whiskers a side, spread like a fan. A cylinder stands upright, so a quarter turn lays it
 * sideways and the tilt is added to that; multiplying by the side mirrors it. With a tilt of 0.12
 * the upper one sits 0.012 above y and rises outwards, while the lower one does the opposite.
 */
const whiskers = (y: number, z: number): PetPiece[] =>
  both((side) =>
    [-0.12, 0.12].map((tilt) =>
      cyl(
        'whisker',
        [side * 0.065, y + 0.1 * tilt, z],
        [0.0025, 0.07, 0.0025],
        [0, 0, side * (PI / 2 + tilt)],
      ),
    ),
  ).flat();

/**
 * A tail of balls that climbs, leans back and thins by 4% of the first size a ball; only the last
 * takes the tip's paint. In the cat's seven balls of 0.026, the last lies at 0.04 + 6 * 0.035 =
 * 0.25 above the pivot and about 0.135 behind it, with a radius near 0.02. A wider step or many
 * more balls would open gaps between them.
 */
const chain = (count: number, size: number, tip: PetPaint, step = 0.035, base = 0.04): PetPiece[] =>
  Array.from({ length: count }, (_, i) =>
    sphere(
      i === count - 1 ? tip : 'main',
      [0, base + i * step, -0.55 * i * step - 0.02 * Math.sin((2 * i) / count)],
      size * (1 - 0.04 * i),
    ),
  );

/** By the number that stands for the pet in saved looks. */
export const PROCEDURAL_PETS: Readonly<Record<number, ProceduralPetDef>> = {
  // Cat
  1: {
    body: [
      sphere('main', [0, 0.14, 0], [0.12, 0.11, 0.16]),
      sphere('light', [0, 0.115, 0.05], [0.085, 0.08, 0.11]),
      ...paws(),
    ],
    head: {
      at: [0, 0.22, 0.12],
      pieces: [
        sphere('main', [0, 0.06, 0.03], [0.115, 0.1, 0.1]),
        sphere('light', [0, 0.032, 0.11], [0.055, 0.036, 0.03]),
        sphere('pink', [0, 0.05, 0.137], [0.013, 0.009, 0.008]),
        ...whiskers(0.035, 0.115),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.062, 0.36, 0.14],
      pieces: [
        cone('main', [0, 0.03, 0], [0.042, 0.075, 0.028], [0, 0, -side * 0.25]),
        cone('pink', [0, 0.027, 0.012], [0.024, 0.05, 0.01], [0, 0, -side * 0.25]),
      ],
    })),
    eyes: eyes(0.29, 0.233, 0.042),
    tail: { at: [0, 0.16, -0.15], pieces: chain(7, 0.026, 'main') },
    wag: 2.5,
    bob: 0.04,
  },
  // Dog
  2: {
    body: [
      sphere('main', [0, 0.14, 0], [0.12, 0.115, 0.17]),
      sphere('light', [0, 0.12, 0.06], [0.085, 0.085, 0.11]),
      ...paws(0.035),
    ],
    head: {
      at: [0, 0.23, 0.13],
      pieces: [
        sphere('main', [0, 0.065, 0.03], [0.11, 0.105, 0.105]),
        sphere('light', [0, 0.03, 0.12], [0.06, 0.045, 0.05]),
        sphere('dark', [0, 0.052, 0.165], [0.022, 0.016, 0.014]),
        sphere('pink', [0, 0.005, 0.13], [0.022, 0.012, 0.02]),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.095, 0.32, 0.14],
      pieces: [sphere('light', [side * 0.01, -0.045, 0], [0.032, 0.07, 0.045], [0, 0, side * 0.2])],
    })),
    eyes: eyes(0.305, 0.245, 0.045),
    tail: { at: [0, 0.18, -0.16], pieces: chain(4, 0.025, 'light', 0.03, 0.03) },
    wag: 12,
    bob: 0.06,
  },
  // Bunny
  3: {
    body: [
      sphere('main', [0, 0.12, 0], [0.12, 0.12, 0.13]),
      sphere('light', [0, 0.1, 0.06], [0.08, 0.085, 0.08]),
      ...paws(0.03, 0.055, 0.06),
    ],
    head: {
      at: [0, 0.21, 0.09],
      pieces: [
        sphere('main', [0, 0.06, 0.02], [0.1, 0.095, 0.095]),
        sphere('light', [0, 0.03, 0.09], [0.05, 0.035, 0.03]),
        sphere('pink', [0, 0.048, 0.113], [0.011, 0.008, 0.007]),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.04, 0.34, 0.1],
      pieces: [
        sphere('main', [0, 0.08, 0], [0.03, 0.1, 0.02], [0, 0, -side * 0.12]),
        sphere('pink', [0, 0.08, 0.01], [0.017, 0.075, 0.008], [0, 0, -side * 0.12]),
      ],
    })),
    eyes: eyes(0.28, 0.2, 0.04),
    tail: { at: [0, 0.12, -0.13], pieces: [sphere('light', [0, 0, 0], 0.045)] },
    wag: 6,
    bob: 0.05,
  },
  [SLIME]: {
    body: [
      hemi('main', [0, 0, 0], [0.17, 0.2, 0.17]),
      sphere('white', [-0.07, 0.15, 0.07], [0.028, 0.02, 0.014], [0, 0, 0.5]),
      sphere('pink', [0, 0.07, 0.16], [0.022, 0.012, 0.01]),
    ],
    head: { at: [0, 0, 0], pieces: [] },
    ears: [],
    eyes: eyes(0.11, 0.15, 0.05, 1.2),
    wag: 0,
    bob: 0.02,
  },
  [DUCK]: {
    body: [
      sphere('main', [0, 0.13, 0], [0.11, 0.1, 0.14]),
      sphere('light', [0, 0.1, 0.04], [0.085, 0.07, 0.1]),
      cone('main', [0, 0.17, -0.15], [0.05, 0.08, 0.035], [-1.2, 0, 0]),
      ...both((side) => sphere('gold', [side * 0.045, 0.015, 0.03], [0.032, 0.012, 0.05])),
    ],
    head: {
      at: [0, 0.22, 0.08],
      pieces: [sphere('main', [0, 0.07, 0.01], 0.085), sphere('gold', [0, 0.055, 0.1], [0.045, 0.016, 0.04])],
    },
    ears: both((side) => ({
      at: [side * 0.1, 0.15, -0.01],
      pieces: [sphere('main', [side * 0.01, 0, -0.02], [0.025, 0.06, 0.09], [0.3, 0, side * 0.2])],
    })),
    eyes: eyes(0.305, 0.155, 0.04),
    wag: 8,
    bob: 0.05,
  },
  // Fox
  6: {
    body: [
      sphere('main', [0, 0.14, 0], [0.11, 0.105, 0.16]),
      sphere('light', [0, 0.115, 0.06], [0.075, 0.075, 0.1]),
      ...paws(),
    ],
    head: {
      at: [0, 0.22, 0.12],
      pieces: [
        sphere('main', [0, 0.06, 0.03], [0.105, 0.095, 0.095]),
        cone('light', [0, 0.03, 0.125], [0.05, 0.09, 0.035], [PI / 2, 0, 0]),
        sphere('dark', [0, 0.03, 0.175], [0.013, 0.01, 0.01]),
        ...whiskers(0.03, 0.12),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.058, 0.36, 0.13],
      pieces: [
        cone('main', [0, 0.04, 0], [0.042, 0.095, 0.026], [0, 0, -side * 0.2]),
        cone('light', [0, 0.035, 0.012], [0.024, 0.06, 0.008], [0, 0, -side * 0.2]),
      ],
    })),
    eyes: eyes(0.29, 0.225, 0.042),
    tail: {
      at: [0, 0.15, -0.15],
      pieces: [
        sphere('main', [0, 0.02, -0.07], [0.06, 0.065, 0.12], [-0.6, 0, 0]),
        sphere('light', [0, 0.08, -0.16], [0.04, 0.045, 0.05], [-0.6, 0, 0]),
      ],
    },
    wag: 3,
    bob: 0.04,
  },
  // Bear
  7: {
    body: [
      sphere('main', [0, 0.14, 0], [0.13, 0.125, 0.15]),
      sphere('light', [0, 0.12, 0.07], [0.085, 0.09, 0.08]),
      ...paws(0.035, 0.07, 0.075),
    ],
    head: {
      at: [0, 0.24, 0.1],
      pieces: [
        sphere('main', [0, 0.065, 0.02], [0.11, 0.1, 0.1]),
        sphere('light', [0, 0.035, 0.1], [0.05, 0.04, 0.035]),
        sphere('dark', [0, 0.055, 0.133], [0.018, 0.013, 0.01]),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.08, 0.38, 0.11],
      pieces: [
        sphere('main', [0, 0, 0], [0.038, 0.038, 0.025]),
        sphere('pink', [0, 0, 0.012], [0.022, 0.022, 0.01]),
      ],
    })),
    eyes: eyes(0.315, 0.2, 0.045),
    tail: { at: [0, 0.13, -0.15], pieces: [sphere('main', [0, 0, 0], 0.03)] },
    wag: 5,
    bob: 0.05,
  },
  // Hamster
  8: {
    body: [
      sphere('main', [0, 0.12, 0], [0.13, 0.12, 0.14]),
      sphere('light', [0, 0.1, 0.06], [0.1, 0.09, 0.09]),
      ...paws(0.025, 0.06, 0.06),
    ],
    head: {
      at: [0, 0.2, 0.09],
      pieces: [
        sphere('main', [0, 0.04, 0.02], [0.11, 0.09, 0.09]),
        ...both((side) => sphere('light', [side * 0.06, 0.015, 0.07], [0.045, 0.04, 0.035])),
        sphere('pink', [0, 0.04, 0.108], [0.011, 0.008, 0.007]),
        ...whiskers(0.03, 0.1),
      ],
    },
    ears: both((side) => ({
      at: [side * 0.065, 0.3, 0.08],
      pieces: [
        sphere('main', [0, 0, 0], [0.03, 0.03, 0.015]),
        sphere('pink', [0, 0, 0.007], [0.018, 0.018, 0.008]),
      ],
    })),
    eyes: eyes(0.25, 0.185, 0.045, 0.9),
    wag: 0,
    bob: 0.03,
  },
};
