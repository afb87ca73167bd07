/*
 * Builds an upright piano from lacquered boxes, then lays out the keyboard and adds sheet music,
 * pedals and a cloth runner. The lacquer helper holds the finish, group and default colour that
 * the case parts share. The keyboard is computed from KEYS, so its total width of 1.32 stays the
 * same whatever their number.
 */
import { BRASS } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

/**
 * White keys only: three runs of seven.
 */
const KEYS = 21;
/** Places among seven white keys that have a black one at their right. */
const BLACK = new Set([0, 1, 3, 4, 5]);

export const piano: Piece =
  ({ box, boxOf, metalBox, metalCylinder, padded, shade }) =>
  (group, _item, colour) => {
    const lacquer = (
      size: [number, number, number],
      at: [number, number, number],
      tint = colour,
      radius = 0.012,
    ) => boxOf('polish', size, at, tint, group, radius);
    lacquer([1.5, 0.62, 0.34], [0, 0.34, -0.13]);
    lacquer([1.5, 0.4, 0.3], [0, 0.82, -0.15]);
    lacquer([1.54, 0.035, 0.36], [0, 1.04, -0.13], shade(colour, 1.25));
    lacquer([1.3, 0.26, 0.012], [0, 0.87, 0.006], shade(colour, 1.15));
    lacquer([1.4, 0.06, 0.3], [0, 0.7, 0.13]);
    for (const x of [-0.71, 0.71]) lacquer([0.08, 0.13, 0.3], [x, 0.745, 0.13]);
    for (const x of [-0.65, 0.65]) lacquer([0.07, 0.68, 0.07], [x, 0.34, 0.22], colour, 0.016);
    const wide = 1.32 / KEYS;
    for (let key = 0; key < KEYS; key++) {
      // Key centres start half a key in from the left end at -0.66; with 21 keys the first is at
      // about -0.629.
      const x = -0.66 + wide * (key + 0.5);
      box([wide - 0.004, 0.02, 0.15], [x, 0.742, 0.195], '#f4f1ea', 0, group);
      // A black key sits on the joint between two white ones. The last white key has remainder 6,
      // which isn't in the set, so no black key hangs over the right end.
      if (BLACK.has(key % 7)) box([0.026, 0.024, 0.095], [x + wide / 2, 0.756, 0.165], '#101010', 0, group);
    }
    box([1.34, 0.008, 0.012], [0, 0.752, 0.115], '#8a2f2f', 0, group);
    // Music on the stand, a cloth runner and a lamp-black gleam: what people leave on a piano.
    for (const x of [-0.085, 0.085]) {
      const page = box([0.16, 0.22, 0.003], [x, 0.93, 0.05], '#f6f0e2', 0, group);
      page.rotation.set(-0.2, x * 1.4, 0);
      for (let line = 0; line < 5; line++) {
        const staff = box(
          [0.13, 0.008, 0.002],
          [x, 1.0 - 0.036 * line, 0.0525 - 0.0072 * line + 0.012],
          '#6b6258',
          0,
          group,
        );
        staff.rotation.set(-0.2, x * 1.4, 0);
      }
    }
    for (const x of [-0.1, 0, 0.1]) {
      metalBox([0.035, 0.012, 0.1], [x, 0.05, 0.08], BRASS, 0.25, group);
      metalCylinder(0.012, 0.01, [x, 0.05, 0.13], BRASS, 0.25, group);
    }
    // The lid's top is at 1.0575 and the runner's underside at 1.058, so it lies on the lid
    // without sharing its plane.
    padded([0.5, 0.012, 0.3], [0.35, 1.064, -0.13], '#a8553a', group, 0.005, { bulge: 0, folds: 0.001 });
  };
