/*
 * Builds a round wooden side table from three discs and three splayed legs, with a small brass dot
 * in the middle of the top.
 */
import { BRASS } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

export const sideTable: Piece =
  ({ cylinder, finish, metalCylinder, shade }) =>
  (group, item, colour) => {
    const frame = item.frameColor ?? shade(colour, 1.18);
    const disc = (radius: number, height: number, y: number, wood: string) => {
      const made = cylinder(radius, radius - 0.006, height, [0, y, 0], wood, group);
      made.material = finish('wood', wood);
    };
    disc(0.295, 0.034, 0.555, frame);
    // Its upper face ends at 0.575, just above the frame disc's 0.572, so the two never share a
    // plane and flicker.
    disc(0.26, 0.006, 0.572, colour);
    disc(0.2, 0.02, 0.2, shade(colour, 1.1));
    for (let leg = 0; leg < 3; leg++) {
      const angle = 0.5 + (leg * Math.PI * 2) / 3;
      const made = cylinder(
        0.022,
        0.014,
        0.55,
        [0.19 * Math.cos(angle), 0.272, 0.19 * Math.sin(angle)],
        frame,
        group,
      );
      made.material = finish('wood', frame);
      // Both tilts come from the leg's own angle, so its top leans towards the middle and its foot
      // points outwards.
      made.rotation.set(-0.12 * Math.sin(angle), 0, 0.12 * Math.cos(angle));
    }
    metalCylinder(0.022, 0.006, [0, 0.573, 0], BRASS, 0.25, group);
  };
