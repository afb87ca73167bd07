/*
 * Builds a toilet with its lid up, and a spare roll and a plant on the tank. The bowl is a spun
 * profile stretched from front to back, and seat and lid are ovals cut from flat shapes. The seat
 * is laid down on the rim while the lid stays upright, leaning on nothing but its own small tilt.
 */
import { Shape } from 'three';
import { STEEL } from '@/rooms/three/metals';
import { cutOut, turned } from '@/rooms/three/shapes';
import type { Piece } from '../tools/types';

/** Bowls are longer than wide. */
const STRETCH = 1.28;

/**
 * The hole is the width of the rim, not of the opening, and has to stay below half of either side.
 * Left at 0 it gives a solid plate, as the lid needs.
 */
function oval(width: number, depth: number, hole = 0): Shape {
  const shape = new Shape();
  shape.absellipse(0, 0, width / 2, depth / 2, 0, Math.PI * 2, false, 0);
  if (hole) {
    const gap = new Shape();
    // Wound the other way round from the outline. The shift of 0.008 makes the rim uneven: once
    // the seat lies flat it is 0.07 deep at the back and 0.054 at the front.
    gap.absellipse(0, -0.008, width / 2 - hole, depth / 2 - hole, 0, Math.PI * 2, true, 0);
    shape.holes.push(gap);
  }
  return shape;
}

export const toilet: Piece =
  ({ boxOf, cachedGeometry, cylinder, finish, foliage, mesh, metalCylinder, shade }) =>
  (group, _item, colour) => {
    const ceramic = finish('polish', colour);
    // One line runs up the outside to the rim at 0.415 and down the inside to the middle, so the
    // bowl is truly hollow.
    const bowl = cachedGeometry('toilet bowl', () =>
      turned(
        [
          [0.125, 0],
          [0.13, 0.02],
          [0.108, 0.09],
          [0.108, 0.17],
          [0.145, 0.27],
          [0.178, 0.35],
          [0.182, 0.405],
          [0.165, 0.415],
          [0.142, 0.4],
          [0.128, 0.33],
          [0.085, 0.24],
          [0, 0.225],
        ],
        40,
        44,
      ),
    );
    // Stretched about its own middle, the widest radius of 0.182 becomes about 0.233, which
    // matches the seat's half depth of 0.23.
    mesh(bowl, ceramic, [0, 0, 0.105], group).scale.z = STRETCH;
    boxOf('polish', [0.2, 0.4, 0.22], [0, 0.2, -0.2], colour, group, 0.05);
    boxOf('polish', [0.34, 0.05, 0.165], [0, 0.4, -0.17], colour, group, 0.024);
    // The water: the bowl is about 0.106 wide in radius at this height, so 0.1 stays inside, and
    // it needs the same stretch.
    cylinder(0.1, 0.1, 0.004, [0, 0.285, 0.105], '#9fb3bc', group).scale.z = STRETCH;

    const white = finish('polish', '#f7f8fa');
    const seat = mesh(
      cachedGeometry('toilet seat', () => cutOut(oval(0.375, 0.46, 0.062), 0.022, 0.008, 20)),
      white,
      [0, 0.428, 0.105],
      group,
    );
    seat.rotation.x = -Math.PI / 2;
    const lid = mesh(
      cachedGeometry('toilet lid', () => cutOut(oval(0.37, 0.39), 0.022, 0.009, 20)),
      white,
      [0, 0.635, -0.118],
      group,
    );
    lid.rotation.x = -0.1;
    for (const x of [-0.08, 0.08])
      metalCylinder(0.012, 0.05, [x, 0.44, -0.105], STEEL, 0.2, group).rotation.z = Math.PI / 2;

    boxOf('polish', [0.4, 0.38, 0.18], [0, 0.6, -0.25], colour, group, 0.03);
    boxOf('polish', [0.42, 0.036, 0.2], [0, 0.808, -0.248], shade(colour, 1.06), group, 0.016);
    metalCylinder(0.026, 0.012, [0, 0.83, -0.25], STEEL, 0.2, group);
    // A spare roll and something green.
    cylinder(0.05, 0.05, 0.09, [-0.125, 0.871, -0.25], '#fbf6ec', group);
    cylinder(0.018, 0.018, 0.002, [-0.125, 0.917, -0.25], '#b98a5a', group);
    cylinder(0.038, 0.028, 0.06, [0.13, 0.856, -0.25], '#5f9aa8', group);
    foliage(group, 0.88, 0.09, '#5f8f5a', 0.3);
    // The plant is reached as the group's last child, so nothing may be added between these two
    // calls.
    group.children.at(-1)?.position.set(0.13, 0, -0.25);
  };
