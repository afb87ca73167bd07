/*
 * Builds a trophy case, a wooden cupboard below and a lit glass cabinet above, then puts the
 * item's keepsakes on its shelves. All the glass is one mesh already in the case's coordinates,
 * with metal edges and frames laid around it by matching numbers. The shelf heights are therefore
 * written in several places and have to change together.
 */
import { itemSlots } from '@/core/den/shelves';
import { panes } from '@/rooms/three/shapes';
import { buildKeepsake } from '../tools/buildKeepsake';
import type { Piece } from '../tools/types';

const BRASS = '#c9a85a';
/**
 * Standing heights from the bottom up, each a hair above its surface: the glass shelves top out at
 * 1.04 and 1.45, the wooden top at 0.6495.
 */
const SHELVES = [0.65, 1.041, 1.451] as const;
export const trophyCase: Piece = (den) => (group, item, colour) => {
  const { box, boxOf, cachedGeometry, glass, glow, knob, mesh, metalBox, metalCylinder, shade, woodBox } =
    den;
  const trim = shade(colour, 0.82);
  woodBox([1.2, 0.12, 0.4], [0, 0.06, 0], shade(colour, 0.6), group);
  woodBox([1.18, 0.5, 0.37], [0, 0.37, -0.01], colour, group);
  for (const side of [-1, 1]) {
    den.panelDoor(
      group,
      0.56,
      0.45,
      [side * 0.288, 0.37, 0.176],
      shade(colour, side < 0 ? 1.08 : 1.16),
      0.06,
    );
    // Both knobs sit beside the middle, where the two doors meet.
    knob(group, [side * 0.045, 0.42, 0.208]);
  }
  woodBox([1.24, 0.035, 0.43], [0, 0.632, 0], shade(colour, 1.1), group, 0.01);
  woodBox([1.2, 1.22, 0.02], [0, 1.255, -0.185], trim, group);
  boxOf('soft', [1.1, 1.2, 0.014], [0, 1.255, -0.17], '#33405f', group);
  for (const x of [-0.575, 0.575]) woodBox([0.05, 1.22, 0.38], [x, 1.255, 0], trim, group);
  woodBox([1.2, 0.04, 0.39], [0, 1.85, 0], shade(colour, 0.7), group);
  woodBox([1.26, 0.06, 0.44], [0, 1.9, 0], shade(colour, 1.1), group, 0.014);
  woodBox([1.2, 0.02, 0.4], [0, 1.937, 0], trim, group);

  // Light falls from three thin lines; the props stay darker than they are, or metal would bleach.
  box([1.06, 0.008, 0.012], [0, 1.826, 0.15], '#ffe2b0', 0, group, false, true).castShadow = false;
  for (const x of [-0.543, 0.543])
    box([0.008, 1.14, 0.01], [x, 1.25, 0.16], '#ffe2b0', 0, group, false, true).castShadow = false;
  glow(group, [0, 1.62, 0.12], '#ffe6c2', 2.2, 3);

  for (const y of [1.035, 1.445]) {
    metalBox([1.09, 0.006, 0.006], [0, y, 0.165], '#dbe6ea', 0.2, group);
    for (const x of [-0.54, 0.54])
      for (const z of [-0.12, 0.12])
        metalCylinder(0.007, 0.02, [x, y - 0.012, z], BRASS, 0.2, group).rotation.z = Math.PI / 2;
  }
  for (const side of [-1, 1]) {
    const x = side * 0.272;
    // Thin where the doors meet: the best cup stands right behind.
    metalBox([0.004, 1.16, 0.012], [side * 0.003, 1.24, 0.19], '#c3c8cf', 0.25, group);
    metalBox([0.01, 1.16, 0.014], [side * 0.538, 1.24, 0.19], '#c3c8cf', 0.25, group);
    for (const y of [0.666, 1.814]) metalBox([0.53, 0.012, 0.014], [x, y, 0.19], '#c3c8cf', 0.25, group);
  }
  metalBox([0.024, 0.03, 0.01], [0, 1.02, 0.2], BRASS, 0.2, group);
  const clear = mesh(
    cachedGeometry('trophy case glass', () =>
      panes([
        [
          [1.08, 0.01, 0.34],
          [0, 1.035, 0],
        ],
        [
          [1.08, 0.01, 0.34],
          [0, 1.445, 0],
        ],
        [
          [0.53, 1.15, 0.004],
          [-0.272, 1.24, 0.19],
        ],
        [
          [0.53, 1.15, 0.004],
          [0.272, 1.24, 0.19],
        ],
      ]),
    ),
    glass('#f4f9ff', 0.1),
    [0, 0, 0],
    group,
  );
  // Otherwise the panes would throw shadows as if they were solid.
  clear.castShadow = false;
  // Numbers are counted before empty slots are skipped, so a gap stays a gap and nothing slides
  // along.
  for (const [n, slot] of itemSlots(item).entries())
    if (slot)
      buildKeepsake(den, group, slot, [-0.37, 0, 0.37][n % 3] as number, SHELVES[(n / 3) | 0] as number);
};
