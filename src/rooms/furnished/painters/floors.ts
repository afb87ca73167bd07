/*
 * Paints repeating floor pictures, one painter per style, and keeps a separate table of how each
 * style responds to light. The entry function picks a painter by name and hands it the context,
 * the base colour and the random source. The painters share small helpers for specks, joints,
 * veins and tile edges, which work in one 512-unit field. Most helpers leave their styles set on
 * the context, so a painter sets its stroke colour before calling `vein`. Joints come late in a
 * painter because they cover the edges of what lies beneath.
 */
import type { FLOOR_STYLES } from '@/core/den/styles';
import { shade } from '@/core/three/colour';
import { block, radialFade } from '@/core/three/paint';

type Paint = (context: CanvasRenderingContext2D, colour: string, random: () => number) => void;

/**
 * Taken from the keys of FLOOR_STYLES, so a new style there fails to compile until it has a
 * material and a painter here.
 */
type FloorStyle = keyof typeof FLOOR_STYLES;

/**
 * `cells` counts to 8 because 8 x 64 = 512; change these two sizes and that count together.
 */
const SIZE = 512;
const CELL = 64;

/** How a floor takes light. `relief` says whether its picture also tells high from low: pale joints would stand up. */
export const FLOOR_MATERIALS: Record<
  FloorStyle,
  { roughness: number; bump: number; shine: number; relief: boolean }
> = {
  planks: { roughness: 0.5, bump: 0.6, shine: 0.4, relief: true },
  parquet: { roughness: 0.45, bump: 0.5, shine: 0.45, relief: true },
  tiles: { roughness: 0.3, bump: 0.4, shine: 0.4, relief: false },
  checker: { roughness: 0.3, bump: 0.3, shine: 0.5, relief: false },
  marble: { roughness: 0.18, bump: 0.15, shine: 0.6, relief: false },
  stone: { roughness: 0.85, bump: 1.6, shine: 0.15, relief: true },
  carpet: { roughness: 1, bump: 0.9, shine: 0, relief: true },
  concrete: { roughness: 0.8, bump: 0.35, shine: 0.2, relief: true },
};

const speckle = (
  context: CanvasRenderingContext2D,
  count: number,
  alpha: number,
  random: () => number,
  size = 2,
) => {
  for (let n = 0; n < count; n++) {
    // A speck takes three random numbers: one for light or dark, two for its place.
    context.fillStyle = random() > 0.5 ? `rgba(255,255,255,${alpha})` : `rgba(0,0,0,${alpha})`;
    context.fillRect(random() * SIZE, random() * SIZE, size, size);
  }
};

const grid = (context: CanvasRenderingContext2D, parts: number, colour: string, width: number) => {
  context.strokeStyle = colour;
  context.lineWidth = width;
  // All lines share one path and one stroke, so a translucent colour does not darken where they
  // cross.
  context.beginPath();
  // The first and last lines lie on the border, where half their width is cut off. The
  // neighbouring repeat supplies the other half, so a joint 3 wide shows 1.5 on either side of the
  // seam.
  for (let n = 0; n <= parts; n++) {
    const at = (n * SIZE) / parts;
    context.moveTo(at, 0);
    context.lineTo(at, SIZE);
    context.moveTo(0, at);
    context.lineTo(SIZE, at);
  }
  context.stroke();
};

/**
 * Visits the 64 cells row by row. `odd` alternates like a chessboard, and as 8 is even the
 * alternation also carries on across the seam.
 */
const cells = (draw: (x: number, y: number, odd: boolean) => void) => {
  for (let row = 0; row < 8; row++)
    for (let column = 0; column < 8; column++) draw(column * CELL, row * CELL, (row + column) % 2 === 1);
};

/** A wandering line with fine branches. Straight ones look like scratches. */
const vein = (
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  heading: number,
  steps: number,
  width: number,
  random: () => number,
) => {
  let turn = heading;
  context.lineWidth = width;
  context.beginPath();
  context.moveTo(x, y);
  let [px, py] = [x, y];
  for (let step = 0; step < steps; step++) {
    // The heading drifts by at most 0.45 radians per step and keeps its drift, which makes a curve
    // rather than a jitter.
    turn += (random() - 0.5) * 0.9;
    px += 9 * Math.cos(turn);
    py += 9 * Math.sin(turn);
    context.lineTo(px, py);
  }
  context.stroke();
  // The stroke has to come first, since the branch starts a new path and sets its own width. Each
  // branch has half the steps, so 16 leads to 8 and then 4, where it ends; 6 leads to a single
  // branch of 3.
  if (steps > 4) vein(context, px, py, turn + 0.7, Math.floor(steps / 2), width * 0.6, random);
};

