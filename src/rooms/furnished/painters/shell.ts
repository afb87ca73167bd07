/*
 * Four painters with one signature cover a square field with tones of a given colour, then lay
 * lines, leaves or specks over it. They share no state beyond the context and the random source,
 * which paintWallpaper leaves unused. Sizes are canvas pixels, 1024 for the planks and 256 for the
 * others, and nothing here scales them.
 */
import { lightness, shade } from '@/core/three/colour';

type Paint = (context: CanvasRenderingContext2D, colour: string, random: () => number) => void;

/** Long narrow boards on a 1024 x 1024 canvas that covers 4.8 m: each is 20 cm wide, as in a real house. */
export const paintPlanks: Paint = (context, colour, random) => {
  const size = 1024;
  const rows = 24;
  const wide = size / rows;
  for (let row = 0; row < rows; row++) {
    const y = row * wide;
    // The row is drawn twice, at start and one canvas width further on. Start lies between -300
    // and 0, so the two copies cover the canvas, and a board cut at the right edge goes on at the
    // left.
    const start = -300 * random();
    // The row closes on itself, so that the picture repeats without a broken board.
    const boards: [x: number, long: number][] = [];
    for (let x = 0; x < size; ) {
      const long = Math.min(size - x, 230 + 260 * random());
      // A rest shorter than 120 joins the last board instead of becoming a stub: at x = 700 a
      // length of 250 would leave 74, so the board takes 324.
      boards.push([x, size - x - long < 120 ? size - x : long]);
      x += boards.at(-1)?.[1] ?? size;
    }
    for (const [x, long] of boards) {
      // Chosen once per board, outside the loop over copies: both parts of a board that crosses
      // the edge need the same tone.
      const tone = 0.8 + 0.34 * random();
      for (const copy of [start, start + size]) {
        const left = x + copy;
        context.fillStyle = shade(colour, tone);
        context.fillRect(left, y, long, wide);
        for (let line = 0; line < 7; line++) {
          context.strokeStyle = `rgba(40,20,8,${0.06 + 0.035 * ((line * 5 + row) % 4)})`;
          context.lineWidth = 0.8 + ((line + row) % 3) * 0.5;
          context.beginPath();
          const at = y + 4 + line * 5.6;
          // The wave reads the board's place in its row, not on the canvas, so both copies get the
          // same grain.
          for (let along = 0; along <= long; along += 14)
            context.lineTo(left + along, at + 1.7 * Math.sin((x + along) / (34 + 7 * line) + line + row));
          context.stroke();
        }
        context.fillStyle = 'rgba(255,225,180,.07)';
        context.fillRect(left, y + 1, long, 1.5);
        context.fillStyle = 'rgba(20,10,5,.5)';
        context.fillRect(left + long - 1.6, y, 1.6, wide);
      }
    }
    context.fillStyle = 'rgba(20,10,5,.5)';
    context.fillRect(0, y + wide - 1.6, size, 1.6);
  }
};

/** Stripes and small leaves on a 256 x 256 canvas. On pale paper they are darker than their ground, not paler. */
export const paintWallpaper: Paint = (context, colour) => {
  const pale = lightness(colour) > 0.4;
  const [ground, line, leaf] = pale ? [0.92, 0.72, 0.78] : [1.35, 1.1, 1.6];
  context.fillStyle = shade(colour, ground);
  context.fillRect(0, 0, 256, 256);
  for (let x = 0; x < 256; x += 32) {
    context.fillStyle = shade(colour, line);
    context.fillRect(x, 0, 2, 256);
    context.fillStyle = shade(colour, leaf);
    context.fillRect(x + 14, 0, 4, 256);
    for (let y = 16; y < 300; y += 48)
      for (const [dx, dy, turn] of [
        [24, 0, 0.5],
        [28, 2, -0.5],
      ] as const) {
        context.beginPath();
        context.ellipse(x + dx, y + dy + ((x / 32) % 2 ? 24 : 0), 2.5, 5, turn, 0, Math.PI * 2);
        context.fill();
      }
  }
};

export const paintPlaster: Paint = (context, colour, random) => {
  context.fillStyle = colour;
  context.fillRect(0, 0, 256, 256);
  for (let speck = 0; speck < 1800; speck++) {
    context.fillStyle = random() > 0.5 ? 'rgba(255,255,255,.1)' : 'rgba(120,90,60,.08)';
    context.fillRect(random() * 256, random() * 256, 2, 2);
  }
};

/** Sixteen narrow boards on a 256 x 256 field. */
export const paintBoards: Paint = (context, colour, random) => {
  for (let board = 0; board < 16; board++) {
    const y = board * 16;
    context.fillStyle = shade(colour, 0.88 + 0.24 * random());
    context.fillRect(0, y, 256, 15);
    context.strokeStyle = 'rgba(40,20,8,.16)';
    for (let line = 0; line < 3; line++) {
      const phase = 6 * random();
      context.beginPath();
      // The sine runs exactly two periods over 256, so a line ends at the height where it began
      // and the picture joins side by side.
      for (let x = 0; x <= 256; x += 8)
        context.lineTo(x, y + 3 + line * 4.5 + 1.1 * Math.sin((x / 256) * Math.PI * 4 + phase));
      context.stroke();
    }
    context.fillStyle = 'rgba(20,10,5,.65)';
    context.fillRect(0, y + 14.6, 256, 1.4);
  }
};
