const LONGEST_SIDE = 1600;
const MAX_BYTES = 3 * 1024 * 1024;
const QUALITIES = [0.88, 0.7, 0.5];

export const PICTURE_TYPES = '.jpg,.jpeg,.png,.webp,image/jpeg,image/png,image/webp';

/** What somebody who chose a picture is told when it can't be used. */
export class PictureProblem extends Error {}

export function boardSize(width: number, height: number): { width: number; height: number } {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height));
  return { width: Math.max(1, Math.round(width * scale)), height: Math.max(1, Math.round(height * scale)) };
}

/** A chosen picture, small enough for a board. */
export async function boardPicture(file: File): Promise<Blob> {
  if (!/\.(jpe?g|png|webp)$/i.test(file.name)) throw new PictureProblem('Choose a JPEG, PNG or WebP image.');
  try {
    const image = await createImageBitmap(file);
    const canvas = Object.assign(document.createElement('canvas'), boardSize(image.width, image.height));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('The picture can’t be drawn.');
    // What can be seen through would turn black.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.imageSmoothingQuality = 'high';
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    image.close();
    for (const quality of QUALITIES) {
      // `toBlob` waits for the page to be idle, which it hardly is while a room is drawn.
      const written = await fetch(canvas.toDataURL('image/jpeg', quality));
      const picture = await written.blob();
      if (picture.size <= MAX_BYTES) return picture;
    }
  } catch (error) {
    throw new PictureProblem('Could not read that image.', { cause: error });
  }
  throw new PictureProblem('That picture is too large to pin.');
}
