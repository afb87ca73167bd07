/*
 * Hangs a framed poster on the wall: a backing, four wooden bars and a picture. framedPicture
 * receives the item together with a painter that uses the piece's colour.
 */
import { DEFAULT_POSTER_CROP } from '@/core/den/croppedImage';
import { paintPoster } from '../painters/poster';
import { framedPicture } from '../tools/framedPicture';
import type { Piece } from '../tools/types';

const FRAME = '#2a2018';
/**
 * Height of the poster's centre, from which the frame and picture are placed.
 */
const MIDDLE = 1.7;

export const poster: Piece = (den) => (group, item, colour) => {
  const { box, woodBox } = den;
  box([0.66, 0.96, 0.012], [0, MIDDLE, -0.006], FRAME, 0, group);
  for (const side of [-1, 1]) {
    woodBox([0.04, 1, 0.03], [side * 0.33, MIDDLE, 0], FRAME, group, 0.005);
    woodBox([0.62, 0.04, 0.03], [0, MIDDLE + side * 0.48, 0], FRAME, group, 0.005);
  }
  // Size and pixels have nearly the same proportions, about 0.674, so the picture isn't stretched.
  framedPicture(den, item, {
    parent: group,
    at: [0, MIDDLE, 0.003],
    size: [0.62, 0.92],
    pixels: [384, 570],
    paint: (context) => paintPoster(context, den.random, colour),
    crop: DEFAULT_POSTER_CROP,
    trouble: 'A poster image could not load.',
  });
};
