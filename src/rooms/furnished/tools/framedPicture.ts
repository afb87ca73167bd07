/*
 * Hangs one picture at a given place: the owner's upload if the item has an address for it,
 * otherwise a painting made by the caller's paint function. Both ways share the place and size and
 * give the hung object the same name. An empty address counts as none.
 */
import type { Group } from 'three';
import { CROP_BACKGROUND } from '@/core/den/croppedImage';
import type { Paint } from '@/core/three/paint';
import type { Vec3 } from '@/core/three/vec3';
import type { DenItem, ImageCrop } from '@/core/wire/den';
import { hangPicture, picture } from './picture';
import type { DenTools } from './types';
import { uploadedPictures } from './uploadedPicture';

interface Framed {
  parent: Group;
  at: Vec3;
  size: [width: number, height: number];
  /** What hangs there until the owner uploads something. */
  paint: Paint;
  pixels: [width: number, height: number];
  crop: ImageCrop;
  /** Said when the owner's picture can't load. */
  trouble: string;
}

/** The owner's own picture in a frame, or a painted one. */
export function framedPicture(
  den: DenTools,
  { imageUrl, imageCrop }: DenItem,
  { paint, pixels, crop, trouble, ...place }: Framed,
) {
  const { size } = place;
  // Takes 1000 pixels to the metre, so 0.6 by 0.4 becomes 600 by 400. The canvas thus keeps the
  // frame's proportions, and the upload fills all of it. The item's own crop goes before the
  // caller's.
  const [w, h] = size.map((metres) => Math.round(metres * 1000)) as [number, number];
  const hung = imageUrl
    ? hangPicture(
        den,
        uploadedPictures(
          den,
          'frame',
          [w, h],
          (context) => {
            context.fillStyle = CROP_BACKGROUND;
            context.fillRect(0, 0, w, h);
          },
          [{ path: imageUrl, crop: imageCrop ?? crop, frame: { x: 0, y: 0, w, h } }],
          () => den.say(trouble),
        ),
        place,
      )
    : picture(den, { ...place, pixels, paint });
  hung.name = 'den-wall-art-image';
}
