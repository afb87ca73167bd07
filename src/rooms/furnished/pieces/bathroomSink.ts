/*
 * Builds a washbasin on a pedestal, with its tap, two handles and small things on the rim. Foot
 * and bowl are turned from profiles, while the block is a flat outline with a hole, given
 * thickness and laid down. Hole, bowl and drain are placed separately and have to stay lined up,
 * as do the objects that stand on the rim.
 */
import { Path } from 'three';
import { STEEL } from '@/rooms/three/metals';
import { bentTube, cutOut, roundedRectangle, turned } from '@/rooms/three/shapes';
import type { Piece } from '../tools/types';

export const bathroomSink: Piece =
  ({ cachedGeometry, cylinder, ellipsoid, finish, mesh, metal, metalCylinder, box }) =>
  (group, _item, colour) => {
    const ceramic = finish('polish', colour);
    const foot = cachedGeometry('sink foot', () =>
      turned(
        [
          [0.115, 0],
          [0.115, 0.02],
          [0.085, 0.05],
          [0.068, 0.2],
          [0.068, 0.5],
          [0.085, 0.64],
          [0.14, 0.745],
        ],
        32,
        30,
      ),
    );
    mesh(foot, ceramic, [0, 0, -0.04], group);
    // A block with a hole, and a bowl hung into it: drawn boxes could never look deep.
    const basin = cachedGeometry('basin', () => {
      const outline = roundedRectangle(0.65, 0.5, 0.1);
      const hole = new Path();
      // Laying the block flat turns the outline's y into minus z, so -0.035 here puts the hole at
      // 0.035 forward, where the bowl hangs.
      hole.absellipse(0, -0.035, 0.235, 0.165, 0, Math.PI * 2, true, 0);
      outline.holes.push(hole);
      return cutOut(outline, 0.12, 0.014, 16).rotateX(-Math.PI / 2);
    });
    mesh(basin, ceramic, [0, 0.8, 0], group);
    // The profile has a radius and depth of 1 and is scaled to an oval slightly smaller than the
    // hole. Its depth of 0.115 puts the bottom at 0.737.
    mesh(
      cachedGeometry('basin bowl', () =>
        turned(
          [
            [1, 0],
            [0.97, -0.35],
            [0.8, -0.75],
            [0.45, -0.96],
            [0, -1],
          ],
          40,
          16,
        ),
      ),
      finish('polish', '#dfeaee'),
      [0, 0.852, 0.035],
      group,
    ).scale.set(0.2325, 0.115, 0.1625);
    // At 0.004 high, the drain stands exactly on the bowl's lowest point.
    metalCylinder(0.02, 0.004, [0, 0.739, 0.035], STEEL, 0.2, group);

    metalCylinder(0.022, 0.012, [0, 0.866, -0.185], STEEL, 0.2, group);
    // The path starts at its own origin, on the collar, and ends 0.125 further forward, past the
    // bowl's back edge.
    mesh(
      cachedGeometry('basin tap', () =>
        bentTube(
          [
            [0, 0, 0],
            [0, 0.08, 0],
            [0, 0.122, 0.04],
            [0, 0.118, 0.1],
            [0, 0.085, 0.125],
          ],
          0.011,
          22,
        ),
      ),
      metal(STEEL),
      [0, 0.865, -0.185],
      group,
    );
    for (const [x, mark] of [
      [-0.09, '#c0392b'],
      [0.09, '#2e86de'],
    ] as const) {
      metalCylinder(0.012, 0.035, [x, 0.877, -0.185], STEEL, 0.2, group);
      // Two bars at right angles make a cross handle, begun at 0.4 radians so that it is not
      // square to the wall.
      for (const turn of [0.4, 0.4 + Math.PI / 2]) {
        const bar = metalCylinder(0.006, 0.056, [x, 0.897, -0.185], STEEL, 0.2, group);
        bar.rotation.set(Math.PI / 2, 0, turn);
      }
      ellipsoid([x, 0.901, -0.185], [0.008, 0.005, 0.008], mark, group);
    }
    // Toothbrushes for two, and a soap that has been used.
    cylinder(0.03, 0.026, 0.085, [0.245, 0.902, -0.165], '#5f9aa8', group);
    for (const [lean, brush] of [
      [0.2, '#e8737f'],
      [-0.16, '#f2c14e'],
    ] as const) {
      // Top and bottom move opposite ways: a lean of 0.2 puts the stick's middle at 0.233 and its
      // bristles at 0.251, while the negative lean crosses it the other way.
      const stick = cylinder(0.004, 0.004, 0.15, [0.245 - lean * 0.06, 0.955, -0.165], brush, group);
      stick.rotation.z = -lean;
      box([0.009, 0.026, 0.012], [0.245 + lean * 0.03, 1.022, -0.16], '#fbfdff', 0, group).rotation.z = -lean;
    }
    ellipsoid([-0.25, 0.864, -0.15], [0.042, 0.007, 0.03], '#efe1c6', group);
    ellipsoid([-0.25, 0.876, -0.15], [0.03, 0.011, 0.02], '#e9a9b4', group);
  };
