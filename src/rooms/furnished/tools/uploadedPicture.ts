import { API_BASE_URL } from '@/core/config';
import { drawCroppedImage } from '@/core/den/croppedImage';
import { contextOf } from '@/core/three/paint';
import type { ImageCrop } from '@/core/wire/den';
import { kept, keptPicture } from './kept';
import type { DenTools } from './types';

/** An outside address would tell its owner who visits. */
const UPLOAD = /^\/api\/uploads\/[\w.-]+$/;
/** Wide pictures in tall frames show only a part of their width. */
const SPARE = 2;
const MOST_PIXELS = 2048;

interface Frame {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** The file at the size it is shown in: a wall of full-size photos would stall the room while they are decoded. */
async function load(path: string, width: number): Promise<ImageBitmap> {
  if (!UPLOAD.test(path)) throw new Error('Not a picture of this server.');
  const answer = await fetch(API_BASE_URL + path, { credentials: 'omit' });
  if (!answer.ok) throw new Error(`The picture answered ${answer.status}.`);
  return createImageBitmap(await answer.blob(), { resizeWidth: width, resizeQuality: 'high' });
}

export interface Upload {
  path: string;
  crop: ImageCrop;
  frame: Frame;
}

/**
 * A painted picture into which uploaded ones are drawn as they arrive. `onFail` hears once of those that don't, while a
 * room still shows them.
 */
export function uploadedPictures(
  den: DenTools,
  name: string,
  [width, height]: readonly [width: number, height: number],
  paint: (context: CanvasRenderingContext2D) => void,
  uploads: readonly Upload[],
  onFail?: () => void,
) {
  const key = `${name} ${JSON.stringify(uploads)}`;
  const texture = keptPicture(den, key, width, height, (context) => {
    context.save();
    paint(context);
    context.restore();
  });
  kept(den, `${key} uploads`, (isWanted) => {
    for (const { path, crop, frame } of uploads)
      load(path, Math.min(MOST_PIXELS, Math.ceil(frame.w * crop.zoom * SPARE))).then(
        (image) => {
          if (isWanted()) {
            drawCroppedImage(contextOf(texture.image as HTMLCanvasElement), image, crop, frame);
            texture.needsUpdate = true;
          }
          image.close();
        },
        () => {
          if (isWanted()) onFail?.();
        },
      );
    return { dispose() {} };
  });
  return texture;
}
