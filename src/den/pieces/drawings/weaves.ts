/*
 * Makes the patterns of rugs as SVG markup from a width, a depth and two colours. Patterns lie
 * around the rug's middle and scale with its size, apart from some fixed margins and stroke
 * widths. They depend on nothing but their arguments, so the same rug comes out the same each time
 * it is drawn.
 */
import { repeat, shade } from './shapes';

type Weave = (width: number, depth: number, color: string, accent: string) => string;

/**
 * `x` and `y` are half the width and half the height, measured from the middle of the rug.
 */
const diamond = (x: number, y: number, color: string) =>
  `<path d="M0 ${-y}L${x} 0 0 ${y} ${-x} 0z" fill="${color}"/>`;

/** What is woven into a rug. */
export const weaves = {
  // Width and depth must be over 48, or the inner border gets a negative size.
  classic(w, d, color, accent) {
    // Signs -1 and 1 mirror one triangle into four corners. On a rug of 240 by 200 the one at -1,
    // -1 has its right angle at -86, -66 and runs 30 along each side, to -56, -66 and to -86, -36.
    const corners = [-1, 1].flatMap((x) =>
      [-1, 1].map(
        (y) =>
          `<path d="M${x * (w / 2 - 34)} ${y * (d / 2 - 34)}h${-x * 30}L${x * (w / 2 - 34)} ${y * (d / 2 - 64)}z" fill="${accent}" fill-opacity=".75"/>`,
      ),
    );
    // The middle diamond repaints the rug's own colour over the larger one, which leaves a band of
    // accent around the smallest.
    return [
      `<rect x="${-w / 2 + 12}" y="${-d / 2 + 12}" width="${w - 24}" height="${d - 24}" rx="2" fill="none" stroke="${accent}" stroke-width="7"/>`,
      `<rect x="${-w / 2 + 24}" y="${-d / 2 + 24}" width="${w - 48}" height="${d - 48}" fill="none" stroke="${accent}" stroke-width="1.6"/>`,
      diamond(w * 0.2, d * 0.26, accent),
      diamond(w * 0.145, d * 0.19, color),
      diamond(w * 0.075, d * 0.1, accent),
      ...corners,
    ].join('');
  },

  // With a width of 208 the stripes are 9 wide, 20 apart and start at x -90; stripes 0, 3 and 6
  // are the strong ones.
  stripes: (w, d, _color, accent) =>
    repeat(
      9,
      (i) =>
        `<rect x="${-w / 2 + 14 + (i * (w - 28)) / 9}" y="${-d / 2}" width="${(w - 28) / 20}" height="${d}" fill="${accent}" fill-opacity="${i % 3 ? 0.55 : 0.95}"/>`,
    ),

  // Five columns and three rows around the middle. As five is odd, `i % 2` alternates down the
  // columns as well as along the rows.
  geometric: (w, d, _color, accent) =>
    repeat(
      15,
      (i) =>
        `<path transform="translate(${(((i % 5) - 2) * w) / 5.3} ${((Math.floor(i / 5) - 1) * d) / 3.4})" d="M0 ${-d / 8}L${w / 12} 0 0 ${d / 8} ${-w / 12} 0z" fill="${i % 2 ? 'none' : accent}" stroke="${accent}" stroke-width="3"/>`,
    ),

  // Multiplying and taking the remainder scatters the tufts without chance. For `i` 1 and a width
  // of 216, x is (0.61 - 0.5) * 200 = 22.
  shag(w, d, color, accent) {
    // Two paths in place of one for every tuft.
    const tufts = (color: string, isOwn: (i: number) => boolean) =>
      `<path d="${repeat(150, (i) =>
        isOwn(i)
          ? `M${(((i * 61) % 100) / 100 - 0.5) * (w - 16)} ${(((i * 37) % 97) / 97 - 0.5) * (d - 14)}q3 4 ${i % 2 ? 7 : -5} 6`
          : '',
      )}" stroke="${color}" stroke-width="2" fill="none" stroke-opacity=".55" stroke-linecap="round"/>`;
    // The two tests must part the indexes without overlap: 100 tufts get the accent and 50 the
    // shaded rug colour. `color` here is the rug's, not the parameter of `tufts`.
    return tufts(accent, (i) => i % 3 > 0) + tufts(shade(color, 0.25), (i) => i % 3 === 0);
  },
} satisfies Record<string, Weave>;
