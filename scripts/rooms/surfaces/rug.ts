/*
 * Paints a large rug and the looped wool that is multiplied over it. The rug's border and diamonds
 * are measured from distances folded about its middle, which makes the four quarters mirror each
 * other. Its layers go on in order, each over the last: field, diamonds, medallion, border band,
 * teeth and thin lines. `pile` is a small tile of its own.
 */
import { clamp, smoothstep } from '@/core/numbers';
import { clouds, hash, noise } from './noise';
import { dim, hex, mixTone, type Point, type Surface } from './painter';

const WOOL = hex('#f1ece3');
const SAND = hex('#ddd3c2');
const SAGE = hex('#8d9c90');
const CLAY = hex('#c49279');

/** A flower round the table, for the eye to rest on: the ring of chairs needs a middle. */
function medallion(ground: Point['colour'], far: number, turn: number, wobble: number): Point['colour'] {
  let colour = ground;
  // The noise shifts the radius a little, so that rings and petals get an uneven, woven outline.
  const edge = far + wobble;
  const petals = (
    count: number,
    from: number,
    to: number,
    tint: Point['colour'],
    strength: number,
    shift = 0,
  ) => {
    const t = (edge - from) / (to - from);
    // Outside 0 to 1 the fractional powers below would give NaN, so this return has to come first.
    if (t <= 0 || t >= 1) return;
    // 0 along the middle of a petal, 1 halfway to the next. `turn` may be negative, and adding
    // `count` keeps the remainder positive.
    const side = Math.abs((((turn / (2 * Math.PI)) * count + shift + count) % 1) - 0.5) * 2;
    // Closes to a point at both ends and is widest at t = 0.4, nearer the inner end.
    const wide = Math.sin(Math.PI * t ** 0.75) ** 0.8 * 0.86;
    colour = mixTone(colour, tint, strength * (1 - smoothstep(wide - 0.05, wide + 0.02, side)));
    colour = mixTone(
      colour,
      WOOL,
      0.75 * (1 - smoothstep(wide * 0.5 - 0.06, wide * 0.5, side)) * (t > 0.2 && t < 0.85 ? 1 : 0),
    );
  };
  petals(16, 2.05, 3.45, SAGE, 0.85);
  // Half a step of shift puts the clay petals between the sage ones. They are painted later, so
  // they win where the two overlap, from 2.05 to 2.75.
  petals(16, 1.9, 2.75, CLAY, 0.85, 0.5);
  for (const [at, wide, tint] of [
    [3.6, 0.04, CLAY],
    [1.82, 0.05, SAGE],
    [1.66, 0.02, CLAY],
  ] as const)
    colour = mixTone(colour, tint, 0.85 * (1 - smoothstep(wide, wide + 0.022, Math.abs(edge - at))));
  return edge < 1.6 ? mixTone(colour, SAGE, 0.5) : colour;
}

/** One whole rug, 13 m wide: a quiet field with a woven border, never repeated. The knots come from the pile. */
export const rug: Surface = {
  size: [1024, 1024],
  metres: 13,
  at(u, v) {
    const x = Math.abs(u - 0.5) * 13;
    const y = Math.abs(v - 0.5) * 13;
    // `edge` is the distance to the nearest side, and `run` the distance along that side from its
    // middle. At u = 0.95, v = 0.6, x is 5.85 and y is 1.3, so edge = 0.65 and run = 1.3.
    const edge = 6.5 - Math.max(x, y);
    const run = Math.min(x, y);
    const middle = Math.hypot(u - 0.5, v - 0.5) * 13;
    const wobble = 0.02 * (noise(u, v, 90, 90, 2) - 0.5);
    const line = (at: number, wide: number) =>
      1 - smoothstep(wide, wide + 0.022, Math.abs(edge - at + wobble));
    let colour = mixTone(WOOL, SAND, 0.1 * clouds(u, v, 9, 30, 1) + 0.16 * hash(Math.floor(v * 330), 3));
    // Rows of small stitched diamonds, far apart: a grid of lines would read as tiles.
    if (edge > 1.7 && middle > 3.75) {
      // Odd rows move by half a step of 0.8 and are sage, even rows clay. At x = 4.4, y = 0.86 the
      // row is 1, a = 0 and b = 0.06; the sum of 0.048 lies between the wool heart (up to 0.042)
      // and the rim (0.07), so the point is sage.
      const row = Math.round(y / 0.8);
      const a = Math.abs((((x + (row % 2) * 0.4 + 0.4) / 0.8) % 1) - 0.5) * 0.8;
      const b = Math.abs(y - row * 0.8);
      const diamond = a + b * 0.8;
      colour = mixTone(colour, row % 2 ? SAGE : CLAY, 0.55 * (1 - smoothstep(0.07, 0.085, diamond)));
      colour = mixTone(colour, WOOL, 0.9 * (1 - smoothstep(0.03, 0.042, diamond)));
    }
    // The outermost ring has faded by 3.662, which leaves room for the wobble before this limit.
    // The diamonds start beyond it, at 3.75.
    if (middle < 3.7) colour = medallion(colour, middle, Math.atan2(v - 0.5, u - 0.5), wobble);
    const band = smoothstep(0.5, 0.52, edge) * (1 - smoothstep(1.28, 1.3, edge));
    colour = mixTone(colour, SAGE, 0.82 * band);
    // Triangles that meet tip to tip along the border.
    const tooth = Math.abs(((run / 0.38) % 1) - 0.5) * 2;
    const depth = clamp((edge - 0.62) / 0.54);
    // Wool spans depths 0.06 to 0.94 where `tooth` is 1 and closes up where it falls to 0.12.
    if (band > 0.5 && Math.abs(depth - 0.5) * 2 < tooth - 0.12) colour = mixTone(colour, WOOL, 0.85);
    for (const [at, wide, tint] of [
      [0.36, 0.03, CLAY],
      [1.42, 0.03, CLAY],
      [0.2, 0.012, SAGE],
    ] as const)
      colour = mixTone(colour, tint, 0.85 * line(at, wide));
    return { colour: dim(colour, 0.94 + 0.12 * noise(u, v, 500, 500, 8)) };
  },
};

/** Looped wool, 0.6 m of it, multiplied over the rug. */
export const pile: Surface = {
  size: [512, 512],
  metres: 0.6,
  at(u, v) {
    // Odd rows shift by half a loop, like bricks. The count of rows must stay even, or the shift
    // would break at the seam between two tiles.
    const row = Math.floor(v * 64);
    const x = (u * 40 + (row % 2) * 0.5) % 1;
    const y = (v * 64) % 1;
    const loop = Math.sin(x * Math.PI) ** 0.7 * Math.sin(y * Math.PI) ** 0.6;
    const tone = 0.66 + 0.3 * loop + 0.05 * (clouds(u, v, 6, 6, 2) - 0.4) + 0.06 * noise(u, v, 170, 170, 5);
    return { colour: [tone, tone * 0.99, tone * 0.97], relief: loop * 3 };
  },
};
