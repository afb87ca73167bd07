/*
 * Builds a free-standing kitchen island: a cabinet under a pale worktop, doors on four sides, a
 * towel on a rail, and fruit and bread on top. Passing a den gives a builder that adds its meshes
 * to the group it receives. The doors go into turned subgroups, so one layout serves sides that
 * face different ways. Things on the worktop start at a height of 0.91, the slab's centre of 0.885
 * plus half its thickness.
 */
import { Group } from 'three';
import { BRASS } from '@/rooms/three/metals';
import { turned } from '@/rooms/three/shapes';
import { towel } from '../tools/towel';
import type { Piece } from '../tools/types';

const HALF_TURN = Math.PI;

/** It stands free, so every side is a front. */
export const kitchenIsland: Piece = (den) => (group, _item, colour) => {
  const { boxOf, cachedGeometry, cylinder, ellipsoid, finish, handle, mesh, metalCylinder, shade, woodBox } =
    den;
  woodBox([1.4, 0.1, 0.6], [0, 0.05, 0], '#3a332d', group);
  woodBox([1.5, 0.76, 0.66], [0, 0.48, 0], colour, group);
  boxOf('polish', [1.6, 0.05, 0.8], [0, 0.885, 0], '#e8e6e1', group, 0.01);
  const front = shade(colour, 1.1);
  // Columns are the side's turn, the distance of its doors from the centre, their count and their
  // width. The cabinet measures 1.5 by 0.66, so its faces lie at 0.75 and 0.33; the doors are
  // placed 0.001 outside them.
  for (const [turn, out, count, width] of [
    [0, 0.331, 3, 0.485],
    [HALF_TURN, 0.331, 3, 0.485],
    [HALF_TURN / 2, 0.751, 1, 0.63],
    [-HALF_TURN / 2, 0.751, 1, 0.63],
  ] as const) {
    const side = new Group();
    side.rotation.y = turn;
    group.add(side);
    for (let n = 0; n < count; n++) {
      // Centres the row: three doors land at -0.495, 0 and 0.495, a single one at 0.
      const x = (n - (count - 1) / 2) * 0.495;
      den.panelDoor(side, width, 0.72, [x, 0.48, out], front, 0.07);
      if (turn === 0) handle(side, [x + (n < 2 ? 0.18 : -0.18), 0.68, out + 0.021], 0.13, true);
    }
  }
  // A towel on its rail, where the cook can reach it.
  const rail = metalCylinder(0.008, 0.44, [0.82, 0.76, 0], BRASS, 0.25, group);
  rail.rotation.x = HALF_TURN / 2;
  // Turned to lie along x, each bracket reaches from 0.765 to 0.825 and so meets the rail at 0.82.
  for (const z of [-0.2, 0.2])
    metalCylinder(0.006, 0.06, [0.795, 0.76, z], BRASS, 0.25, group).rotation.z = HALF_TURN / 2;
  mesh(
    cachedGeometry('island towel', () => towel(0.24, 0.32, 0.24)),
    finish('soft', '#c4704a'),
    [0.82, 0.76, 0.04],
    group,
  ).rotation.y = HALF_TURN / 2;

  mesh(
    cachedGeometry('fruit bowl', () =>
      turned(
        [
          [0, 0],
          [0.06, 0],
          [0.065, 0.012],
          [0.12, 0.045],
          [0.155, 0.085],
          [0.15, 0.088],
          [0.11, 0.055],
          [0, 0.03],
        ],
        32,
      ),
    ),
    finish('wood', '#c9b48a'),
    [0.4, 0.91, 0.02],
    group,
  );
  // The offsets are from the bowl's centre and come in the order x, z, y. The last fruit lies 0.04
  // higher, on top of the other three.
  for (const [x, z, y, fruit] of [
    [-0.06, 0.03, 0.985, '#c0392b'],
    [0.06, 0.04, 0.985, '#6fae3a'],
    [0, -0.06, 0.985, '#c0392b'],
    [0.01, 0.02, 1.025, '#d9482f'],
  ] as const) {
    ellipsoid([0.4 + x, y, 0.02 + z], [0.047, 0.043, 0.047], fruit, group).material = finish('polish', fruit);
    cylinder(0.002, 0.003, 0.025, [0.4 + x, y + 0.048, 0.02 + z], '#4a3320', group).rotation.z = 0.25;
  }
  const board = new Group();
  board.position.set(-0.36, 0.91, 0.05);
  board.rotation.y = 0.14;
  group.add(board);
  woodBox([0.46, 0.022, 0.28], [0, 0.011, 0], '#a8764a', board, 0.01);
  const loaf = ellipsoid([-0.06, 0.07, 0], [0.12, 0.055, 0.07], '#b9783c', board, true);
  loaf.rotation.y = 0.1;
  for (const x of [-0.11, -0.06, -0.01])
    ellipsoid([x, 0.112, 0], [0.008, 0.012, 0.045], '#efd9a8', board).rotation.y = 0.5;
  for (const [n, x] of [0.08, 0.105].entries()) {
    const slice = cylinder(0.052, 0.052, 0.014, [x, 0.03 + 0.014 * n, 0.02], '#f0dcb4', board);
    slice.rotation.z = -0.12 * (n + 1);
    // The crust is wider than the slice but thinner, so it shows as a rim while the pale crumb
    // stands out on both faces. It must share the slice's tilt.
    const crust = cylinder(0.055, 0.055, 0.01, [x, 0.03 + 0.014 * n, 0.02], '#a86a34', board);
    crust.rotation.z = slice.rotation.z;
  }
  den.metalBox([0.15, 0.003, 0.026], [0.06, 0.025, 0.1], '#cfd3d6', 0.2, board);
  woodBox([0.1, 0.016, 0.022], [0.18, 0.031, 0.1], '#3a2a20', board);
};
