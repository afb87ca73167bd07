/*
 * Builds a stone woman reading a book on a square plinth. Robe and head start as plain cylinder
 * and sphere grids whose points are pushed into shape by formulas, with a grey value stored for
 * each point. The remaining parts are tubes, ellipsoids and boxes set around those two, and many
 * of them overlap on purpose to hide open ends and joints.
 */
import { BufferAttribute, type BufferGeometry, CylinderGeometry, SphereGeometry } from 'three';
import { mix, smoothstep } from '@/core/numbers';
import { GOLD } from '@/rooms/three/metals';
import { bentTube } from '@/rooms/three/shapes';
import type { Piece } from '../tools/types';

/**
 * A smooth hill that is 1 at the middle and about 0.37 one width away on either side. The width
 * must not be 0.
 */
const bump = (at: number, middle: number, width: number) => Math.exp(-(((at - middle) / width) ** 2));

/** Stone is darkest where a chisel went deep, so hollows are drawn into the points as well. */
function carve(
  shape: BufferGeometry,
  move: (x: number, y: number, z: number) => [x: number, y: number, z: number, light: number],
): BufferGeometry {
  // Changes the geometry it is given and hands the same one back, so pass it a fresh shape. The
  // callback gets the old position and returns the new one plus a brightness.
  const at = shape.getAttribute('position');
  const colour = new Float32Array(at.count * 3);
  for (let i = 0; i < at.count; i++) {
    const [x, y, z, light] = move(at.getX(i), at.getY(i), at.getZ(i));
    at.setXYZ(i, x, y, z);
    // The same value goes into red, green and blue, so the stored colour only darkens and never
    // tints.
    colour.fill(light, i * 3, i * 3 + 3);
  }
  shape.setAttribute('color', new BufferAttribute(colour, 3));
  // Has to come after the points have moved, since the old normals still describe the plain
  // cylinder or sphere.
  shape.computeVertexNormals();
  return shape;
}

/** Half widths of the robe from hem to neck. */
const ROBE = [0.15, 0.138, 0.122, 0.108, 0.1, 0.102, 0.112, 0.122, 0.128, 0.118, 0.07, 0.034, 0.032];

const robe = () =>
  carve(new CylinderGeometry(1, 1, 1, 72, 30, true), (x, y, z) => {
    const rise = y + 0.5;
    // The cap just under 12 keeps the upper neighbour inside the 13 entries. Halfway up, step is 6
    // and the width 0.112; at the very top it is 11.999, which blends entries 11 and 12.
    const step = Math.min(rise * (ROBE.length - 1), ROBE.length - 1.001);
    const width = mix(ROBE[step | 0] as number, ROBE[(step | 0) + 1] as number, step % 1);
    const angle = Math.atan2(x, z);
    // Folds are at full depth in the lowest 30 percent and gone by 75 percent, which leaves the
    // shoulders smooth.
    const soft = 1 - smoothstep(0.3, 0.75, rise);
    // Whole multiples of the angle make the folds meet again where the cylinder closes; 12.5, say,
    // would leave a visible step there.
    const fold = Math.sin(angle * 13 + Math.sin(angle * 2 + rise * 3) * 1.3);
    const radius = width * (1 + 0.075 * fold * soft);
    // The unit cylinder becomes 0.5 tall and is flattened to 72 percent from front to back.
    // Brightness runs from 0.66 in a fold's valley to 0.98 on its ridge.
    return [Math.sin(angle) * radius, rise * 0.5, Math.cos(angle) * radius * 0.72, 0.82 + 0.16 * fold * soft];
  });

/** A calm face with shut eyes: from across the room an empty ball would look unfinished. */
const head = () =>
  carve(new SphereGeometry(1, 56, 44), (x, y, z) => {
    // Keeps the features on the face: nothing below z 0.25, full strength from 0.7.
    const front = smoothstep(0.25, 0.7, z);
    const side = Math.abs(x);
    const eye = bump(side, 0.34, 0.17) * bump(y, 0.06, 0.11);
    const nose =
      bump(x, 0, 0.1 + 0.05 * (0.1 - y)) * smoothstep(-0.27, -0.16, y) * (1 - smoothstep(-0.16, 0.3, y));
    const lips = bump(x, 0, 0.2) * (bump(y, -0.4, 0.045) + bump(y, -0.52, 0.05));
    // A factor on the distance from the centre. The eye term sinks a socket, and the narrower bump
    // after it raises the lid again; the last line adds the chin.
    const out =
      1 +
      front * (0.2 * nose - 0.11 * eye + 0.09 * bump(side, 0.34, 0.13) * bump(y, 0.02, 0.08) + 0.05 * lips) +
      front * 0.05 * bump(x, 0, 0.25) * bump(y, -0.8, 0.16);
    // Hair parts in the middle and is brushed back in waves.
    const hairline = 0.56 - 0.95 * side ** 2 - z * 0.04;
    const hair = Math.max(smoothstep(hairline, hairline + 0.1, y), 1 - smoothstep(-0.2, 0.05, z));
    const wave = Math.sin(Math.atan2(side, y + 0.3) * 16 + z * 5);
    // Only x is scaled by this, so the jaw tapers by up to 20 percent while the depth stays.
    const narrow = 1 - 0.2 * smoothstep(0.1, 1, -y);
    const size = out + hair * (0.09 + 0.018 * wave);
    return [
      x * size * narrow * 0.088,
      y * size * 0.112,
      z * size * 0.094,
      1 -
        0.12 * eye * front -
        0.14 * hair * (0.6 - 0.4 * wave) -
        0.25 * bump(y, -0.46, 0.02) * bump(x, 0, 0.2) * front,
    ];
  });

