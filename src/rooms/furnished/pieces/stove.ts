/*
 * Builds a kitchen stove with four burners, a kettle on one of them, and an extractor hood with
 * its duct above. The front is layered by z, each knob, window and strip a little ahead of what
 * carries it. Shapes that boxes and cylinders can't give come from cached geometry, and the kettle
 * has its own function, which shares the burner's position only by repeating its numbers.
 */
import { CylinderGeometry, type Group, TorusGeometry } from 'three';
import { STEEL } from '@/rooms/three/metals';
import { bentTube, turned } from '@/rooms/three/shapes';
import { towel } from '../tools/towel';
import type { DenTools, Piece } from '../tools/types';

const QUARTER = Math.PI / 2;

export const stove: Piece = (den) => (group, _item, colour) => {
  const { box, boxOf, cachedGeometry, cylinder, finish, mesh, metal, metalBox, metalCylinder, shade } = den;
  box([0.7, 0.08, 0.54], [0, 0.04, -0.02], '#22201f', 0, group);
  boxOf('polish', [0.75, 0.8, 0.6], [0, 0.47, -0.01], colour, group, 0.02);
  box([0.75, 0.024, 0.62], [0, 0.878, 0], '#1b1b1e', 0.008, group);
  metalBox([0.75, 0.05, 0.014], [0, 0.915, -0.295], STEEL, 0.25, group);
  for (const x of [-0.18, 0.18])
    for (const z of [-0.14, 0.14]) {
      cylinder(0.09, 0.095, 0.006, [x, 0.893, z], '#2f3238', group);
      cylinder(0.034, 0.038, 0.014, [x, 0.9, z], '#4a4d54', group);
      // Two crossed bars make one grate. At 0.25 long they stay clear of the next burner, which is
      // 0.28 away from front to back.
      for (const turn of [0, QUARTER]) {
        const bar = box([0.25, 0.009, 0.012], [x, 0.917, z], '#1d1e21', 0, group);
        bar.rotation.y = turn;
      }
      mesh(
        cachedGeometry('burner grate', () => new TorusGeometry(0.085, 0.006, 6, 28)),
        den.material('#1d1e21'),
        [x, 0.914, z],
        group,
      ).rotation.x = QUARTER;
    }

  boxOf('polish', [0.73, 0.12, 0.03], [0, 0.795, 0.295], shade(colour, 1.12), group, 0.008);
  // Each knob is three parts stacked forwards: a dark collar, a steel cap and a red mark. The mark
  // sits 0.006 above the centre, so it points up.
  for (const x of [-0.27, -0.09, 0.09, 0.27]) {
    cylinder(0.03, 0.034, 0.012, [x, 0.795, 0.316], '#1b1b1e', group).rotation.x = QUARTER;
    metalCylinder(0.023, 0.026, [x, 0.795, 0.33], STEEL, 0.25, group).rotation.x = QUARTER;
    box([0.005, 0.022, 0.004], [x, 0.801, 0.344], '#c0392b', 0, group);
  }
  boxOf('polish', [0.71, 0.5, 0.03], [0, 0.46, 0.3], '#2a2d33', group, 0.014);
  boxOf('polish', [0.52, 0.28, 0.006], [0, 0.42, 0.316], '#14181e', group);
  // Racks behind the window, and the last glow of what was baked.
  for (const y of [0.36, 0.44]) metalBox([0.46, 0.004, 0.003], [0, y, 0.3195], '#6b5a4a', 0.35, group);
  box([0.44, 0.006, 0.002], [0, 0.3, 0.3195], '#ff8a3c', 0, group, false, true).castShadow = false;
  den.handle(group, [0, 0.65, 0.315], 0.56, false, STEEL);
  boxOf('polish', [0.71, 0.1, 0.024], [0, 0.145, 0.3], shade(colour, 0.95), group, 0.008);
  mesh(
    cachedGeometry('stove towel', () => towel(0.18, 0.27, 0.2)),
    finish('soft', '#d9694a'),
    [-0.14, 0.65, 0.34],
    group,
  );
  kettle(den, group);

  // The material is replaced straight away, so the box ends up as the same steel as the cone above
  // it.
  boxOf('polish', [0.75, 0.1, 0.5], [0, 1.65, -0.06], STEEL, group, 0.01).material = metal(STEEL, 0.35);
  metalBox([0.76, 0.014, 0.51], [0, 1.607, -0.06], '#8d9299', 0.25, group);
  const cone = cachedGeometry('hood', () => {
    // Four flat sides: with shared points they would shade like a tent.
    const sides = new CylinderGeometry(0.5, 1, 0.2, 4, 1).toNonIndexed().rotateY(Math.PI / 4);
    // With no points shared between triangles, each one gets its own flat normal; this has to
    // follow toNonIndexed.
    sides.computeVertexNormals();
    return sides;
  });
  // At the base the corner radius of 1 gives a half width of 0.707 times 0.46, so the hood is
  // about 0.65 wide, and about 0.42 deep.
  mesh(cone, metal(STEEL, 0.35), [0, 1.8, -0.1], group).scale.set(0.46, 1, 0.3);
  metalBox([0.3, 1.52, 0.28], [0, 2.64, -0.17], STEEL, 0.35, group);
  for (const x of [-0.16, 0.16]) cylinder(0.028, 0.028, 0.006, [x, 1.599, 0], '#ffe2b0', group, true);
};

function kettle({ cachedGeometry, finish, mesh }: DenTools, group: Group) {
  const red = finish('polish', '#c8452f');
  // The rear left burner in stove, whose grate tops out at 0.9215; the kettle stands at 0.922.
  // Move the burners and these must move too.
  const [x, z] = [-0.18, -0.14];
  // Pairs of radius and height, spun round the upright axis. Starting and ending at radius 0
  // closes the bottom and the top.
  const body = cachedGeometry('kettle', () =>
    turned(
      [
        [0, 0],
        [0.085, 0],
        [0.098, 0.02],
        [0.092, 0.07],
        [0.06, 0.115],
        [0.03, 0.128],
        [0, 0.13],
      ],
      30,
      26,
    ),
  );
  mesh(body, red, [x, 0.922, z], group);
  mesh(
    cachedGeometry('kettle spout', () =>
      bentTube(
        [
          [0.07, 0.04, 0],
          [0.115, 0.07, 0],
          [0.135, 0.115, 0],
        ],
        0.013,
        10,
      ),
    ),
    red,
    [x, 0.922, z],
    group,
  );
  // Both ends lie inside the body at height 0.09, so the open tube ends don't show.
  mesh(
    cachedGeometry('kettle handle', () =>
      bentTube(
        [
          [-0.065, 0.09, 0],
          [-0.06, 0.18, 0],
          [0, 0.205, 0],
          [0.06, 0.18, 0],
          [0.065, 0.09, 0],
        ],
        0.008,
        20,
      ),
    ),
    finish('wood', '#3a2a20'),
    [x, 0.922, z],
    group,
  );
  mesh(
    cachedGeometry('kettle knob', () =>
      turned([
        [0.008, 0],
        [0.014, 0.014],
        [0, 0.022],
      ]),
    ),
    finish('wood', '#3a2a20'),
    [x, 1.05, z],
    group,
  );
}
