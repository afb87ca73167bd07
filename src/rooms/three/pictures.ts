import {
  type ColorSpace,
  DataTexture,
  ImageBitmapLoader,
  RepeatWrapping,
  SRGBColorSpace,
  Texture,
} from 'three';
import { roomFile } from '@/core/roomFile';

/**
 * In place of pictures that a surface lacks, or still waits for. One shader then does for surfaces with and without:
 * each further one costs whoever waits at the door more than it could save.
 */
export const plainPicture = new DataTexture(new Uint8Array([255, 255, 255, 255]), 1, 1);
plainPicture.needsUpdate = true;

// Decoded beside the page, which would otherwise stand still for each picture that goes to the graphics card.
const loader = new ImageBitmapLoader().setOptions({
  imageOrientation: 'flipY',
  premultiplyAlpha: 'none',
  colorSpaceConversion: 'none',
});

/** One of the rooms' surfaces, to be laid side by side. */
export async function loadPicture(path: string, colorSpace: ColorSpace = SRGBColorSpace): Promise<Texture> {
  const map = new Texture(await loader.loadAsync(roomFile(path)));
  map.flipY = false;
  map.wrapS = map.wrapT = RepeatWrapping;
  map.anisotropy = 4;
  map.colorSpace = colorSpace;
  map.needsUpdate = true;
  return map;
}
