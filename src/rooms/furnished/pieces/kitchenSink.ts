/*
 * Sets a steel sink into the front of a kitchen base, which kitchenBase builds first in the same
 * group. Four strips form the rim around a dark, flat basin with a drain, and a tap with a lever
 * stands behind it.
 */
import { TorusGeometry } from 'three';
import { STEEL } from '@/rooms/three/metals';
import { kitchenBase } from '../tools/kitchenBase';
import type { Piece } from '../tools/types';

export const kitchenSink: Piece = (den) => (group, _item, colour) => {
  const { box, cachedGeometry, mesh, metal, metalBox, metalCylinder } = den;
  kitchenBase(den, group, colour);
  for (const z of [-0.195, 0.195]) metalBox([0.64, 0.014, 0.02], [0, 0.903, z + 0.03], STEEL, 0.3, group);
  for (const x of [-0.31, 0.31]) metalBox([0.02, 0.014, 0.4], [x, 0.903, 0.03], STEEL, 0.3, group);
  box([0.6, 0.006, 0.37], [0, 0.901, 0.03], '#6f767d', 0, group);
  metalCylinder(0.03, 0.004, [0, 0.906, 0.03], '#8f979f', 0.3, group);
  metalCylinder(0.022, 0.03, [0, 0.915, -0.24], STEEL, 0.2, group);
  metalCylinder(0.012, 0.2, [0, 1.0, -0.24], STEEL, 0.2, group);
  const spout = mesh(
    cachedGeometry('spout', () => new TorusGeometry(0.07, 0.011, 10, 24, Math.PI)),
    metal(STEEL),
    [0, 1.09, -0.17],
    group,
  );
  // The half ring is made in the xy plane. This turn lays it along z, so its ends come to -0.24,
  // on top of the pipe, and to -0.10, over the basin.
  spout.rotation.y = -Math.PI / 2;
  metalBox([0.07, 0.01, 0.014], [0.05, 0.945, -0.24], STEEL, 0.2, group);
};
