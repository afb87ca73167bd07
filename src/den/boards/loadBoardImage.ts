import { mediaUrl } from '@/core/ui/mediaUrl';
import { pictureSize } from './pictureSize';

/**
 * A picture as small as its place needs it: photos straight from a camera would hold up the page. The caller closes it.
 * `pixels` is the larger side of the place, with room for zooming.
 */
export async function loadBoardImage(
  path: string,
  pixels: number,
  signal: AbortSignal,
): Promise<ImageBitmap> {
  const response = await fetch(mediaUrl(path), { signal });
  if (!response.ok) throw new Error('The picture is missing.');
  const blob = await response.blob();
  const { width, height } = await pictureSize(blob);
  const scale = Math.min(1, pixels / Math.min(width, height));
  return createImageBitmap(blob, {
    resizeWidth: Math.max(1, Math.round(width * scale)),
    resizeHeight: Math.max(1, Math.round(height * scale)),
    resizeQuality: 'medium',
  });
}
