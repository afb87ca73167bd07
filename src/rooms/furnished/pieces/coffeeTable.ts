import type { Piece } from '../tools/types';

export const coffeeTable: Piece = (den) => (group, _item, colour) => {
  const { box, shade, tableLegs, woodBox } = den;
  // Three boards with a hair of space between them read as a table; one slab reads as plastic.
  for (const z of [-0.235, 0, 0.235])
    woodBox([1.2, 0.045, 0.233], [0, 0.4325, z], shade(colour, 1 + z * 0.25), group, 0.012);
  woodBox([1.06, 0.07, 0.56], [0, 0.375, 0], shade(colour, 0.8), group);
  woodBox([0.98, 0.022, 0.46], [0, 0.15, 0], shade(colour, 0.9), group);
  tableLegs(group, 0.5, 0.25, 0.4, colour);
  for (const [n, cover] of ['#6f7f8a', '#e6dac2'].entries())
    box([0.3 - 0.03 * n, 0.022, 0.22], [0.2, 0.173 + 0.023 * n, 0.01], cover, 0, group).rotation.y =
      0.1 - 0.25 * n;
};
