/*
 * Assembles a washing machine from boxes and cylinders: body, control panel, round door, and
 * towels and a carton on top. The door is a stack of layers, each set a little further forward,
 * with a heap of clothes between a dark disc and a glass dome. The heap is the one shape computed
 * here, point by point, with its colours stored per vertex.
 */
import { BufferAttribute, type BufferGeometry, Color, PlaneGeometry, TorusGeometry } from 'three';
import { STEEL } from '@/rooms/three/metals';
import type { Piece } from '../tools/types';

const QUARTER = Math.PI / 2;

const CLOTHES = ['#c4704a', '#e8d8bc', '#5f9aa8', '#d9a441', '#a8553a', '#6f8a5a'];

/** Washing pressed against the glass: one crumpled heap in the colours of many clothes. */
function laundry(): BufferGeometry {
  const [across, up] = [48, 20];
  const heap = new PlaneGeometry(2, 1, across, up);
  const at = heap.getAttribute('position');
  const tint = new Float32Array(at.count * 3);
  const colour = new Color();
  for (let i = 0; i < at.count; i++) {
    // The factor 0.975 keeps x inside the unit circle, so the square root below stays real. `rise`
    // runs from 0 at the drum's wall to 1 at the top of the heap. At x = 0 the floor is -1 and the
    // top about -0.06, so a rise of 0.5 gives y = -0.53.
    const [x, rise] = [at.getX(i) * 0.975, at.getY(i) + 0.5];
    const floor = -Math.sqrt(1 - x * x);
    const top = Math.min(-floor, -0.12 + 0.16 * x + 0.07 * Math.sin(x * 7 + 1) + 0.03 * Math.sin(x * 17));
    const y = floor + (top - floor) * rise;
    // Bands that wander and cross, as sleeves and legs do.
    const swirl = x * 1.9 + y * 2.6 + 0.5 * Math.sin(x * 5 - y * 4) + 0.3 * Math.sin(y * 9 + x * 3);
    const fold = Math.sin(swirl * 7 + Math.sin(x * 6) * 1.5);
    // Adding 20 keeps the band number positive, and with it the index into CLOTHES. A swirl of 0.1
    // gives 20.125: band 20, third colour, and a seam of 0.5. The first quarter of each band thus
    // brightens from half to full, which reads as a shadow between clothes.
    const part = Math.floor(swirl * 1.25 + 20);
    const seam = Math.min(1, (swirl * 1.25 + 20 - part) * 4);
    colour
      .set(CLOTHES[part % CLOTHES.length] as string)
      .multiplyScalar((0.78 + 0.22 * fold) * (0.5 + 0.5 * seam));
    colour.toArray(tint, i * 3);
    // The heap is shaped in a unit circle and scaled to 0.188, just inside the 0.19 disc behind
    // it. It bulges most at the centre.
    at.setXYZ(i, x * 0.188, y * 0.188, 0.012 * (1 - x * x - y * y) + 0.003 * fold);
  }
  heap.setAttribute('color', new BufferAttribute(tint, 3));
  // The points have moved, so the flat plane's normals no longer fit.
  heap.computeVertexNormals();
  return heap;
}

export const washingMachine: Piece = (den) => (group, _item, colour) => {
  const {
    box,
    boxOf,
    cachedGeometry,
    cylinder,
    ellipsoid,
    finish,
    knitBox,
    mesh,
    metal,
    metalCylinder,
    shade,
  } = den;
  box([0.6, 0.05, 0.54], [0, 0.025, 0], '#2c2f34', 0, group);
  boxOf('polish', [0.65, 0.84, 0.6], [0, 0.46, -0.01], colour, group, 0.03);
  boxOf('polish', [0.652, 0.03, 0.62], [0, 0.866, 0], shade(colour, 1.08), group, 0.012);
  boxOf('polish', [0.63, 0.13, 0.02], [0, 0.775, 0.294], shade(colour, 0.85), group, 0.006);
  boxOf('polish', [0.19, 0.095, 0.014], [-0.2, 0.775, 0.302], shade(colour, 1.05), group, 0.008);
  box([0.09, 0.012, 0.006], [-0.2, 0.742, 0.31], '#6b7278', 0, group);
  boxOf('polish', [0.17, 0.062, 0.008], [0.04, 0.785, 0.304], '#10161a', group);
  // Minutes left, in bars: three short ones and a long one read as a clock from any distance.
  for (const [x, width] of [
    [-0.045, 0.012],
    [-0.02, 0.022],
    [0.018, 0.022],
    [0.046, 0.022],
  ] as const)
    box([width, 0.026, 0.003], [0.04 + x, 0.787, 0.3085], '#46d3a8', 0, group, false, true).castShadow =
      false;
  metalCylinder(0.036, 0.03, [0.23, 0.775, 0.314], STEEL, 0.25, group).rotation.x = QUARTER;
  box([0.005, 0.024, 0.004], [0.23, 0.79, 0.3305], '#2c3e4a', 0, group);

  const [y, z] = [0.42, 0.293];
  // A cylinder stands along y; the quarter turn makes its round face look out of the front.
  cylinder(0.235, 0.235, 0.02, [0, y, z], shade(colour, 0.75), group).rotation.x = QUARTER;
  mesh(
    cachedGeometry('washer door', () => new TorusGeometry(0.208, 0.026, 12, 48)),
    metal(STEEL, 0.25),
    [0, y, z + 0.018],
    group,
  ).scale.z = 0.9;
  cylinder(0.19, 0.19, 0.008, [0, y, z + 0.01], '#1b2730', group).rotation.x = QUARTER;
  mesh(cachedGeometry('laundry', laundry), finish('soft', '#ffffff'), [0, y, z + 0.014], group).castShadow =
    false;
  const dome = ellipsoid([0, y, z + 0.018], [0.19, 0.19, 0.045], '#a9c4d2', group);
  dome.material = den.glass('#9fc0d0', 0.24);
  dome.castShadow = false;
  boxOf('polish', [0.03, 0.09, 0.03], [0.225, y, z + 0.036], '#dfe3e8', group, 0.01).material = metal(
    '#dfe3e8',
    0.2,
  );

  // Each towel is 0.012 narrower and moves 0.006 to the right, so the right edges stay flush at
  // 0.03 and only the left ones step in. They rise by 0.054 but are 0.055 thick, which leaves no
  // gap.
  for (const [n, towel] of ['#5f9aa8', '#efe1c6', '#d98a6a'].entries())
    knitBox(group, [0.3 - 0.012 * n, 0.055, 0.24], [-0.12 + 0.006 * n, 0.908 + 0.054 * n, -0.04], towel);
  boxOf('plain', [0.13, 0.2, 0.08], [0.19, 0.98, -0.08], '#3b6aa8', group, 0.006).rotation.y = -0.2;
  ellipsoid([0.182, 0.99, -0.04], [0.045, 0.045, 0.004], '#f6e58a', group).rotation.y = -0.2;
};
