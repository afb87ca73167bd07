import { openExternal } from '@/core/ui/openExternal';
import { fetchImage } from './fetchImage';

/** Long enough for every browser to have begun saving. */
const RELEASE_AFTER_MS = 1000;

/** The decoded last part of an address's path; empty when it cannot be read. */
export function fileNameFromUrl(url: string): string {
  try {
    return decodeURIComponent(new URL(url, location.href).pathname.split('/').at(-1) ?? '');
  } catch {
    return '';
  }
}

/** Saves an image as a file, or opens it in a new tab when it cannot be read. */
export async function downloadImage(url: string, fileName?: string): Promise<void> {
  let image: Blob;
  try {
    image = await fetchImage(url);
  } catch {
    openExternal(url);
    return;
  }
  const address = URL.createObjectURL(image);
  const link = document.createElement('a');
  link.href = address;
  link.download = fileName?.trim() || fileNameFromUrl(url) || 'image';
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(address), RELEASE_AFTER_MS);
}
