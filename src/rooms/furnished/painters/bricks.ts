/*
 * Lays mortar over the whole canvas, then bricks course by course, then fine specks across both.
 * Coordinates are in a 256-unit field scaled by the canvas width. Tones and specks draw on one
 * random source, so changing the order of its calls changes the picture.
 */
import { blend, shade } from '@/core/three/colour';
import { block } from '@/core/three/paint';

/** Sixteen courses of bricks in warm, uneven tones, on a square canvas that repeats. */
export function paintBricks(context: CanvasRenderingContext2D, colour: string, random: () => number) {
  const unit = context.canvas.width / 256;
  context.scale(unit, unit);
  context.fillStyle = '#cbbba6';
  context.fillRect(0, 0, 256, 256);
  const clay = blend(colour, '#9a4f32', 0.55);
  for (let course = 0; course < 16; course++) {
    const tones = Array.from({ length: 4 }, () => shade(clay, 0.75 + 0.45 * random()));
    // Odd courses shift by 32, so brick -1 covers -30 to 30 and brick 3 covers 226 to 286. Both
    // take tone 3, so the two halves match where the canvas repeats.
    for (let brick = -1; brick < 5; brick++) {
      const [x, y] = [64 * brick + 2 + (course % 2 ? 32 : 0), 16 * course + 2];
      block(context, tones[(brick + 4) % 4] as string, x, y, 60, 12.5, 1.6);
      context.fillStyle = 'rgba(255,240,220,.13)';
      context.fillRect(x + 1, y, 58, 1.5);
      context.fillStyle = 'rgba(30,10,0,.2)';
      context.fillRect(x + 1, y + 11, 58, 1.5);
    }
  }
  for (let speck = 0; speck < 2400; speck++) {
    context.fillStyle = random() > 0.5 ? 'rgba(255,240,220,.08)' : 'rgba(40,15,5,.12)';
    context.fillRect(256 * random(), 256 * random(), 1.5, 1.2);
  }
}
