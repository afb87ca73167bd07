/*
 * Makes the builders for wooden, knitted and metal parts, all bound to one room's kit. The larger
 * ones are put together from the smaller: a handle from metal cylinders, a panel door from wood
 * boxes. Positions are centres measured in the parent. Shapes that go through the cache here carry
 * their varying measures in the key, while colour and roughness belong to the material.
 */
import { CylinderGeometry, type Group, SphereGeometry } from 'three';
import { lightness, shade } from '@/core/three/colour';
import type { Vec3 } from '@/core/three/vec3';
import { BRASS } from '@/rooms/three/metals';
import type { RoomKit } from '../kit/liveRoomKit';

/** Wood, its doors and legs, and the metal on it. */
export function joinery({ box, boxOf, cachedGeometry, finish, mesh }: RoomKit) {
  const metal = (colour: string, roughness = 0.2) => finish('metal', colour, roughness);

  // Sets a leg at each corner, centred at half its height so that its foot is at y 0. The leg
  // narrows from 0.03 at the top to 0.019 at the foot; only the height varies, so only that is in
  // the key.
  const tableLegs = (parent: Group, halfX: number, halfZ: number, height: number, colour: string) => {
    for (const x of [-halfX, halfX])
      for (const z of [-halfZ, halfZ])
        mesh(
          cachedGeometry(`leg ${height}`, () => new CylinderGeometry(0.03, 0.019, height, 12)),
          finish('wood', colour),
          [x, height / 2, z],
          parent,
        );
  };

  /** Pale colours count as paint: dark grain under white looks like dirt. */
  const woodBox = (size: Vec3, position: Vec3, colour: string, parent: Group, radius = 0) =>
    boxOf(lightness(colour) > 0.55 ? 'plain' : 'wood', size, position, colour, parent, radius);

  const knitBox = (parent: Group, size: Vec3, position: Vec3, colour: string, tilt = 0) => {
    const made = boxOf('knit', size, position, colour, parent, 0.03);
    made.rotation.z = tilt;
    return made;
  };

  const metalBox = (size: Vec3, position: Vec3, colour: string, roughness: number, parent: Group) => {
    const made = box(size, position, colour, 0, parent);
    // The box arrives with its own finish, so the metal is put on the returned mesh afterwards.
    made.material = metal(colour, roughness);
    return made;
  };

  // Stands along y until the caller turns it. Rods thicker than 0.03 get 32 sides, thinner ones
  // 12; this follows from the radius, so the key needn't name it.
  const metalCylinder = (
    radius: number,
    height: number,
    position: Vec3,
    colour: string,
    roughness: number,
    parent: Group,
  ) =>
    mesh(
      cachedGeometry(
        `rod ${radius} ${height}`,
        () => new CylinderGeometry(radius, radius, height, radius > 0.03 ? 32 : 12),
      ),
      metal(colour, roughness),
      position,
      parent,
    );

  const knob = (parent: Group, position: Vec3, radius = 0.014) =>
    mesh(
      cachedGeometry(`knob ${radius}`, () => new SphereGeometry(radius, 12, 8)),
      metal(BRASS),
      position,
      parent,
    );

  /** A handle that stands off its door on two posts. */
  const handle = (parent: Group, [x, y, z]: Vec3, length: number, upright = false, colour = BRASS) => {
    const bar = metalCylinder(0.008, length, [x, y, z + 0.025], colour, 0.25, parent);
    // Cylinders are made upright, so a quarter turn about z lays the bar along x.
    if (!upright) bar.rotation.z = Math.PI / 2;
    // Posts stand at 0.4 of the length either side of the middle. On a bar of 0.2 that is 0.08,
    // leaving 0.02 beyond each post.
    for (const end of [-0.4, 0.4]) {
      const post = metalCylinder(
        0.005,
        0.025,
        [x + (upright ? 0 : end * length), y + (upright ? end * length : 0), z + 0.0125],
        colour,
        0.25,
        parent,
      );
      // Points the post along z, where it spans from the door's face to the middle of the bar.
      post.rotation.x = Math.PI / 2;
    }
  };

  /** A door or drawer front: a frame round a sunken panel, with a dark gap about it. */
  const panelDoor = (
    parent: Group,
    width: number,
    height: number,
    [x, y, z]: Vec3,
    colour: string,
    frame = 0.06,
  ) => {
    // Sticks out 0.004 beyond the door on each side, which is the dark line seen round it.
    woodBox([width + 0.008, height + 0.008, 0.004], [x, y, z - 0.001], shade(colour, 0.25), parent);
    // Reaches half a frame's width under the frame on each side, so no slit opens. Its front is at
    // z + 0.01, the frame's at z + 0.021.
    woodBox([width - frame, height - frame, 0.012], [x, y, z + 0.004], shade(colour, 0.9), parent);
    // Uprights run the full height and crosspieces fit between them. At width 0.5 and frame 0.06
    // the uprights sit at 0.22 either side and the crosspieces are 0.38 long.
    for (const side of [-1, 1]) {
      woodBox([frame, height, 0.022], [x + (side * (width - frame)) / 2, y, z + 0.01], colour, parent);
      woodBox(
        [width - frame * 2, frame, 0.022],
        [x, y + (side * (height - frame)) / 2, z + 0.01],
        colour,
        parent,
      );
    }
  };

  return { metal, tableLegs, woodBox, knitBox, metalBox, metalCylinder, knob, handle, panelDoor };
}
