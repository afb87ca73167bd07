/*
 * Builds a pantry with a closed cabinet below and barred openings above, through which three
 * boards of jars can be seen. The builder places the carcass, the boards and two mirrored doors,
 * then a basket of bread and a tin on top. For each board it calls jars, which derives gaps,
 * colours, sizes and places from the board's level, so the same pantry comes out every time.
 */
import type { Group } from 'three';
import { GOLD } from '@/rooms/three/metals';
import { jar } from '../tools/jar';
import type { DenTools, Piece } from '../tools/types';

const PRESERVES = ['#b3372e', '#d98a2b', '#6f8a3a', '#efe1c6', '#7c3b46', '#e3b94e', '#8a5f3c'];

/** Solid below, open bars above: the jars behind them tell it from a wardrobe. */
export const pantry: Piece = (den) => (group, _item, colour) => {
  const { box, ellipsoid, knitBox, knob, shade, woodBox } = den;
  const inside = shade(colour, 1.7);
  woodBox([0.82, 0.08, 0.52], [0, 0.04, -0.02], shade(colour, 0.5), group);
  woodBox([0.86, 0.82, 0.54], [0, 0.49, -0.02], colour, group);
  woodBox([0.86, 1.24, 0.03], [0, 1.51, -0.275], inside, group);
  for (const x of [-0.415, 0.415]) woodBox([0.03, 1.24, 0.54], [x, 1.51, -0.02], colour, group);
  woodBox([0.9, 0.045, 0.6], [0, 2.15, 0], shade(colour, 1.15), group, 0.014);
  woodBox([0.87, 0.03, 0.57], [0, 2.118, -0.01], shade(colour, 0.9), group);
  for (const [level, y] of [0.915, 1.32, 1.72].entries()) {
    woodBox([0.8, 0.026, 0.44], [0, y, -0.05], inside, group);
    // Half of the board's thickness of 0.026 is added, so the jars stand on its upper face.
    jars(den, group, y + 0.013, level);
  }
  const front = shade(colour, 1.12);
  // The doors mirror each other around x = 0. Their inner edges end 0.0055 from the middle, which
  // leaves a narrow gap between them.
  for (const side of [-1, 1]) {
    const x = side * 0.214;
    box([0.422, 0.84, 0.006], [x, 0.5, 0.251], shade(colour, 0.25), 0, group);
    woodBox([0.33, 0.7, 0.014], [x, 0.5, 0.257], shade(colour, 0.98), group);
    for (const edge of [-1, 1])
      woodBox([0.055, 2.0, 0.026], [x + edge * 0.181, 1.095, 0.265], front, group, 0.005);
    for (const [y, height] of [
      [0.13, 0.07],
      [0.91, 0.08],
      [2.06, 0.07],
    ] as const)
      woodBox([0.31, height, 0.026], [x, y, 0.265], front, group);
    woodBox([0.014, 1.1, 0.014], [x, 1.49, 0.262], front, group);
    for (const y of [1.31, 1.67]) woodBox([0.31, 0.014, 0.014], [x, y, 0.262], front, group);
    knob(group, [side * 0.034, 1.02, 0.288], 0.017);
  }
  // Bread in its basket.
  knitBox(group, [0.42, 0.13, 0.3], [-0.15, 2.237, -0.02], '#b98a5a');
  for (const [x, z, turn] of [
    [-0.2, 0.03, 0.2],
    [-0.1, -0.05, -0.3],
  ] as const)
    ellipsoid([x, 2.315, z], [0.13, 0.05, 0.055], '#c98a4a', group, true).rotation.y = turn;
  box([0.15, 0.22, 0.09], [0.25, 2.285, -0.04], '#2f5a52', 0, group).rotation.y = 0.2;
  // The label is a slightly larger box around the tin, 0.0005 proud on each side. It needs the
  // same turn, or the corners of the tin would come through.
  box([0.151, 0.09, 0.091], [0.25, 2.3, -0.04], '#efe1c6', 0, group).rotation.y = 0.2;
};

function jars(den: DenTools, group: Group, y: number, level: number) {
  // Five to a board, no two neighbours alike, and a gap where one was eaten.
  for (let n = 0; n < 6; n++) {
    // The gap moves with the level: place 3 on the lowest board, 5 on the next and 1 on the top
    // one.
    if (n === (level * 2 + 3) % 6) continue;
    // Neighbours are three steps apart in a list of seven, so they can't match. The lowest board
    // takes entries 0, 3, 6, 5 and 1.
    const colour = PRESERVES[(n * 3 + level * 2) % PRESERVES.length] as string;
    const lid = [GOLD, '#a8453a', '#efe1c6'][(n + level) % 3] as string;
    // Places run from -0.325 to 0.325, and the depth cycles through three rows, 0.03 apart.
    const [x, z] = [-0.325 + 0.13 * n, 0.06 - 0.03 * ((n * 7 + level) % 3)];
    jar(den, group, [x, y, z], n % 2 ? 0.052 : 0.044, n % 3 ? 0.15 : 0.2, colour, lid);
  }
}
