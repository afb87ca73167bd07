/*
 * Gives the camp spots their shared builders: lanterns, strands of bulbs, log benches, stumps,
 * cushions, posts and chequered cloths. Solid parts become meshes as soon as a builder runs, while
 * wires, bulbs and flame points only collect in arrays held by the closure. hangLights then turns
 * those arrays into meshes, so it has to run once, after the last lantern, strand or rope. Lamps
 * for the baked picture gather in a list on the root.
 */
import {
  BufferGeometry,
  CircleGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  LineBasicMaterial,
  LineSegments,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  NearestFilter,
  type Object3D,
  PlaneGeometry,
  Vector3,
} from 'three';
import { campfireGroundHeight } from '@/core/rooms/campfirePlaces';
import type { Vec3 } from '@/core/three/vec3';
import type { RoomKit } from '../kit/bakedRoomKit';
import { sparkle } from '../light/glow';

const QUARTER = Math.PI / 2;
export const LIGHT_WOOD = '#8a5a36';
export const DARK_WOOD = '#5b3a24';
export const IRON = '#2b2622';

export type CampTools = ReturnType<typeof createCampTools>;

/** The pieces that many spots share. */
export function createCampTools(kit: RoomKit, root: Group, bark: MeshStandardMaterial) {
  // Flat x, y, z numbers, two points to a segment, so a segment takes six entries; bulbs and
  // flames take three a point.
  const wires: number[] = [];
  const bulbs: number[] = [];
  const flames: number[] = [];
  // These light the baked picture only: lamps for characters are the room's own, and there are enough of them.
  const baked: { at: Vec3; colour: string; intensity: number; range: number }[] = [];
  root.userData.bakedLamps = baked;

  const rings = kit.srgbTexture(128, 128, (context) => {
    context.fillStyle = '#ffffff';
    context.fillRect(0, 0, 128, 128);
    // Starts at 62 and shrinks by 4.5, which gives 14 rings. The first two, 62 and 57.5, are above
    // 56 and form the thick dark rim.
    for (let r = 62; r > 2; r -= 4.5) {
      context.strokeStyle = `rgba(120,72,36,${r > 56 ? 0.8 : 0.3 + 0.12 * Math.sin(r * 3)})`;
      context.lineWidth = r > 56 ? 5 : 1.6;
      context.beginPath();
      context.ellipse(64 + (62 - r) * 0.06, 64, r, r * 0.97, 0.4, 0, 2 * Math.PI);
      context.stroke();
    }
  });
  const cutWood = kit.track(new MeshStandardMaterial({ color: '#d9b48a', map: rings, roughness: 0.9 }));

  const cut = (radius: number, at: Vec3, parent: Object3D, turn: Vec3 = [-QUARTER, 0, 0]) =>
    kit.mesh(new CircleGeometry(radius, 24), cutWood, at, parent).rotation.set(...turn);

  const lantern = (x: number, y: number, z: number, parent?: Group, scale = 1) => {
    const group = new Group();
    group.position.set(x, y, z);
    group.scale.setScalar(scale);
    (parent ?? root).add(group);
    kit.box([0.2, 0.04, 0.2], [0, 0.02, 0], IRON, 0, group);
    kit.box([0.13, 0.2, 0.13], [0, 0.14, 0], '#ffd88f', 0, group, false, true);
    kit.box([0.21, 0.04, 0.21], [0, 0.26, 0], IRON, 0, group);
    kit.cylinder(0.02, 0.045, 0.05, [0, 0.305, 0], IRON, group);
    for (const a of [-0.08, 0.08])
      for (const b of [-0.08, 0.08])
        kit.box([0.014, 0.2, 0.014], [a, 0.14, b], IRON, 0, group).userData.lightStep = 1;
    // three.js refreshes world matrices when it renders, so without this the flame point would
    // come from a stale matrix. The first argument brings the parents up to date as well, which a
    // lantern inside a turned group needs.
    group.updateWorldMatrix(true, false);
    const at = new Vector3(0, 0.15, 0).applyMatrix4(group.matrixWorld).toArray();
    flames.push(...at);
    baked.push({ at, colour: '#ffbe78', intensity: 2.4 * scale, range: 5.5 });
  };

  const strand = (from: Vec3, to: Vec3, sag = 0.45, spacing = 0.55) => {
    // Only the level distance counts. A strand 5.2 long gives 5.2 / 0.55 = 9.45, so 9 spans with 8
    // bulbs; the minimum of 2 keeps one bulb and rules out a division by zero.
    const count = Math.max(2, Math.round(Math.hypot(to[0] - from[0], to[2] - from[2]) / spacing));
    const point = (k: number): Vec3 => {
      const s = k / count;
      // 4s(1 - s) is 0 at both ends and 1 in the middle, so sag is the drop at the middle below
      // the straight line.
      return [0, 1, 2].map(
        (i) =>
          (from[i] as number) +
          s * ((to[i] as number) - (from[i] as number)) -
          (i === 1 ? 4 * sag * s * (1 - s) : 0),
      ) as [number, number, number];
    };
    for (let k = 0; k < count; k++) {
      wires.push(...point(k), ...point(k + 1));
      if (k) {
        const [x, y, z] = point(k);
        bulbs.push(x, y - 0.07, z);
      }
    }
    // An odd count makes k fractional here, but s is 0.5 either way. One lamp stands in for all
    // the bulbs and grows with the count: 1.44 for 9 spans.
    const [x, y, z] = point(count / 2);
    baked.push({ at: [x, y - 0.1, z], colour: '#ffc384', intensity: 0.16 * count, range: 6 });
  };

  return {
    kit,
    root,
    lantern,
    strand,
    cut,
    // Takes whole segments of six numbers; another amount would shift the pairing of the wires
    // added after it.
    rope: (...points: number[]) => wires.push(...points),
    ground: campfireGroundHeight,
    stump(x: number, z: number, height = 0.45) {
      const log = kit.mesh(new CylinderGeometry(0.26, 0.31, height, 18, 1, true), bark, [x, height / 2, z]);
      log.rotation.y = x * 3;
      cut(0.258, [x, height + 0.002, z], root);
      kit.contactShadow(x, z, 0.9, 0.9);
    },
    cushionSeat(x: number, z: number, colour: string, y = campfireGroundHeight(x, z)) {
      kit.cylinder(0.36, 0.38, 0.26, [x, y + 0.13, z], colour);
      kit.ellipsoid([x, y + 0.28, z], [0.35, 0.09, 0.35], colour, root, true);
      if (y < 0.1) kit.contactShadow(x, z, 1, 1);
    },
    // y is the height of the log's axis, so the default rests it on level 0; on raised ground the
    // caller adds the radius to the ground height.
    logBench(x: number, z: number, yaw: number, length: number, radius = 0.27, y = radius) {
      const group = kit.group(x, z, yaw, y);
      const shape = new CylinderGeometry(radius, radius * 1.06, length, 22, 8, true).rotateZ(QUARTER);
      const at = shape.getAttribute('position');
      // Scales y and z but not x, so the log keeps its length. The place of the bench shifts both
      // waves, so benches differ, and the whole factor 3 on the angle makes the swell meet itself
      // after a full turn.
      for (let i = 0; i < at.count; i++) {
        // A log is never turned on a lathe.
        const swell =
          1 +
          0.035 * Math.sin(at.getX(i) * 3.1 + x) +
          0.03 * Math.sin(Math.atan2(at.getY(i), at.getZ(i)) * 3 + z);
        at.setY(i, at.getY(i) * swell);
        at.setZ(i, at.getZ(i) * swell);
      }
      shape.computeVertexNormals();
      kit.mesh(shape, bark, [0, 0, 0], group);
      cut(radius * 0.99, [length / 2, 0, 0], group, [0, QUARTER, 0]);
      cut(radius * 1.04, [-length / 2, 0, 0], group, [0, -QUARTER, 0]);
      if (y < 1) kit.contactShadow(x, z, length + 0.4, 0.9, yaw);
    },
    post(x: number, y: number, z: number, size: Vec3, collide = true) {
      kit.box(size, [x, y, z], LIGHT_WOOD).userData.lightStep = 0.9;
      if (collide) kit.collider([0.3, 3, 0.3], [x, 1.5, z]);
    },
    checkCloth(x: number, z: number, size: [number, number], colours: [string, string]) {
      const map = kit.srgbTexture(128, 128, (context) => {
        for (let i = 0; i < 64; i++) {
          // Adding the row flips the pattern on each line: i = 0 gives an even sum, i = 8 gives 8
          // + 1 = 9, odd. Without it the cloth would have stripes.
          context.fillStyle = colours[(i + (i >> 3)) % 2 ? 0 : 1];
          context.fillRect((i % 8) * 16, (i >> 3) * 16, 16, 16);
        }
      });
      map.magFilter = NearestFilter;
      const cloth = new PlaneGeometry(...size, 16, 12).rotateX(-QUARTER);
      const at = cloth.getAttribute('position');
      for (let i = 0; i < at.count; i++) at.setY(i, 0.012 * Math.sin(at.getX(i) * 7 + at.getZ(i) * 3));
      cloth.computeVertexNormals();
      kit.mesh(cloth, kit.track(new MeshStandardMaterial({ map, roughness: 1 })), [
        x,
        // Its waves stay clear of the trail, which ends under some of the cloths.
        campfireGroundHeight(x, z) + 0.07,
        z,
      ]);
    },
    /** Builds all wires, bulbs and their glow: four draws for the whole clearing. */
    hangLights() {
      const wire = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(wires, 3));
      root.add(new LineSegments(kit.track(wire), kit.track(new LineBasicMaterial({ color: '#2a2018' }))));
      const bulb = new InstancedMesh(
        kit.track(new IcosahedronGeometry(0.035)),
        kit.track(new MeshBasicMaterial({ color: '#ffd08a' })),
        bulbs.length / 3,
      );
      bulb.name = 'campfire-bulbs';
      for (let i = 0; i < bulb.count; i++)
        bulb.setMatrixAt(
          i,
          new Matrix4().makeTranslation(
            bulbs[i * 3] as number,
            bulbs[i * 3 + 1] as number,
            bulbs[i * 3 + 2] as number,
          ),
        );
      root.add(bulb, sparkle(bulbs, 1.1, '#ffa654', 0.9), sparkle(flames, 2.6, '#ff9a4a', 0.75));
    },
  };
}
