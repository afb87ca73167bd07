/*
 * Sets up the tent camp: three tents facing a low table, five chairs at fixed seats, and a line
 * hung with cloths. Everything is placed relative to the centre of the chair circle, except the
 * chairs, which take place and heading from the shared seat list. Tents are drawn with unlit
 * materials, and the glow of a lamp inside is painted into their vertex colours. Each tent is
 * modelled at full size in its own group and then scaled.
 */
import { BufferGeometry, Color, DoubleSide, Float32BufferAttribute, MeshBasicMaterial } from 'three';
import { CAMPFIRE_CHAIR_CIRCLE, CAMPFIRE_SEATS, campfireSeatHeading } from '@/core/rooms/campfirePlaces';
import type { Spot } from '@/core/three/vec3';
import { smoothSheet } from '@/rooms/three/smoothSheet';
import type { RoomKit } from '../kit/bakedRoomKit';
import { type CampTools, DARK_WOOD, IRON, LIGHT_WOOD } from './campTools';

const HEM = new Color('#d8c8a8');

/** Three tents around a table with five camp chairs. */
export function tentCamp({ kit, root, lantern, strand }: CampTools) {
  const [cx, cz] = CAMPFIRE_CHAIR_CIRCLE;
  // The offsets are from the table, and the heading reverses them so that the door looks back at
  // it. The first tent, at -3.2, -2.4, turns by about 53 degrees.
  for (const [dx, dz, colour, scale] of [
    [-3.2, -2.4, '#5c8a6c', 1],
    [0.2, -3.6, '#c79a52', 0.9],
    [3.4, -2.2, '#b9785a', 1.1],
  ] as const)
    tent(kit, cx + dx, cz + dz, Math.atan2(-dx, -dz), colour, scale);
  // The top spans 0.39 to 0.45 m, so the lantern and the cup rest at 0.45, and the 0.4 m legs
  // reach a little way into the board.
  kit.box([0.9, 0.06, 0.6], [cx, 0.42, cz], '#b98654', 0.015);
  for (const a of [-0.38, 0.38])
    for (const b of [-0.24, 0.24]) kit.box([0.05, 0.4, 0.05], [cx + a, 0.2, cz + b], DARK_WOOD);
  lantern(cx, 0.45, cz, undefined, 1.1);
  kit.cylinder(0.045, 0.04, 0.1, [cx + 0.28, 0.5, cz + 0.1], '#e6ded0');
  kit.collider([0.9, 0.5, 0.6], [cx, 0.25, cz]);
  for (const [i, colour] of ['#2a4f9c', '#c23b3b', '#3a6a3a', '#d17a2a', '#30343f'].entries()) {
    // These chairs are seats 18 to 22 of the shared list, so a change of its order would move
    // them.
    const seat = 18 + i;
    const [x, z] = CAMPFIRE_SEATS[seat] as Spot;
    // Chair parts are in the seat's own space, where the sitter looks along positive z and the
    // back is at -0.24.
    const chair = kit.group(x, z, campfireSeatHeading(seat));
    kit.box([0.52, 0.05, 0.46], [0, 0.45, 0], colour, 0.02, chair, true);
    kit.box([0.52, 0.42, 0.04], [0, 0.72, -0.24], colour, 0.015, chair, true).rotation.x = -0.1;
    for (const s of [-1, 1]) {
      // Two bars cross at about 43 degrees each way. Centred at 0.23 and 0.62 long, they reach
      // from the floor to just above the seat's middle.
      for (const lean of [-0.75, 0.75])
        kit.box([0.025, 0.62, 0.025], [s * 0.27, 0.23, 0], IRON, 0, chair).rotation.x = lean;
      kit.box([0.025, 0.55, 0.025], [s * 0.27, 0.69, -0.23], IRON, 0, chair).rotation.x = -0.1;
      kit.box([0.06, 0.025, 0.46], [s * 0.29, 0.66, 0], IRON, 0.01, chair);
      kit.box([0.025, 0.22, 0.025], [s * 0.27, 0.55, 0.2], IRON, 0, chair);
    }
    kit.contactShadow(x, z, 0.9, 0.9);
  }
  const x = cx - 5.5;
  for (const dz of [1.2, 3.4]) kit.box([0.1, 2.2, 0.1], [x, 1.1, cz + dz], LIGHT_WOOD);
  // Runs between the posts 10 cm below their tops. The three cloths hang 0.65 m apart about the
  // midpoint at 2.3.
  strand([x, 2.1, cz + 1.2], [x, 2.1, cz + 3.4], 0.25, 0.4);
  for (const [i, colour] of ['#d9c096', '#a8604a', '#5d7a5c'].entries())
    kit.box([0.025, 0.38, 0.42], [x, 1.7, cz + 1.65 + 0.65 * i], colour, 0, root, true);
}

