import { fetchImage } from './fetchImage';

const PNG = 'image/png';

async function readAsPng(url: string): Promise<Blob> {
  const image = await fetchImage(url);
  if (image.type === PNG) return image;
  const bitmap = await createImageBitmap(image);
  const canvas = document.createElement('canvas');
  canvas.width = bitmap.width;
  canvas.height = bitmap.height;
  canvas.getContext('2d')?.drawImage(bitmap, 0, 0);
  bitmap.close();
  return new Promise((resolve, reject) => {
    canvas.toBlob((png) => (png ? resolve(png) : reject(new Error('The image could not be encoded.'))), PNG);
  });
}

/** Resolves to whether the image is on the clipboard; never rejects. */
export async function copyImageToClipboard(url: string): Promise<boolean> {
  if (!navigator.clipboard?.write || typeof ClipboardItem === 'undefined') return false;
  try {
    const png = readAsPng(url);
    // Some browsers accept the clipboard write only within the click, so it starts before the image is read.
    await Promise.all([png, navigator.clipboard.write([new ClipboardItem({ [PNG]: png })])]);
    return true;
  } catch {
    return false;
  }
}
