/*
 * Dresses the open ground: stones and small blades along the trail edges, and a thousand tufts of
 * grass elsewhere. Stones and blades are separate meshes that share two shapes, while all the
 * tufts go into a single geometry that is put down through lay. Tufts keep away from the trails by
 * the same distance function that the forest uses for its trees.
 */
import {
  BufferGeometry,
  Color,
  ConeGeometry,
  DodecahedronGeometry,
  DoubleSide,
  Float32BufferAttribute,
  MeshStandardMaterial,
} from 'three';
import { CAMPFIRE_TRAILS, campfireGroundHeight } from '@/core/rooms/campfirePlaces';
import { seededRandom } from '@/core/three/random';
import type { RoomKit } from '../kit/bakedRoomKit';
import { CLEARINGS } from './clearing';
import { lay } from './ground';

const DEGREE = Math.PI / 180;

export function stonesAndGrass(kit: RoomKit) {
  const { random } = kit;
  const stone = kit.track(new DodecahedronGeometry(1));
  const blade = kit.track(new ConeGeometry(0.03, 0.28, 4));
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    // Each step is 0.45 to 1.35 m, drawn anew after the body has made its own draws.
    for (let along = 6; along < length - 0.5; along += 0.45 + 0.9 * random()) {
      const side = random() < 0.5 ? -1 : 1;
      // Between 1 and 1.5 m to one side of the straight middle line, which is about where the path
      // fades out.
      const off = side * (1 + 0.5 * random());
      const [x, z] = [along * s + off * c, along * c - off * s];
      const floor = campfireGroundHeight(x, z);
      if (random() < 0.55) {
        // Stones are flattened to half their size and raised by only 0.3 of it, so the underside
        // sits in the soil.
        const size = 0.05 + 0.09 * random();
        const colour = ['#8b8378', '#6f675e', '#a39a8c'][Math.floor(3 * random())] as string;
        const made = kit.mesh(stone, kit.material(colour), [x, floor + 0.3 * size, z]);
        made.scale.set(1.4 * size, 0.5 * size, size);
        made.rotation.y = 3 * random();
      } else
        for (let k = 0; k < 4; k++) {
          // The blade is 0.28 m tall and centred at 0.12, which puts its foot 2 cm under the
          // ground before it is tilted.
          const made = kit.mesh(blade, kit.material('#3f6e4c'), [
            x + 0.25 * (random() - 0.5),
            floor + 0.12,
            z + 0.25 * (random() - 0.5),
          ]);
          made.rotation.set((random() - 0.5) * 0.6, 3 * random(), (random() - 0.5) * 0.6);
        }
    }
  }
}

/** How far a place lies from the nearest trail's middle line. */
export function offTrail(x: number, z: number): number {
  // Stays infinite when the place is beside no trail, so a check for a minimum distance then
  // passes.
  let nearest = Infinity;
  for (const { angle, length } of CAMPFIRE_TRAILS) {
    const [s, c] = [Math.sin(angle * DEGREE), Math.cos(angle * DEGREE)];
    // Projects the place onto the trail's direction. For angle 0, the place x 2, z 5 lies 5 m
    // along and 2 m off. Places behind the fire or over 2 m past the end don't count for that
    // trail.
    const along = x * s + z * c;
    if (along >= 0 && along <= length + 2) nearest = Math.min(nearest, Math.abs(x * c - z * s));
  }
  return nearest;
}

/** Tufts of grass wherever nobody walks. They lie on the ground's light picture, so they cost no light of their own. */
export function meadowGrass(kit: RoomKit) {
  // A separate sequence, so the number of rejected tufts has no effect on the kit's draws.
  const random = seededRandom(77);
  const position: number[] = [];
  const colour: number[] = [];
  const tint = new Color();
  // Counts accepted tufts only and has no cap on attempts, so the trails and clearings must leave
  // free ground between 6 and 28 m out.
  for (let tufts = 0; tufts < 1000; ) {
    const turn = random() * 2 * Math.PI;
    // The power draws tufts inwards: a draw of 0.5 lands at about 15.3 m instead of 17.
    const far = 6 + 22 * random() ** 1.25;
    const [x, z] = [far * Math.sin(turn), far * Math.cos(turn)];
    if (offTrail(x, z) < 1.25 || CLEARINGS.some(([cx, cz, r]) => Math.hypot(x - cx, z - cz) < r * 0.98))
      continue;
    tufts++;
    const floor = campfireGroundHeight(x, z);
    const tall = 0.1 + 0.2 * random();
    for (let k = 0; k < 7; k++) {
      const lean = random() * 2 * Math.PI;
      const [bx, bz] = [x + 0.16 * (random() - 0.5), z + 0.16 * (random() - 0.5)];
      // Runs at right angles to the lean, so the blade is 2.2 cm wide at its foot and bends over
      // its flat side.
      const [wx, wz] = [0.011 * Math.cos(lean), -0.011 * Math.sin(lean)];
      const out = tall * (0.2 + 0.6 * random());
      position.push(
        bx - wx,
        floor,
        bz - wz,
        bx + wx,
        floor,
        bz + wz,
        bx + out * Math.sin(lean),
        floor + tall * (0.7 + 0.5 * random()),
        bz + out * Math.cos(lean),
      );
      tint.setHSL(0.24 + 0.07 * random(), 0.3, 0.3 + 0.12 * random());
      // One factor for each corner: both feet dark, the tip bright, as if the tuft shaded itself.
      for (const light of [0.4, 0.4, 0.85]) colour.push(tint.r * light, tint.g * light, tint.b * light);
    }
  }
  const made = new BufferGeometry();
  made.setAttribute('position', new Float32BufferAttribute(position, 3));
  made.setAttribute('color', new Float32BufferAttribute(colour, 3));
  // With normals straight up, a blade takes light like the ground below it, whichever way it
  // leans.
  const up = new Float32Array(position.length);
  for (let i = 1; i < up.length; i += 3) up[i] = 1;
  made.setAttribute('normal', new Float32BufferAttribute(up, 3));
  const material = kit.track(
    new MeshStandardMaterial({ color: '#ffffff', vertexColors: true, side: DoubleSide, roughness: 1 }),
  );
  // Added after lay so that the ground flag it set on the mesh is kept.
  Object.assign(lay(kit, made, material, 1).userData, { noShade: true });
}
