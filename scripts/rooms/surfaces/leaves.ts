import { clamp, smoothstep } from '@/core/numbers';
import { hash } from './noise';
import { dim, hex, mixTone, type Point, type Surface } from './painter';

interface Leaf {
  x: number;
  y: number;
  turn: number;
  long: number;
  wide: number;
  tone: number;
}

/** Draws scattered leaves, later ones on top. Grey-green near white, so that the tree's own colour tints it. */
const spray = (leaves: Leaf[], size: number, vein: number): Surface => ({
  size: [size, size],
  metres: 1,
  at(u, v) {
    let point: Point = { colour: hex('#b7bda4'), cover: 0 };
    for (const leaf of leaves) {
      const dx = u - leaf.x;
      const dy = v - leaf.y;
      const a = (dx * Math.cos(leaf.turn) + dy * Math.sin(leaf.turn)) / leaf.long;
      const b = (dy * Math.cos(leaf.turn) - dx * Math.sin(leaf.turn)) / leaf.wide;
      if (Math.abs(a) > 1) continue;
      const wide = Math.sqrt(1 - a * a) * (1 - 0.35 * a);
      if (Math.abs(b) > wide) continue;
      const light =
        leaf.tone * (0.86 + 0.2 * clamp(b / wide)) - vein * (1 - smoothstep(0, 0.14, Math.abs(b)));
      point = { colour: dim(mixTone(hex('#dfe6c4'), hex('#f5f3d0'), clamp(a)), light), cover: 1 };
    }
    return point;
  },
});

const BRANCHES = 34;
const LEAVES = 24;

/** Leafy twigs that reach outwards from the middle, with air between them: rosettes of leaves would make a cabbage. */
export const foliage = spray(
  Array.from({ length: BRANCHES * LEAVES }, (_, i) => {
    // Leaf by leaf round all twigs, so that no twig lies whole on top of another.
    const twig = i % BRANCHES;
    const along = 1 - Math.floor(i / BRANCHES) / LEAVES;
    const way = twig * 2.399963 + 0.9 * (hash(twig, 4) - 0.5) * along;
    const far = 0.46 * (0.6 + 0.4 * hash(twig, 5)) * along ** 0.75;
    const side = Math.floor(i / BRANCHES) % 2 ? 1 : -1;
    return {
      x: 0.5 + far * Math.cos(way) - side * 0.016 * Math.sin(way),
      y: 0.5 + far * Math.sin(way) + side * 0.016 * Math.cos(way),
      turn: way + side * (0.5 + 0.5 * hash(i, 1)),
      long: 0.026 * (0.75 + 0.5 * hash(i, 2)),
      wide: 0.0125,
      tone: 0.56 + 0.44 * hash(i, 3) * (0.55 + 0.45 * hash(twig, 6)),
    };
  }),
  512,
  0.05,
);

const TWIGS = 15;
const NEEDLES = 34;

/** A fir branch hanging from the top edge: twigs on both sides of a stem, needles on both sides of each twig. */
export const needles = spray(
  Array.from({ length: TWIGS * NEEDLES }, (_, i) => {
    const twig = Math.floor(i / NEEDLES);
    const side = twig % 2 ? 1 : -1;
    const down = twig / TWIGS;
    const reach = 0.4 * Math.sin(Math.PI * (0.2 + 0.72 * (1 - down))) ** 0.9;
    const t = (i % NEEDLES) / NEEDLES;
    const way = -Math.PI / 2 + side * (0.85 - 0.35 * down);
    const needle = i % 2 ? 0.75 : -0.75;
    return {
      x: 0.5 + Math.cos(way) * reach * t,
      y: 0.95 - 0.72 * down + Math.sin(way) * reach * t * 0.8,
      turn: way + needle + 0.3 * (hash(i, 5) - 0.5),
      long: 0.05 * (1 - 0.45 * t),
      wide: 0.0085,
      tone: 0.62 + 0.38 * hash(i, 6) * (0.5 + 0.5 * t),
    };
  }),
  512,
  0,
);
