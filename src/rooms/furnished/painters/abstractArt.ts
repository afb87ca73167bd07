import { disc } from '@/core/three/paint';

const PALETTES = [
  ['#e9c46a', '#f4a261', '#e76f51', '#264653'],
  ['#cdb4db', '#ffc8dd', '#bde0fe', '#5e548e'],
  ['#d8e2dc', '#ffcad4', '#9d8189', '#3d405b'],
] as const;

/** Six discs on a dark ground. The seed chooses the palette. */
export function paintAbstractArt(context: CanvasRenderingContext2D, random: () => number, seed: number) {
  const palette = PALETTES[Math.abs(Math.round(7 * seed)) % 3] as (typeof PALETTES)[number];
  context.scale(context.canvas.width / 128, context.canvas.height / 96);
  context.fillStyle = palette[3];
  context.fillRect(0, 0, 128, 96);
  for (let n = 0; n < 6; n++) {
    disc(context, palette[n % 3] as string, 128 * random(), 96 * random(), 10 + 26 * random());
  }
}
