import { clamp, mix } from '@/core/numbers';

/** What a painter says about one point of a surface. */
export interface Point {
  /** Display colour, each channel 0 to 1. */
  colour: [number, number, number];
  /** Height in millimetres; light and dim come from it. */
  relief?: number;
  /** 0 cuts a hole, as between leaves. */
  cover?: number;
}

export interface Surface {
  /** Pixels across and along. */
  size: [number, number];
  /** Metres that the tile covers across; the relief needs it. */
  metres: number;
  at(u: number, v: number): Point;
}

export function hex(colour: string): [number, number, number] {
  const n = Number.parseInt(colour.slice(1), 16);
  return [(n >> 16) / 255, ((n >> 8) & 255) / 255, (n & 255) / 255];
}

export function mixTone(a: Point['colour'], b: Point['colour'], t: number): Point['colour'] {
  return [mix(a[0], b[0], t), mix(a[1], b[1], t), mix(a[2], b[2], t)];
}

export const dim = (c: Point['colour'], by: number): Point['colour'] => [c[0] * by, c[1] * by, c[2] * by];

/** Runs a painter over its tile. The normal map follows the OpenGL convention. */
export function paint({ size: [width, height], metres, at }: Surface) {
  const colour = new Uint8Array(width * height * 4);
  const normal = new Uint8Array(width * height * 3);
  const relief = new Float32Array(width * height);
  for (let y = 0, i = 0; y < height; y++)
    for (let x = 0; x < width; x++, i++) {
      // Row 0 of a picture is v = 1 once it is on a surface.
      const p = at((x + 0.5) / width, 1 - (y + 0.5) / height);
      for (let c = 0; c < 3; c++) colour[i * 4 + c] = clamp(p.colour[c] as number) * 255;
      colour[i * 4 + 3] = clamp(p.cover ?? 1) * 255;
      relief[i] = p.relief ?? 0;
    }
  const pixel = (metres * 1000) / width;
  for (let y = 0, i = 0; y < height; y++)
    for (let x = 0; x < width; x++, i++) {
      const row = y * width;
      const dx =
        ((relief[row + ((x + 1) % width)] as number) - (relief[row + ((x + width - 1) % width)] as number)) /
        (2 * pixel);
      const dy =
        ((relief[((y + height - 1) % height) * width + x] as number) -
          (relief[((y + 1) % height) * width + x] as number)) /
        (2 * pixel);
      const long = Math.hypot(dx, dy, 1);
      normal[i * 3] = (0.5 - (0.5 * dx) / long) * 255;
      normal[i * 3 + 1] = (0.5 - (0.5 * dy) / long) * 255;
      normal[i * 3 + 2] = (0.5 + 0.5 / long) * 255;
    }
  return { width, height, colour, normal };
}
