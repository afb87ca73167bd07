/*
 * Runs the chosen painters and returns their pictures as data addresses, keyed by the path that
 * each is to be saved under. `pictures` selects and names them, `paint` works out the pixels and
 * `encode` turns those into a JPEG or WebP. It needs a browser page for its canvases, and is put
 * on the global object so that the page can be asked for it by name.
 */
import { bark } from './bark';
import { boards } from './boards';
import { fabric } from './fabric';
import { cobble, meadow, trail } from './ground';
import { foliage, needles } from './leaves';
import { paint, type Surface } from './painter';
import { plaster } from './plaster';
import { pile, rug } from './rug';
import { wood } from './wood';

/** Surfaces with relief, by the folder that their pictures lie in. */
const SETS: Record<string, Record<string, Surface>> = {
  environment: { boards, plaster },
  campground: { cobble, bark, trail, meadow },
};
/** These only colour what lies under them, so one picture each is enough. */
const SINGLE: Record<string, Surface> = { fabric, wood, rug, pile, foliage, needles };

/** Pictures by their path under `lounge/`, as data addresses. */
export function pictures(only: string[]): Record<string, string> {
  const made: Record<string, string> = {};
  // No names means all surfaces. Names must match exactly: `bark` gives `campground/bark-diff.jpg`
  // and `campground/bark-normal.jpg`, `rug` gives `detail/rug.webp`, and an unknown name adds
  // nothing.
  const wanted = ([name]: [string, Surface]) => !only.length || only.includes(name);
  for (const [set, surfaces] of Object.entries(SETS))
    for (const [name, surface] of Object.entries(surfaces).filter(wanted)) {
      const { width, height, colour, normal } = paint(surface);
      const jpeg = (kind: string, pixels: Uint8Array, channels: number, scale: number) => {
        made[`${set}/${name}-${kind}.jpg`] = encode(pixels, channels, width, height, scale, 'image/jpeg');
      };
      jpeg('diff', colour, 4, 1);
      // Relief is seen through light alone: half the size does.
      jpeg('normal', normal, 3, 0.5);
    }
  // WebP keeps the alpha channel, which the holes between leaves and needles need; JPEG has none.
  for (const [name, surface] of Object.entries(SINGLE).filter(wanted)) {
    const { width, height, colour } = paint(surface);
    made[`detail/${name}.webp`] = encode(colour, 4, width, height, 1, 'image/webp');
  }
  return made;
}

/**
 * `channels` is the number of bytes per pixel in `pixels`, so it must fit the array: 4 for colour,
 * 3 for normals. Normals get an alpha of 255, as they would otherwise be fully transparent.
 */
function encode(
  pixels: Uint8Array,
  channels: number,
  width: number,
  height: number,
  scale: number,
  type: string,
): string {
  const image = new ImageData(width, height);
  for (let i = 0; i < width * height; i++)
    for (let c = 0; c < 4; c++)
      image.data[i * 4 + c] = c === 3 && channels < 4 ? 255 : (pixels[i * channels + c] ?? 0);
  // `putImageData` cannot scale, so the pixels first go on a canvas of full size and are then
  // drawn onto the final one. A normal map of 1280 pixels at scale 0.5 ends up 640 wide.
  const whole = new OffscreenCanvas(width, height);
  whole.getContext('2d')?.putImageData(image, 0, 0);
  const canvas = Object.assign(document.createElement('canvas'), {
    width: width * scale,
    height: height * scale,
  });
  canvas.getContext('2d')?.drawImage(whole, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL(type, type === 'image/webp' ? 0.8 : 0.76);
}

Object.assign(globalThis, { pictures });
