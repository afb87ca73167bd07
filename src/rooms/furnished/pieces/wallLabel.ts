/*
 * Stacks a wooden board, a metal plate and a painted text strip at one height, each slightly
 * further forward, then puts a slotted screw near each corner.
 */
import { DEFAULT_LABEL_COLOR, DEFAULT_LABEL_TEXT } from '@/core/den/itemOptions';
import { paintWallLabel } from '../painters/wallLabel';
import { picture } from '../tools/picture';
import type { Piece } from '../tools/types';

const MIDDLE = 1.6;

export const wallLabel: Piece = (den) => (group, item, colour) => {
  const { box, metal, metalBox, shade } = den;
  den.woodBox([1.2, 0.28, 0.018], [0, MIDDLE, -0.006], '#4a3020', group, 0.006);
  metalBox([1.165, 0.245, 0.012], [0, MIDDLE, 0.006], shade(colour, 0.8), 0.35, group);
  picture(den, {
    size: [1.15, 0.23],
    pixels: [1024, 205],
    at: [0, MIDDLE, 0.0125],
    parent: group,
    finish: 'polish',
    // Spreading the text cuts it by code points, so the limit of 40 never splits a surrogate pair.
    // Empty text falls back to the default.
    paint: (context) =>
      paintWallLabel(context, den.random, {
        colour,
        text: [...(item.text || DEFAULT_LABEL_TEXT)].slice(0, 40).join(''),
        ink: item.textColor ?? DEFAULT_LABEL_COLOR,
      }),
  });
  for (const x of [-0.545, 0.545])
    for (const y of [-0.085, 0.085]) {
      const screw = den.ellipsoid([x, MIDDLE + y, 0.0135], [0.009, 0.009, 0.004], colour, group);
      screw.material = metal(shade(colour, 1.2), 0.25);
      // The slot's turn comes from the screw's place, so the four differ: 2.4 radians at top
      // right, 0.87 at bottom right.
      box([0.013, 0.0025, 0.002], [x, MIDDLE + y, 0.0175], '#2a2018', 0, group).rotation.z = x * 3 + y * 9;
    }
};