/** Each tile is brighter at its upper left edge and darker at the other, as a slightly pillowed one is. */
const pillow = (context: CanvasRenderingContext2D, x: number, y: number, gap: number) => {
  // `gap` keeps these edges clear of the joint drawn later: tiles use 2, and their joint of 3
  // covers 1.5 of each cell.
  context.fillStyle = 'rgba(255,255,255,.16)';
  context.fillRect(x + gap, y + gap, CELL - gap * 2, 1.5);
  context.fillRect(x + gap, y + gap, 1.5, CELL - gap * 2);
  context.fillStyle = 'rgba(0,0,0,.14)';
  context.fillRect(x + gap, y + CELL - gap - 1.5, CELL - gap * 2, 1.5);
  context.fillRect(x + CELL - gap - 1.5, y + gap, 1.5, CELL - gap * 2);
};

const inside = (
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  width: number,
  height: number,
  draw: () => void,
) => {
  // A clip can only be widened again by restoring, so the save must come before it. The restore
  // also drops any colours and widths that `draw` has set.
  context.save();
  context.beginPath();
  context.rect(x, y, width, height);
  context.clip();
  draw();
  context.restore();
};

/**
 * Planks have no painter here; the type demands one for each of the other styles.
 */
const PAINTERS: Record<Exclude<FloorStyle, 'planks'>, Paint> = {
  tiles(context, colour, random) {
    cells((x, y) => {
      context.fillStyle = shade(colour, 0.9 + 0.22 * random());
      context.fillRect(x, y, CELL, CELL);
      pillow(context, x, y, 2);
    });
    speckle(context, 2600, 0.03, random);
    grid(context, 8, '#d8d4cb', 3);
  },
  checker(context, colour, random) {
    cells((x, y, odd) => {
      // The same amount, up to 10, comes off all three channels, so pale tiles differ in
      // brightness and hardly in hue.
      const cream = 10 * random();
      context.fillStyle = odd
        ? shade(colour, 1 + 0.06 * random())
        : `rgb(${236 - cream},${230 - cream},${216 - cream})`;
      context.fillRect(x, y, CELL, CELL);
      // Veins start inside the tile but may wander out; the clip stops them at its edge, as in
      // separately cut pieces.
      inside(context, x, y, CELL, CELL, () => {
        context.strokeStyle = odd ? 'rgba(255,255,255,.09)' : 'rgba(90,80,70,.12)';
        for (let n = 0; n < 3; n++)
          vein(context, x + CELL * random(), y + CELL * random(), random() * 6, 6, 0.9, random);
      });
      pillow(context, x, y, 1);
    });
    grid(context, 8, 'rgba(0,0,0,.3)', 1.6);
  },
  marble(context, colour, random) {
    // Slabs of 1.2 m: smaller ones make a bathroom of a hall.
    for (let row = 0; row < 4; row++)
      for (let column = 0; column < 4; column++) {
        const [x, y, wide] = [column * 128, row * 128, 128];
        context.fillStyle = shade(colour, 1.02 + 0.14 * random());
        context.fillRect(x, y, wide, wide);
        inside(context, x, y, wide, wide, () => {
          for (let cloud = 0; cloud < 7; cloud++) {
            const [cx, cy, reach] = [x + wide * random(), y + wide * random(), 24 + 40 * random()];
            const fade = radialFade(
              context,
              [cx, cy],
              [0, reach],
              [
                [0, random() > 0.5 ? 'rgba(255,255,255,.16)' : 'rgba(70,70,90,.08)'],
                [1, 'rgba(255,255,255,0)'],
              ],
            );
            context.fillStyle = fade;
            context.fillRect(x, y, wide, wide);
          }
          for (let n = 0; n < 4; n++) {
            context.strokeStyle = `rgba(60,58,75,${0.2 + 0.3 * random()})`;
            // Veins start just above the slab and head 1.2 to 2.2 radians, which is mostly
            // downwards. Sixteen steps of 9 make 144, enough to cross a slab of 128.
            vein(context, x + wide * random(), y - 4, 1.2 + random(), 16, 0.6 + 1.2 * random(), random);
          }
        });
      }
    grid(context, 4, 'rgba(90,90,105,.5)', 1.2);
  },
  stone(context, colour, random) {
    // This dark ground remains visible between the stones as their joints.
    context.fillStyle = shade(colour, 0.22);
    context.fillRect(0, 0, SIZE, SIZE);
    for (let course = 0; course < 8; course++)
      for (let x = 0; x < SIZE; ) {
        const left = SIZE - x;
        // With less than 150 left a stone takes all of it, so the course ends exactly at 512 and
        // no stone crosses the seam. With 400 left it takes between 80 and 150.
        const wide = left < 150 ? left : 80 + 70 * random();
        const light = 0.7 + 0.35 * random();
        const [y, cut] = [course * CELL, 4 + 5 * random()];
        block(context, shade(colour, light), x + 3, y + 3, wide - 5, CELL - 5, [cut, 9, cut * 1.4, 6]);
        context.save();
        // This clips to whatever path is current, and saving does not change the path. Nothing
        // that begins a new path may come between `block` and this line.
        context.clip();
        for (let patch = 0; patch < 9; patch++) {
          context.fillStyle = random() > 0.5 ? 'rgba(255,245,225,.07)' : 'rgba(20,15,10,.09)';
          context.beginPath();
          // An end angle of 7 is more than a full turn (about 6.28), so the whole ellipse is
          // drawn.
          context.ellipse(
            x + wide * random(),
            y + CELL * random(),
            8 + 20 * random(),
            5 + 10 * random(),
            random() * 3,
            0,
            7,
          );
          context.fill();
        }
        context.fillStyle = 'rgba(255,250,235,.16)';
        context.fillRect(x, y + 3, wide, 2);
        context.restore();
        // The loop header has no step of its own; this moves on to the next stone.
        x += wide;
      }
    speckle(context, 4500, 0.06, random, 1.5);
  },
  carpet(context, colour, random) {
    context.fillStyle = shade(colour, 0.95);
    context.fillRect(0, 0, SIZE, SIZE);
    // Rows of loops, each a touch off its line: from above a pile, from afar an even colour.
    for (let y = 0; y < SIZE; y += 4)
      for (let x = 0; x < SIZE; x += 4) {
        // One draw sets both tone and strength: 0.8 gives white at 0.088, 0.3 gives black at 0.14.
        const light = random();
        context.fillStyle =
          light > 0.5 ? `rgba(255,255,255,${0.11 * light})` : `rgba(0,0,0,${0.2 - 0.2 * light})`;
        context.beginPath();
        context.ellipse(x + 2 + random(), y + 2 + random(), 1.9, 1.4, random() * 3, 0, 7);
        context.fill();
      }
  },
  concrete(context, colour, random) {
    context.fillStyle = shade(colour, 0.95);
    context.fillRect(0, 0, SIZE, SIZE);
    for (let cloud = 0; cloud < 60; cloud++) {
      const [x, y, reach] = [SIZE * random(), SIZE * random(), 30 + 70 * random()];
      const tone = random() > 0.5 ? '255,255,255' : '0,0,0';
      // The cloud is repeated one field away in each direction, so what spills over one edge
      // enters at the opposite one. At x = 500 with reach 60 it runs to 560, and the copy at -12
      // covers 0 to 48. Its random values are drawn before these loops to keep the copies alike.
      for (const dx of [-SIZE, 0, SIZE])
        for (const dy of [-SIZE, 0, SIZE]) {
          const fade = radialFade(
            context,
            [x + dx, y + dy],
            [0, reach],
            [
              [0, `rgba(${tone},.05)`],
              [1, `rgba(${tone},0)`],
            ],
          );
          context.fillStyle = fade;
          context.fillRect(x + dx - reach, y + dy - reach, reach * 2, reach * 2);
        }
    }
    speckle(context, 5000, 0.05, random, 1.4);
    context.strokeStyle = 'rgba(0,0,0,.13)';
    for (let crack = 0; crack < 5; crack++)
      vein(context, SIZE * random(), SIZE * random(), random() * 6, 6, 0.8, random);
    grid(context, 2, 'rgba(0,0,0,.35)', 2);
  },
  parquet(context, colour, random) {
    cells((x, y, odd) => {
      for (let strip = 0; strip < 4; strip++) {
        context.fillStyle = shade(colour, 0.8 + 0.3 * random());
        // Four strips of 16 fill a cell, lying flat in odd cells and upright in even ones, which
        // gives the basket weave.
        const [left, top, wide, high] = odd ? [x, y + strip * 16, CELL, 16] : [x + strip * 16, y, 16, CELL];
        context.fillRect(left, top, wide, high);
        context.strokeStyle = 'rgba(40,20,8,.16)';
        context.lineWidth = 0.7;
        for (let line = 0; line < 4; line++) {
          // The control point moves by twice this, and a quadratic curve reaches half of that, so
          // the grain bends by at most 0.75 at its middle.
          const bow = 1.5 * (random() - 0.5);
          context.beginPath();
          const at = 2.5 + line * 3.6;
          if (odd) {
            context.moveTo(left, top + at);
            context.quadraticCurveTo(left + 32, top + at + bow * 2, left + CELL, top + at);
          } else {
            context.moveTo(left + at, top);
            context.quadraticCurveTo(left + at + bow * 2, top + 32, left + at, top + CELL);
          }
          context.stroke();
        }
        context.strokeStyle = 'rgba(20,10,5,.5)';
        context.lineWidth = 0.9;
        context.strokeRect(left, top, wide, high);
      }
    });
    grid(context, 8, 'rgba(20,10,5,.45)', 1.4);
  },
};

/** A floor on a 512 x 512 field that covers 4.8 m and repeats. Unknown styles become parquet. */
export function paintFloorPattern(
  context: CanvasRenderingContext2D,
  style: string,
  colour: string,
  random: () => number,
) {
  // The lookup finds nothing for 'planks' either, so that style is also painted as parquet.
  (PAINTERS[style as keyof typeof PAINTERS] ?? PAINTERS.parquet)(context, colour, random);
}
