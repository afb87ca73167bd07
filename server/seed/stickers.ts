/** Stickers of the demo world. */
import { dot, line, shape, svg } from './art';

/**
 * Draws the stickers as SVG pictures of 64 by 64 from shapes, lines and dots, keyed by their
 * names. Most share one face, placed by its centre: at 32, 41 the eyes sit at x 25 and 39. It is
 * spread in last because SVG paints later elements over earlier ones, and the body would otherwise
 * cover it.
 */
const face = (x: number, y: number) => [
  dot(x - 7, y, 2.2, '#2e2440'),
  dot(x + 7, y, 2.2, '#2e2440'),
  line('#2e2440', 2, `M${x - 4} ${y + 5}q4 4 8 0`),
  dot(x - 12, y + 5, 2.4, '#ff8f7a'),
  dot(x + 12, y + 5, 2.4, '#ff8f7a'),
];

export const STICKERS: Readonly<Record<string, string>> = {
  'Happy soup': svg(
    64,
    64,
    line('#fff0e0', 3, 'M24 18q-4-5 0-10M34 16q-4-5 0-10M44 18q-4-5 0-10'),
    shape('#fff0e0', 'M5 27h54q0 29-27 29T5 27z'),
    shape('#ff9d68', 'M9 27h46q-4 7-23 7T9 27z'),
    ...face(32, 41),
  ),
  'Waving cat': svg(
    64,
    64,
    line('#f2a08c', 9, 'M50 46q9-8 5-20'),
    shape('#f2a08c', 'M10 60V20l12 8h18l12-8v40z'),
    ...face(31, 41),
  ),
  'Proud mushroom': svg(
    64,
    64,
    shape('#fff0d8', 'M18 34h28q6 26-14 26T18 34z'),
    shape('#d84f45', 'M4 36a28 28 0 0 1 56 0z'),
    dot(20, 24, 4.5, '#fff0d8'),
    dot(36, 18, 5, '#fff0d8'),
    dot(49, 29, 3.4, '#fff0d8'),
    ...face(32, 44),
  ),
  'Good night': svg(
    64,
    64,
    shape('#ffd98a', 'M40 4a28 28 0 1 0 20 40A24 24 0 0 1 40 4z'),
    line('#2e2440', 2, 'M17 36q3 3 6 0M29 42q3 3 6 0M22 46q2 2 4 1'),
    line('#b9a6ff', 3, 'M44 14h8l-8 9h8M55 27h5l-5 6h5'),
  ),
};
