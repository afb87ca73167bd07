import { roomsApi } from '@/core/api/roomsApi';
import { pictureSize } from '@/den/boards/pictureSize';

const MAX_BYTES = 100 * 1024 * 1024;
const MAX_PIXELS = 64_000_000;
const PICTURE_NAME = /\.(jpe?g|png|webp)$/i;

export const PICTURE_TYPES = '.jpg,.jpeg,.png,.webp,image/jpeg,image/png,image/webp';

/** Gives the path of the picture on the server. */
export async function uploadDenImage(file: File): Promise<string> {
  if (file.size > MAX_BYTES || !PICTURE_NAME.test(file.name)) {
    throw new Error('Choose a JPEG, PNG or WebP image up to 100 MB.');
  }
  // Before it is decoded: a small file can hold more pixels than there is memory for.
  const { width, height } = await pictureSize(file);
  if (width * height > MAX_PIXELS) {
    throw new Error('Image dimensions are too large (maximum 64 megapixels).');
  }
  (await createImageBitmap(file)).close();
  const { url } = await roomsApi.uploadWallArt(file);
  return url;
}
