/*
 * Builds a filled bathtub out of a base, four overlapping walls, two sheets for the water, random
 * foam and a tap on the back rim. The sheets fit between the walls, so water and tub must be
 * resized together.
 */
import { STEEL } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

export const bathtub: Piece =
  ({ boxOf, ellipsoid, glass, metalBox, metalCylinder, random, shade }) =>
  (group, _item, colour) => {
    boxOf('polish', [1.7, 0.2, 0.8], [0, 0.1, 0], colour, group, 0.05);
    for (const z of [-0.34, 0.34]) boxOf('polish', [1.7, 0.56, 0.12], [0, 0.28, z], colour, group, 0.05);
    for (const x of [-0.78, 0.78]) boxOf('polish', [0.14, 0.56, 0.8], [x, 0.28, 0], colour, group, 0.05);
    // An opaque sheet just under the clear one gives the water its colour and hides the base.
    boxOf('plain', [1.44, 0.01, 0.58], [0, 0.39, 0], shade('#8fd3e6', 0.8), group);
    const water = boxOf('polish', [1.44, 0.01, 0.58], [0, 0.42, 0], '#8fd3e6', group);
    water.material = glass('#a9e2f0', 0.55);
    water.castShadow = false;
    // Foam draws five random numbers a blob, and the growing shift trails it towards positive x.
    for (let foam = 0; foam < 16; foam++)
      ellipsoid(
        [-0.35 + 0.3 * random() + 0.016 * foam, 0.43, -0.16 + 0.32 * random()],
        [0.05 + 0.05 * random(), 0.03 + 0.025 * random(), 0.05 + 0.04 * random()],
        '#fbfdff',
        group,
      );
    metalCylinder(0.016, 0.12, [0.5, 0.61, -0.34], STEEL, 0.2, group);
    // Reaches from the post to 0.07 beyond the wall's inner face, so it ends over the water.
    metalBox([0.024, 0.02, 0.14], [0.5, 0.665, -0.28], STEEL, 0.2, group);
    for (const x of [0.42, 0.58]) metalCylinder(0.02, 0.04, [x, 0.575, -0.34], STEEL, 0.2, group);
  };
