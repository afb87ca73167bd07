/*
 * Makes small furnishings that rooms place through a shared `RoomKit`. `cushions` and `plants` are
 * called once with the kit and return a function that places one piece per call, so that geometry
 * and materials prepared beforehand can be reused. `books` and `leg` place their pieces directly.
 */
import {
  type BufferGeometry,
  CylinderGeometry,
  DoubleSide,
  type BufferGeometry as Geometry,
  type Group,
  type Material,
  MeshStandardMaterial,
} from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { turned } from '@/rooms/three/shapes';
import { smoothSheet } from '@/rooms/three/smoothSheet';
import { softBox } from '@/rooms/three/softBox';
import type { RoomKit } from '../kit/bakedRoomKit';

/** Stuffed blocks with as few corners as baked light can afford. */
export function cushions(kit: RoomKit) {
  return (
    size: Vec3,
    position: Vec3,
    colour: string,
    parent: Group,
    { radius = 0.09, puff = 0.02, tip = 0 } = {},
  ) => {
    // The key must name each value that shapes the block. Colour and `tip` are left out because
    // they belong to the mesh, so the pads of two equal sofas share their geometry.
    const geometry = kit.cachedGeometry(`cushion ${size} ${radius} ${puff}`, () =>
      softBox(...size, radius, { bulge: puff, folds: 0, divisions: 6 }),
    );
    const mesh = kit.mesh(geometry, kit.material(colour, true), position, parent);
    mesh.rotation.x = tip;
    return mesh;
  };
}

/** A leaf of length 1 that arches over and folds along its middle. */
function leaf(arch: number): Geometry {
  const position: number[] = [];
  const index: number[] = [];
  const rows = 6;
  for (let j = 0; j <= rows; j++) {
    const t = j / rows;
    // Half the width: about 0.06 at the stem and 0.004 at the tip, so the leaf ends in a point
    // without its edges meeting.
    const wide = 0.17 * Math.sin(Math.PI * (0.06 + 0.94 * t) ** 0.8) + 0.004;
    // Follows a circle of radius 1 / `arch`, which keeps the length at 1 however strong the bend;
    // `arch` must not be 0. With 1.2 the tip lies 0.78 up and 0.53 out.
    const up = Math.sin(t * arch) / arch;
    const out = (1 - Math.cos(t * arch)) / arch;
    for (const side of [-1, 0, 1])
      position.push(side * wide, up + (side ? 0.03 * Math.sin(Math.PI * t) : 0), out);
    if (j)
      for (const k of [0, 1]) {
        const a = (j - 1) * 3 + k;
        index.push(a, a + 1, a + 4, a, a + 4, a + 3);
      }
  }
  return smoothSheet(position, index);
}

export function plants(kit: RoomKit) {
  const leaves = [0.7, 1.2, 1.7].map((arch) => kit.track(leaf(arch)));
  // A leaf is a single sheet without thickness, so both sides have to be drawn.
  const greens = ['#557c51', '#6c9160', '#486b4a'].map((color) => {
    const material = kit.track(new MeshStandardMaterial({ color, roughness: 0.6, side: DoubleSide }));
    material.userData.finish = 'plain';
    return material;
  });
  const pot = kit.track(
    turned(
      [
        [0, 0],
        [0.15, 0],
        [0.19, 0.03],
        [0.235, 0.36],
        [0.25, 0.4],
        [0.225, 0.41],
        [0.21, 0.35],
        [0, 0.35],
      ],
      28,
    ),
  );
  /**
   * A potted plant 0.75 m wide; `seed` turns it, so that no two stand alike. Small ones stand on furniture, large ones
   * in people's way.
   */
  return (x: number, y: number, z: number, seed: number, potColour = '#ccb696', scale = 1) => {
    const group = kit.group(x, z, seed * 1.7, y);
    group.scale.setScalar(scale);
    // The block reaches from height 0 to 1 above the pot's foot, hence the centre at half of `y +
    // 1`.
    if (scale >= 1) kit.collider([0.65 * scale, y + 1, 0.65 * scale], [x, (y + 1) / 2, z]);
    kit.mesh(pot, kit.material(potColour), [0, 0, 0], group);
    kit.cylinder(0.212, 0.212, 0.02, [0, 0.36, 0], '#4a3a2c', group);
    for (let i = 0; i < 26; i++) {
      const inner = i / 26;
      const blade = kit.mesh(
        leaves[i % 3] as BufferGeometry,
        greens[(i * 7) % 3] as Material,
        [0, 0.36, 0],
        group,
      );
      // Later leaves lean further out and, below, get shorter. The order YXZ tilts a leaf first
      // and then turns it about the stem by some 137.5 degrees more than the last.
      blade.rotation.set(0.1 + 0.75 * inner + 0.1 * Math.sin(i * 5), i * 2.399963, 0, 'YXZ');
      const long = 0.98 - 0.42 * inner + 0.1 * Math.sin(i * 3 + seed);
      blade.scale.set(0.62, long, long * 0.72);
    }
  };
}

/** A pair of books lying on each other, 1.2 units wide before it is scaled to `width` metres. */
export function books(
  kit: RoomKit,
  x: number,
  y: number,
  z: number,
  turn: number,
  width: number,
  colours = ['#7d8e78', '#d2b88a'],
) {
  const group = kit.group(x, z, turn, y);
  const [w, d] = [width, width * 0.7];
  colours.forEach((colour, i) => {
    const book = kit.group(0, 0, 0);
    // An object has one parent in three, so this takes the book out of any earlier one and lets it
    // follow the pair's place and turn.
    group.add(book);
    // One book is about 0.05 thick, so the next rests on it with hardly a gap.
    book.position.y = i * 0.052;
    book.rotation.y = i * 0.3 - 0.05;
    const s = 1 - i * 0.12;
    kit.box([w * s, 0.008, d * s], [0, 0.005, 0], colour, 0, book);
    kit.box([w * s, 0.008, d * s], [0, 0.047, 0], colour, 0, book);
    kit.box([0.012, 0.05, d * s], [(-w * s) / 2, 0.026, 0], colour, 0, book);
    kit.box([w * s - 0.03, 0.035, d * s - 0.03], [0.004, 0.026, 0], '#efe7d6', 0, book);
  });
}

/** A slim tapered leg that leans outwards from the middle of its piece. */
export function leg(
  kit: RoomKit,
  parent: Group,
  x: number,
  z: number,
  height: number,
  colour: string,
  lean = 0.1,
  radius = 0.03,
) {
  const made = kit.mesh(
    new CylinderGeometry(radius, radius * 0.62, height, 12),
    kit.material(colour),
    [x, height / 2, z],
    parent,
  );
  // The signs push the foot away from the middle, the top towards it. At x or z of 0 the leg stays
  // upright in that direction.
  made.rotation.set(-Math.sign(z) * lean, 0, Math.sign(x) * lean);
  return made;
}
