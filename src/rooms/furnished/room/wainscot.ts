import type { Group } from 'three';
import { Color, SRGBColorSpace } from 'three';
import { blend, shade } from '@/core/three/colour';
import type { DenTools } from '../tools/types';

export const WALL_HEIGHT = 3.4;
export const BOARD = '#efe3cc';
export const TRIM = '#f4ead8';

const WOOD = '#a2754c';

/** Boards take after the wall above: white ones are hard under dark paper and lost under pale, and brown walls want wood. */
export function boardsUnder(wall: string): string {
  const { h, s, l } = new Color(wall).getHSL({ h: 0, s: 0, l: 0 }, SRGBColorSpace);
  if (s < 0.1) return BOARD;
  if (h > 0.03 && h < 0.12) return WOOD;
  return l > 0.45 ? shade(wall, 0.6) : blend(BOARD, wall, 0.3);
}

export type Rail = (height: number, deep: number, y: number, colour?: string, parent?: Group) => void;

/** Boards to the height of a chair's back. A field inside a moulding gives the light two edges. */
export function wainscot(
  { box }: DenTools,
  parent: Group,
  long: number,
  lift: number,
  rail: Rail,
  board: string,
  thinTrim: boolean,
) {
  rail(1, 0.022, 0.5 + lift, board);
  // Where edges are not smoothed, mouldings break into dots.
  for (let x = -long / 2 + 0.55; thinTrim && x < long / 2 - 0.3; x += 0.9) {
    box([0.74, 0.66, 0.034], [x, 0.57, 0.017], shade(board, 0.86), 0.012, parent);
    box([0.62, 0.54, 0.05], [x, 0.57, 0.022], board, 0.014, parent);
  }
  const cap = board === WOOD ? shade(board, 1.12) : TRIM;
  rail(0.035, 0.06, 1.03 + lift, cap);
  rail(0.05, 0.035, 0.985 + lift, cap);
}