export const statue: Piece =
  ({ box, boxOf, cachedGeometry, cylinder, ellipsoid, finish, mesh, metalBox, shade }) =>
  (group, _item, colour) => {
    boxOf('plain', [0.46, 0.07, 0.46], [0, 0.035, 0], '#9a9488', group, 0.01);
    boxOf('plain', [0.4, 0.6, 0.4], [0, 0.36, 0], '#8a8378', group, 0.01);
    for (const turn of [0, 1, 2, 3]) {
      // Walks round the four sides, so turn 1 gives x 1 and z 0, and the same quarter turn makes
      // the panel face outwards.
      const [x, z] = [Math.sin((turn * Math.PI) / 2), Math.cos((turn * Math.PI) / 2)];
      box([0.3, 0.46, 0.008], [x * 0.2, 0.36, z * 0.2], '#97907f', 0, group).rotation.y =
        (turn * Math.PI) / 2;
    }
    boxOf('plain', [0.43, 0.03, 0.43], [0, 0.665, 0], '#7c766c', group, 0.008);
    boxOf('plain', [0.47, 0.045, 0.47], [0, 0.702, 0], '#9a9488', group, 0.01);
    metalBox([0.14, 0.035, 0.006], [0, 0.36, 0.206], GOLD, 0.35, group);

    const stone = finish('plain', colour);
    mesh(cachedGeometry('statue robe', robe), stone, [0, 0.725, 0], group);
    // The robe's cylinder has no end caps; this disc closes the hem. Its radius must stay above
    // the widest fold, 0.15 times 1.075, or about 0.161.
    cylinder(0.165, 0.17, 0.02, [0, 0.732, 0], shade(colour, 0.85), group).scale.z = 0.78;
    const face = mesh(cachedGeometry('statue head', head), stone, [0, 1.288, 0.014], group);
    // Tips the face forward, down towards the book.
    face.rotation.x = 0.24;
    // Shut eyes: two bows too fine for the head's own points.
    for (const side of [-1, 1])
      face.add(
        mesh(
          cachedGeometry(`statue eye ${side}`, () =>
            bentTube(
              [
                [side * 0.015, 0.002, 0.0905],
                [side * 0.029, -0.0045, 0.0885],
                [side * 0.045, 0.0015, 0.0785],
              ],
              0.0017,
              10,
              5,
            ),
          ),
          finish('plain', shade(colour, 0.45)),
          [0, 0, 0],
          group,
        ),
      );
    ellipsoid([0, 1.335, -0.098], [0.046, 0.042, 0.04], shade(colour, 0.92), group);
    // She reads, as people do in this room.
    for (const side of [-1, 1]) {
      mesh(
        cachedGeometry(`statue arm ${side}`, () =>
          bentTube(
            [
              [side * 0.112, 1.09, 0],
              [side * 0.138, 1.03, 0.014],
              [side * 0.136, 0.955, 0.045],
              [side * 0.09, 0.965, 0.11],
              [side * 0.045, 0.985, 0.14],
            ],
            0.023,
            22,
            10,
          ),
        ),
        stone,
        [0, 0, 0],
        group,
      );
      ellipsoid([side * 0.112, 1.09, 0], [0.034, 0.03, 0.032], colour, group);
      ellipsoid([side * 0.045, 0.985, 0.145], [0.026, 0.018, 0.022], colour, group);
      const page = box([0.078, 0.012, 0.11], [side * 0.037, 1.008, 0.15], shade(colour, 1.1), 0, group);
      // The opposite z turns lift the outer edge of each page, which opens the book in a shallow
      // V.
      page.rotation.set(0.5, 0, side * 0.2);
    }
  };
