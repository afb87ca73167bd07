/*
 * Builds a two-door fridge around a dark core, then dresses its front with paper scraps and
 * magnets and its top with a plant and two packets. Everything is placed by absolute height: the
 * doors' front lies at z 0.372 and the top at y 1.85, so a change to either moves the ground under
 * the later parts.
 */
import { BRASS } from '@/rooms/three/metals';
import { buildKeepsake } from '../tools/buildKeepsake';
import type { Piece } from '../tools/types';

export const fridge: Piece = (den) => (group, _item, colour) => {
  const { box, boxOf, ellipsoid, metalBox, metalCylinder, shade } = den;
  box([0.78, 0.06, 0.62], [0, 0.03, -0.03], '#26282c', 0, group);
  boxOf('polish', [0.85, 1.8, 0.64], [0, 0.95, -0.055], shade(colour, 0.92), group, 0.045);
  // The doors end at 1.285 and begin again at 1.31; this dark sheet is what shows in the gap.
  box([0.8, 1.74, 0.02], [0, 0.95, 0.268], '#2c2f34', 0, group);
  boxOf('polish', [0.85, 1.22, 0.1], [0, 0.675, 0.322], colour, group, 0.045);
  boxOf('polish', [0.85, 0.53, 0.1], [0, 1.575, 0.322], colour, group, 0.045);
  const steel = shade(colour, 0.6);
  for (const [y, length] of [
    [0.98, 0.42],
    [1.47, 0.24],
  ] as const) {
    metalCylinder(0.018, length, [-0.34, y, 0.415], steel, 0.2, group);
    // Two short stubs lie on their side to join the bar to the door, at 0.42 of its length from
    // the middle: 0.804 and 1.156 for the lower handle.
    for (const end of [-0.42, 0.42])
      metalCylinder(0.01, 0.05, [-0.34, y + end * length, 0.39], steel, 0.2, group).rotation.x = Math.PI / 2;
  }
  metalBox([0.12, 0.022, 0.006], [0.27, 1.76, 0.373], BRASS, 0.25, group);

  // A child's drawing: house, sun, meadow. Boxes this thin cost less than a picture of its own.
  const flat = (x: number, y: number, width: number, height: number, z: number, tint: string, turn = 0) => {
    // The z argument is a layer number. Layers stand 0.0007 apart, so two overlapping shapes need
    // different numbers or their faces flicker.
    const made = box([width, height, 0.001], [0.08 + x, 0.98 + y, 0.3735 + z * 0.0007], tint, 0, group);
    made.rotation.z = turn;
    made.castShadow = false;
  };
  flat(0, 0, 0.27, 0.21, 0, '#e9dcc0');
  flat(0, 0, 0.25, 0.19, 1, '#8fc3dc');
  flat(0, -0.066, 0.25, 0.058, 2, '#6f9f4a');
  flat(-0.03, -0.02, 0.075, 0.06, 4, '#d9694a');
  // The roof is a square on its corner, one layer behind the wall, which hides its lower half.
  flat(-0.03, 0.012, 0.056, 0.056, 3, '#7a3b2f', Math.PI / 4);
  flat(-0.03, -0.034, 0.018, 0.034, 5, '#5a3b26');
  flat(0.052, -0.03, 0.01, 0.05, 4, '#7a5233');
  ellipsoid([0.132, 0.985, 0.376], [0.026, 0.028, 0.0015], '#3f7d46', group);
  ellipsoid([0.03, 1.04, 0.376], [0.017, 0.017, 0.0015], '#f2b83a', group);
  for (const [x, y, magnet] of [
    [-0.03, 1.068, '#e8c34a'],
    [0.19, 1.068, '#d9534f'],
  ] as const)
    ellipsoid([x, y, 0.379], [0.016, 0.016, 0.009], magnet, group);
  // A shopping list on the freezer.
  const list = box([0.1, 0.15, 0.001], [0.06, 1.55, 0.3735], '#f6e58a', 0, group);
  list.rotation.z = -0.06;
  for (const y of [0.03, 0.005, -0.02, -0.045])
    box([0.07 - Math.abs(y), 0.005, 0.001], [0.06, 1.55 + y, 0.3742], '#6b5a3a', 0, group).rotation.z = -0.06;
  ellipsoid([0.064, 1.612, 0.379], [0.012, 0.012, 0.008], '#4f8fd0', group);

  buildKeepsake(den, group, { prop: 'plant' }, 0.24, 1.85);
  for (const [x, z, tall, tint] of [
    [-0.24, -0.02, 0.28, '#d9a441'],
    [-0.13, -0.05, 0.25, '#a8453a'],
  ] as const) {
    // Half the height is added so that the packet stands on the top; the taller one comes out
    // narrower, 0.106 against 0.115.
    box([0.19 - tall * 0.3, tall, 0.06], [x, 1.85 + tall / 2, z], tint, 0, group).rotation.y = 0.12;
    ellipsoid([x, 1.85 + tall * 0.55, z + 0.031], [0.036, 0.036, 0.003], '#fbf3df', group).rotation.y = 0.12;
  }
};