/** A ridge tent of cloth that hangs a little between its poles, with an open, warmly lit door. */
function tent(kit: RoomKit, x: number, z: number, yaw: number, colour: string, scale: number) {
  const group = kit.group(x, z, yaw);
  group.scale.setScalar(scale);
  const rows = 8;
  const position: number[] = [];
  const index: number[] = [];
  for (let j = 0; j <= rows; j++)
    for (let i = 0; i <= rows * 2; i++) {
      // across goes from -1 at one hem over 0 at the ridge to 1 at the other hem; along goes from
      // -1 to 1 between the ends.
      const across = i / rows - 1;
      const along = (j / rows) * 2 - 1;
      // The sag is zero at both ends, the ridge and the hems, and deepest, 7 cm, halfway down the
      // middle of each side.
      const sag = 0.07 * (1 - along * along) * Math.sin(Math.PI * Math.abs(across));
      position.push(
        across * 1.15 * (1 - 0.04 * Math.abs(along)),
        (1 - Math.abs(across)) * 1.55 - sag - 0.05 * (1 - along * along) * (1 - Math.abs(across)),
        along * 1.15,
      );
      // Each point but those of the first row and column closes a cell. With 17 points to a row,
      // point 18 adds the triangles 0, 17, 18 and 0, 18, 1.
      if (i && j) {
        const a = j * (rows * 2 + 1) + i;
        index.push(a - rows * 2 - 2, a - 1, a, a - rows * 2 - 2, a, a - rows * 2 - 1);
      }
    }
  const cloth = smoothSheet(position, index);
  // A lamp inside shines through the cloth: brightest low in the middle, night blue towards the ridge.
  const glow = (shape: BufferGeometry) => {
    const at = shape.getAttribute('position');
    const shine = new Float32Array(at.count * 3);
    const tint = new Color();
    for (let i = 0; i < at.count; i++) {
      // Measures from a lamp 0.35 m above the floor. warm is 0.72 right at it and falls to about
      // 0.13 at a distance of 1.
      const far = Math.hypot(at.getX(i) * 0.8, at.getY(i) - 0.35, at.getZ(i) * 0.9);
      const warm = 0.72 / (1 + 4.5 * far * far * far);
      // The colour has to be set afresh for each corner, since the mixing below changes it in
      // place.
      tint.set(colour);
      if (at.getY(i) < 0.2) tint.lerp(HEM, 0.3);
      // Where no warmth arrives, blue keeps 0.18 of the cloth's colour and red only 0.1, which
      // gives the cold look near the ridge.
      tint
        .setRGB(
          tint.r * (0.1 + warm) + 0.05 * warm,
          tint.g * (0.12 + warm * 0.8) + 0.02 * warm,
          tint.b * (0.18 + warm * 0.5),
        )
        .toArray(shine, i * 3);
    }
    shape.setAttribute('color', new Float32BufferAttribute(shine, 3));
    return shape;
  };
  const material = kit.track(new MeshBasicMaterial({ vertexColors: true, side: DoubleSide }));
  kit.mesh(glow(cloth), material, [0, 0, 0], group).userData.ownLight = true;
  // points holds x, y, z triples, three to a triangle. Every z is replaced by at, so the zeros in
  // the calls are only placeholders.
  const wall = (points: number[], at: number, surface: MeshBasicMaterial) => {
    const made = new BufferGeometry();
    made.setAttribute(
      'position',
      new Float32BufferAttribute(
        points.map((v, i) => (i % 3 === 2 ? at : v)),
        3,
      ),
    );
    made.setAttribute('uv', new Float32BufferAttribute(new Float32Array((points.length / 3) * 2), 2));
    made.computeVertexNormals();
    kit.mesh(glow(made), surface, [0, 0, 0], group).userData.ownLight = true;
  };
  wall([1.1, 0, 0, -1.1, 0, 0, 0, 1.5, 0], -1.08, material);
  const doorway = kit.track(
    new MeshBasicMaterial({ color: '#c98a4a', side: DoubleSide, vertexColors: true }),
  );
  // Two flaps leave a door between them.
  wall([-1.1, 0, 0, -0.45, 0, 0, 0, 1.5, 0, 0.45, 0, 0, 1.1, 0, 0, 0, 1.5, 0], 1.08, material);
  // Fills the gap between the flaps 10 cm further in, with the same painted glow multiplied by a
  // warm colour.
  wall([-0.45, 0, 0, 0.45, 0, 0, 0, 1.5, 0], 0.98, doorway);
  for (const end of [-1, 1]) kit.box([0.05, 1.75, 0.05], [0, 0.875, end * 1.2], LIGHT_WOOD, 0, group);
  kit.box([0.05, 0.05, 2.6], [0, 1.58, 0], LIGHT_WOOD, 0, group);
  for (const s of [-1, 1])
    kit.box([0.05, 0.22, 0.05], [s * 1.25, 0.08, 1.2], '#d39a3c', 0, group).rotation.z = s * 0.4;
  // Collider and shadow are placed in the room, not in the scaled group, so the scale has to be
  // applied by hand.
  kit.collider([2.3 * scale, 1.4, 2.3 * scale], [x, 0.7, z], yaw);
  kit.contactShadow(x, z, 3.2 * scale, 3 * scale, yaw);
}
