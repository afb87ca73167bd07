/*
 * Works out where a picture lands in a frame and paints it there. The crop's fit and zoom set the
 * scale, and its x and y shift what overflows; cropRect does this arithmetic without a canvas, and
 * drawCroppedImage paints with the result.
 */
import type { ImageCrop } from '@/core/wire/den';

export const DEFAULT_FRAME_CROP: ImageCrop = { fit: 'contain', zoom: 1, x: 0, y: 0 };
export const DEFAULT_POSTER_CROP: ImageCrop = { fit: 'cover', zoom: 1, x: 0, y: 0 };
/** For photos and cards. */
export const DEFAULT_COVER_CROP: ImageCrop = DEFAULT_POSTER_CROP;

/** Behind a picture that leaves some of its frame free. */
export const CROP_BACKGROUND = '#172d32';

interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** What part of a frame of that size the picture covers; it may reach beyond. */
export function cropRect(
  image: { width: number; height: number },
  { fit, zoom, x, y }: ImageCrop,
  rect: Rect,
): Rect {
  const scales = [rect.w / image.width, rect.h / image.height];
  const scale = (fit === 'cover' ? Math.max(...scales) : Math.min(...scales)) * zoom;
  const [w, h] = [image.width * scale, image.height * scale];
  // The shift is a share of half the overflow: 0 centres, -1 lines up the left or top edges, 1 the
  // right or bottom ones. A side without overflow stays centred whatever x or y says.
  return {
    x: rect.x + (rect.w - w) / 2 - (Math.max(0, w - rect.w) / 2) * x,
    y: rect.y + (rect.h - h) / 2 - (Math.max(0, h - rect.h) / 2) * y,
    w,
    h,
  };
}

export function drawCroppedImage(
  context: CanvasRenderingContext2D,
  image: HTMLImageElement | ImageBitmap,
  crop: ImageCrop,
  rect: Rect = { x: 0, y: 0, w: context.canvas.width, h: context.canvas.height },
): void {
  // An image element's width can be its layout size, so its natural size is used; an ImageBitmap
  // has no such field.
  const size = 'naturalWidth' in image ? { width: image.naturalWidth, height: image.naturalHeight } : image;
  const { x, y, w, h } = cropRect(size, crop, rect);
  context.save();
  context.beginPath();
  context.rect(rect.x, rect.y, rect.w, rect.h);
  // The picture may reach beyond the frame, so the clip must be set before drawing; restore lifts
  // it again.
  context.clip();
  context.fillStyle = CROP_BACKGROUND;
  context.fillRect(rect.x, rect.y, rect.w, rect.h);
  context.drawImage(image, x, y, w, h);
  context.restore();
}
