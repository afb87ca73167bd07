/*
 * Picks a painter by the name of a wall style and fills a 256 x 256 square with it. The painters
 * lay a ground, bricks, tiles, bands or boards in tones of one colour, then mostly add translucent
 * light and dark marks. Bricks, tiles, bands and boards sit on a grid of 64 that divides 256
 * evenly, so the edges meet when the picture repeats. WALL_TEXTURE_REPEAT gives that square its
 * size in metres: four bricks over 0.96 m are 24 cm each.
 */
import type { WALL_STYLES } from '@/core/den/styles';
import { lightness, shade } from '@/core/three/colour';
import { block, linearFade } from '@/core/three/paint';
import { paintWallpaper } from './shell';

type WallStyle = keyof typeof WALL_STYLES;

type Paint = (context: CanvasRenderingContext2D, colour: string, random: () => number) => void;

/** How many metres of wall one picture covers, and how the wall takes light. */
export const WALL_TEXTURE_REPEAT: Record<WallStyle, [width: number, height: number]> = {
  wallpaper: [2.4, 2.125],
  paint: [2.4, 2.125],
  brick: [0.96, 0.6],
  tiles: [1.2, 1.2],
  stripes: [1.2, 3.4],
  panels: [0.6, 3.4],
};

/** Styles that reach the floor: boards to chair height would hide what makes them. */
export const FULL_HEIGHT: ReadonlySet<string> = new Set(['brick', 'tiles', 'panels']);

/**
 * Wallpaper is left out because paintWallPattern sends it to a painter of its own. The record type
 * demands an entry for each other style.
 */
const PAINTERS: Record<Exclude<WallStyle, 'wallpaper'>, Paint> = {
  brick(context, colour, random) {
    // Mortar as pale as its bricks would leave only stripes.
    context.fillStyle = lightness(colour) > 0.3 ? '#857b70' : '#cfc7b8';
    context.fillRect(0, 0, 256, 256);
    for (let course = 0; course < 8; course++) {
      // Four tones serve the five bricks of a course, since n = -1 and n = 3 both read tones[3].
      const tones = [0, 1, 2, 3].map(() => 1.15 + 0.4 * random());
      for (let n = -1; n <= 3; n++) {
        // The first and the last half brick are one: the picture repeats.
        const tone = tones[(n + 4) % 4] as number;
        // Odd courses move by half a brick, 32. There n = -1 starts at -31 and n = 3 at 225, so
        // one shows its right half and the other its left.
        const [x, y] = [64 * n + 1 + (course % 2) * 32, 32 * course + 1];
        block(context, shade(colour, tone), x + 0.5, y + 0.5, 61, 29, 2.5);
        context.fillStyle = 'rgba(0,0,0,.16)';
        context.fillRect(x + 2, y + 26.5, 58, 2.5);
        context.fillStyle = 'rgba(255,255,255,.1)';
        context.fillRect(x + 2, y + 1, 58, 2);
        for (let pit = 0; pit < 7; pit++) {
          // Pits come from arithmetic, not from random, so that both halves of a cut brick get the
          // same ones.
          const spot = ((n + 4) % 4) * 31 + course * 17 + pit * 23;
          context.fillStyle = pit % 2 ? 'rgba(0,0,0,.12)' : 'rgba(255,255,255,.08)';
          context.fillRect(x + 3 + (spot % 55), y + 4 + ((spot * 7) % 21), 3, 2);
        }
      }
    }
  },
  tiles(context, colour, random) {
    context.fillStyle = '#d9d5ca';
    context.fillRect(0, 0, 256, 256);
    for (let row = 0; row < 8; row++)
      for (let n = 0; n < 4; n++) {
        // A margin of 1.2 on each side of 61.6 makes 64, so the joint is 2.4 wide, also across the
        // edge of the picture.
        const [x, y] = [64 * n + 1.2, 32 * row + 1.2];
        const tone = 1.5 + 0.12 * random();
        const glaze = linearFade(
          context,
          [0, y, 0, y + 30],
          [
            [0, shade(colour, tone * 1.12)],
            [1, shade(colour, tone * 0.92)],
          ],
        );
        block(context, glaze, x, y, 61.6, 29.6, 2);
        context.fillStyle = 'rgba(255,255,255,.28)';
        context.fillRect(x + 3, y + 2.5, 55, 1.6);
        context.fillStyle = 'rgba(0,0,0,.1)';
        context.fillRect(x + 2, y + 27.5, 58, 1.8);
      }
  },
  stripes(context, colour) {
    for (let band = 0; band < 4; band++) {
      context.fillStyle = shade(colour, band % 2 ? 1.12 : 1.5);
      context.fillRect(64 * band, 0, 64, 256);
      context.fillStyle = shade(colour, band % 2 ? 1.5 : 1.12);
      // The thin lines, in the neighbour's colour, stand 5 pixels in from either side of the band:
      // 58 + 1 leaves 5 of 64.
      for (const x of [5, 58]) context.fillRect(64 * band + x, 0, 1, 256);
    }
  },
  panels(context, colour, random) {
    for (let board = 0; board < 4; board++) {
      const left = 64 * board;
      context.fillStyle = shade(colour, 1.15 + 0.25 * random());
      context.fillRect(left, 0, 64, 256);
      for (let line = 0; line < 8; line++) {
        const x = left + 6 + 52 * random();
        context.strokeStyle = `rgba(30,15,5,${0.08 + 0.12 * random()})`;
        context.lineWidth = 0.6 + random();
        context.beginPath();
        context.moveTo(x, 0);
        // A line leaves at the x where it came in, so the grain goes on when the picture repeats
        // upwards.
        context.bezierCurveTo(x + 4, 80, x - 4, 170, x, 256);
        context.stroke();
      }
      context.fillStyle = 'rgba(20,10,5,.55)';
      context.fillRect(left, 0, 2.5, 256);
      context.fillStyle = 'rgba(255,235,205,.18)';
      context.fillRect(left + 2.5, 0, 1.5, 256);
    }
  },
  paint(context, colour, random) {
    context.fillStyle = shade(colour, 1.35);
    context.fillRect(0, 0, 256, 256);
    for (let n = 0; n < 1500; n++) {
      context.fillStyle = random() > 0.5 ? 'rgba(255,255,255,.03)' : 'rgba(0,0,0,.03)';
      context.fillRect(random() * 256, random() * 256, 2, 2);
    }
  },
};

/** A wall on a 256 x 256 field that repeats. Unknown styles become plain paint. */
export function paintWallPattern(
  context: CanvasRenderingContext2D,
  style: string,
  colour: string,
  random: () => number,
) {
  if (style === 'wallpaper') paintWallpaper(context, colour, random);
  else (PAINTERS[style as keyof typeof PAINTERS] ?? PAINTERS.paint)(context, colour, random);
}
