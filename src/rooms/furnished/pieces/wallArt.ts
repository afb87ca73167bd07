/*
 * Sets a backing board in a wooden frame centred at height 1.75 and passes the picture area to the
 * shared helper, with a painter for abstract art.
 */
import { DEFAULT_FRAME_CROP } from '@/core/den/croppedImage';
import { paintAbstractArt } from '../painters/abstractArt';
import { framedPicture } from '../tools/framedPicture';
import type { Piece } from '../tools/types';

export const wallArt: Piece = (den) => (group, item, colour) => {
  const { box, random, woodBox } = den;
  for (const x of [-0.57, 0.57]) woodBox([0.06, 0.9, 0.05], [x, 1.75, 0], colour, group, 0.008);
  for (const y of [1.33, 2.17]) woodBox([1.08, 0.06, 0.05], [0, y, 0], colour, group, 0.008);
  box([1.1, 0.8, 0.02], [0, 1.75, -0.01], '#f1e8d8', 0, group);
  framedPicture(den, item, {
    parent: group,
    at: [0, 1.75, 0.004],
    size: [1.06, 0.76],
    pixels: [512, 384],
    // The painter gets the sum of the item's coordinates, so (1, 2) and (2, 1) pass the same
    // value.
    paint: (context) => paintAbstractArt(context, random, item.x + item.z),
    crop: DEFAULT_FRAME_CROP,
    trouble: 'A wall frame image could not load.',
  });
};
