/*
 * Builds a corner shower: a tray with a wooden mat and drain, glass on two sides, and the pipe,
 * head, hose and bottles in the remaining corner. The fittings are placed from one x and z, the
 * foot of the pipe, so they move together when those change. Tubes, glass and towel come from the
 * den's geometry cache under their names.
 */
import { TorusGeometry } from 'three';
import { STEEL } from '@/rooms/three/metals';
import { bentTube, panes } from '@/rooms/three/shapes';
import { towel } from '../tools/towel';
import type { Piece } from '../tools/types';

const QUARTER = Math.PI / 2;

export const shower: Piece = (den) => (group, _item, colour) => {
  const {
    boxOf,
    cachedGeometry,
    cylinder,
    finish,
    glass,
    mesh,
    metal,
    metalBox,
    metalCylinder,
    shade,
    woodBox,
  } = den;
  boxOf('polish', [0.95, 0.06, 0.95], [0, 0.03, 0], colour, group, 0.018);
  boxOf('polish', [0.83, 0.006, 0.83], [0, 0.061, 0], shade(colour, 1.25), group);
  // A teak mat: boards with gaps, the drain beside them.
  for (let board = 0; board < 6; board++)
    woodBox([0.54, 0.016, 0.072], [0.08, 0.078, -0.2 + 0.085 * board], '#b07a4a', group);
  metalCylinder(0.045, 0.004, [-0.32, 0.066, -0.32], '#8f979f', 0.25, group);
  for (const x of [-0.014, 0, 0.014])
    metalBox([0.005, 0.002, 0.06], [-0.32 + x, 0.069, -0.32], '#3c4348', 0.35, group);

  // Three corners get a post; the fourth, at the back left, is left to the water pipe.
  for (const [x, z] of [
    [-0.455, 0.455],
    [0.455, 0.455],
    [0.455, -0.455],
  ] as const) {
    metalCylinder(0.014, 2.1, [x, 1.09, z], STEEL, 0.2, group);
    metalCylinder(0.022, 0.02, [x, 0.07, z], STEEL, 0.2, group);
  }
  // A cylinder stands upright by default. A quarter turn about z lays this rail along x, and one
  // about x lays the next along z.
  metalCylinder(0.012, 0.93, [0, 2.14, 0.455], STEEL, 0.2, group).rotation.z = QUARTER;
  metalCylinder(0.012, 0.93, [0.455, 2.14, 0], STEEL, 0.2, group).rotation.x = QUARTER;
  // Both panes are one geometry that already holds their positions, so the mesh stays at the
  // origin.
  const clear = mesh(
    cachedGeometry('shower glass', () =>
      panes([
        [
          [0.9, 2, 0.012],
          [0, 1.09, 0.455],
        ],
        [
          [0.012, 2, 0.9],
          [0.455, 1.09, 0],
        ],
      ]),
    ),
    glass('#d6eef5', 0.2),
    [0, 0, 0],
    group,
  );
  clear.castShadow = false;

  const [x, z] = [-0.4, -0.43];
  // The pipe runs from 0.06, the top of the tray, to 2.0, where the arm begins.
  metalCylinder(0.011, 1.94, [x, 1.03, z], STEEL, 0.2, group);
  mesh(
    cachedGeometry('shower arm', () =>
      bentTube(
        [
          [0, 0, 0],
          [0.01, 0.1, 0.01],
          [0.07, 0.15, 0.07],
          [0.2, 0.155, 0.2],
          [0.24, 0.12, 0.24],
        ],
        0.011,
        24,
      ),
    ),
    metal(STEEL),
    [x, 2.0, z],
    group,
  );
  // The head widens downwards from 0.02 to 0.11. It hangs at the arm's end, which is 0.24 out in
  // both directions and at a height of 2.12.
  cylinder(0.02, 0.11, 0.035, [x + 0.24, 2.1, z + 0.24], STEEL, group).material = metal(STEEL);
  cylinder(0.1, 0.1, 0.004, [x + 0.24, 2.081, z + 0.24], '#5a6268', group);
  boxOf('plain', [0.15, 0.045, 0.05], [x, 1.08, z + 0.02], STEEL, group, 0.012).material = metal(STEEL);
  for (const side of [-0.09, 0.09])
    metalCylinder(0.022, 0.03, [x + side, 1.08, z + 0.02], '#dfe3e8', 0.2, group).rotation.z = QUARTER;
  // The hose leaves the mixer at 1.06, sags to 0.56 and climbs to 1.42, close to the hand spray.
  // Its heights count from the floor, its x and z from the pipe.
  mesh(
    cachedGeometry('shower hose', () =>
      bentTube(
        [
          [0, 1.06, 0.03],
          [0.03, 0.72, 0.09],
          [0.1, 0.56, 0.1],
          [0.14, 0.8, 0.08],
          [0.06, 1.42, 0.05],
        ],
        0.006,
        30,
        6,
      ),
    ),
    metal('#cfd3d6', 0.35),
    [x, 0, z],
    group,
  );
  const spray = cylinder(0.034, 0.014, 0.09, [x + 0.055, 1.47, z + 0.07], STEEL, group);
  spray.material = metal(STEEL);
  spray.rotation.x = 0.9;
  // Bottles on a wire basket, where a hand finds them with eyes shut.
  metalBox([0.24, 0.006, 0.1], [x + 0.12, 1.22, z], STEEL, 0.25, group);
  metalBox([0.24, 0.006, 0.006], [x + 0.12, 1.26, z + 0.05], STEEL, 0.25, group);
  for (const [n, bottle] of ['#e8a13c', '#5fae9a', '#c86a8a'].entries()) {
    // The middle bottle is taller. Adding half the height keeps each one standing on the basket:
    // at 0.15 the centre is at 1.299, the top at 1.374 and the cap at 1.385, slightly sunk into
    // the bottle.
    const tall = 0.12 + 0.03 * (n % 2);
    cylinder(0.024, 0.027, tall, [x + 0.06 + 0.065 * n, 1.224 + tall / 2, z], bottle, group).material =
      finish('polish', bottle);
    cylinder(0.011, 0.011, 0.025, [x + 0.06 + 0.065 * n, 1.235 + tall, z], '#fbf6ec', group);
  }
  // A towel thrown over the rail.
  mesh(
    cachedGeometry('shower towel', () => towel(0.42, 0.62, 0.5, 0.018)),
    finish('soft', '#e8b07a'),
    [0.455, 2.14, -0.12],
    group,
  ).rotation.y = QUARTER;
  // The ring's radius of 0.046 is just over the drain's 0.045, so it lies around its edge.
  mesh(
    cachedGeometry('drain ring', () => new TorusGeometry(0.046, 0.004, 6, 24)),
    metal('#8f979f'),
    [-0.32, 0.066, -0.32],
    group,
  ).rotation.x = QUARTER;
};
