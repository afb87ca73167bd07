/*
 * Builds a table of three planks on a frame with four legs and, unless the item has slots, lays it
 * for four with a candle and a vase of flowers. The tabletop comes first because the heights of
 * the tableware are fixed to its upper face at 0.785.
 */
import { buildKeepsake } from '../tools/buildKeepsake';
import type { Piece } from '../tools/types';

export const diningTable: Piece = (den) => (group, item, colour) => {
  const { cylinder, ellipsoid, metalBox, shade, woodBox } = den;
  // Planks 0.298 deep at a spacing of 0.3 leave a fine gap, and their shades run 0.94, 1, 1.06 to
  // tell them apart.
  for (const z of [-0.3, 0, 0.3])
    woodBox([1.6, 0.045, 0.298], [0, 0.7625, z], shade(colour, 1 + z * 0.2), group, 0.01);
  woodBox([1.36, 0.09, 0.7], [0, 0.695, 0], shade(colour, 0.8), group);
  for (const x of [-0.72, 0.72])
    for (const z of [-0.37, 0.37])
      woodBox([0.07, 0.74, 0.07], [x, 0.37, z], shade(colour, 0.8), group, 0.012);
  // With slots the table stays bare.
  if (item.slots) return;
  for (const x of [-0.45, 0.45])
    for (const z of [-0.22, 0.22]) {
      cylinder(0.15, 0.15, 0.003, [x, 0.7868, z], '#b98a5a', group);
      cylinder(0.11, 0.07, 0.014, [x, 0.795, z], '#f4f1ea', group);
      cylinder(0.075, 0.075, 0.003, [x, 0.8025, z], '#dfe6e4', group);
      for (const side of [-0.14, 0.14])
        metalBox([0.012, 0.003, 0.15], [x + side, 0.789, z], '#cfd3d6', 0.25, group);
    }
  ellipsoid([0, 0.86, 0], [0.055, 0.08, 0.055], '#3f7f9f', group);
  cylinder(0.026, 0.02, 0.05, [0, 0.945, 0], '#5a97b5', group);
  buildKeepsake(den, group, { prop: 'candle' }, 0.19, 0.785);
  for (const lean of [-0.25, 0.05, 0.3]) {
    // A positive lean tips the stem towards +x, hence the minus sign.
    cylinder(0.003, 0.003, 0.17, [lean * 0.1, 1.03, 0], '#5f7d4a', group).rotation.z = -lean;
    // Steps of 1.26 radians are a fifth of a turn.
    for (let petal = 0; petal < 5; petal++)
      ellipsoid(
        [lean * 0.32 + 0.02 * Math.cos(petal * 1.26), 1.11, 0.02 * Math.sin(petal * 1.26)],
        [0.018, 0.02, 0.018],
        '#e05a7a',
        group,
      );
  }
};
