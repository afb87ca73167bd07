import type { Group } from 'three';
import { shade } from '@/core/three/colour';
import type { DenTools } from '../tools/types';

export const WALL_HEIGHT = 3.4;
export const BOARD = '#efe3cc';
export const TRIM = '#f4ead8';

export type Rail = (height: number, deep: number, y: number, colour?: string, parent?: Group) => void;

/** Boards to the height of a chair's back. A field inside a moulding gives the light two edges. */
export function wainscot({ box }: DenTools, parent: Group, long: number, lift: number, rail: Rail) {
  rail(1, 0.022, 0.5 + lift, BOARD);
  for (let x = -long / 2 + 0.55; x < long / 2 - 0.3; x += 0.9) {
    box([0.74, 0.66, 0.034], [x, 0.57, 0.017], shade(BOARD, 0.86), 0.012, parent);
    box([0.62, 0.54, 0.05], [x, 0.57, 0.022], BOARD, 0.014, parent);
  }
  rail(0.035, 0.06, 1.03 + lift);
  rail(0.05, 0.035, 0.985 + lift);
}
