/*
 * Stacks a standing lamp from the foot up: base, pole, brass collars, pull cord, tinted shade,
 * bulb and light.
 */
import { BRASS } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

export const floorLamp: Piece =
  ({ cylinder, ellipsoid, glow, lampshade, metalCylinder }) =>
  (group, _item, colour) => {
    cylinder(0.165, 0.175, 0.022, [0, 0.011, 0], '#3a2a20', group);
    cylinder(0.05, 0.16, 0.018, [0, 0.031, 0], '#3a2a20', group);
    cylinder(0.012, 0.014, 1.5, [0, 0.77, 0], '#3a2a20', group);
    for (const y of [0.06, 0.75, 1.42]) metalCylinder(0.018, 0.022, [0, y, 0], BRASS, 0.25, group);
    // The cord is 0.22 long around y 1.36, so it ends at 1.25, where the bead at 1.245 takes over.
    metalCylinder(0.0025, 0.22, [0.1, 1.36, 0.05], BRASS, 0.25, group);
    ellipsoid([0.1, 1.245, 0.05], [0.008, 0.012, 0.008], BRASS, group);
    lampshade(group, 0.18, 0.26, 0.32, [0, 1.6, 0], colour);
    ellipsoid([0, 1.55, 0], [0.045, 0.06, 0.045], '#fff1cc', group, false, true).castShadow = false;
    glow(group, [0, 1.5, 0], '#ffcf8f', 5, 6);
  };
