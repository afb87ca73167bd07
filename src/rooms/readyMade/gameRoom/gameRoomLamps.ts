import { CircleGeometry, Group, PointLight } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { BRASS } from '@/rooms/three/metals';
import type { RoomKit } from '../kit/bakedRoomKit';
import { sparkle } from '../light/glow';

const QUARTER = Math.PI / 2;

const FLOOR_LAMPS: [number, number][] = [
  [-5.15, -9.1],
  [-11.1, 8.9],
  [11.1, 8.9],
];

const CEILING_LAMPS: [number, number][] = [
  [-5, -4.5],
  [5, -2],
  [-5, 4.5],
  [5, 5.5],
];

/** All lamps, with the light that they throw and the dust in it. */
export function lamps(kit: RoomKit, ceiling: Group) {
  const { cylinder, root } = kit;
  const lamp = (at: Vec3, colour: string, intensity: number, range: number) => {
    const light = new PointLight(colour, intensity, range, 2);
    light.position.set(...at);
    root.add(light);
    return light;
  };
  const places: number[] = [];
  for (const [x, z] of FLOOR_LAMPS) {
    const group = kit.group(x, z, x);
    for (let k = 0; k < 3; k++) {
      const a = (k * 2 * Math.PI) / 3;
      const pole = cylinder(
        0.018,
        0.024,
        1.72,
        [0.15 * Math.sin(a), 0.85, 0.15 * Math.cos(a)],
        '#7a4a30',
        group,
      );
      pole.rotation.set(-0.15 * Math.cos(a), 0, 0.15 * Math.sin(a));
      pole.userData.lightStep = 2;
    }
    cylinder(0.25, 0.34, 0.32, [0, 1.85, 0], '#ffb070', group, true);
    cylinder(0.26, 0.26, 0.012, [0, 2.015, 0], BRASS, group);
    kit.collider([0.6, 1.8, 0.6], [x, 0.9, z]);
    lamp([x, 1.6, z], '#ffcf9a', 7, 8);
    places.push(x, 1.85, z);
  }
  lamp([-10, 2.9, -8.2], '#d9b8ff', 5, 6);
  const fixtures = new Group();
  root.add(fixtures);
  const overhead: number[] = [];
  for (const [x, z] of CEILING_LAMPS) {
    cylinder(0.55, 0.5, 0.06, [x, 5.47, z], '#d8cbb9', fixtures);
    const disc = kit.mesh(
      new CircleGeometry(0.46, 40).rotateX(QUARTER),
      kit.material('#ffe6c0', false, true),
      [x, 5.43, z],
      fixtures,
    );
    disc.castShadow = false;
    lamp([x, 5, z], '#ffe2c0', 14, 15).userData.size = [0.45, 0.02, 0.45];
    overhead.push(x, 5.35, z);
  }
  for (const z of [-9.92, 9.92])
    kit.box([23.7, 0.035, 0.035], [0, 5.38, z], '#ffd9a8', 0, fixtures, false, true);
  for (const x of [-11.92, 11.92])
    kit.box([0.035, 0.035, 19.7], [x, 5.38, 0], '#ffd9a8', 0, fixtures, false, true);
  for (let x = -9.6; x < 12; x += 3.2)
    kit.box([0.16, 0.14, 19.8], [x, 5.43, 0], '#b0805a', 0, ceiling).userData.lightStep = 1.6;
  for (const s of [-1, 1])
    root.userData.bakedLamps.push(
      { at: [0, 5.2, s * 9.5], colour: '#ffc48c', intensity: 4, range: 6, size: [11.5, 0.02, 0.02] },
      { at: [s * 11.5, 5.2, 0], colour: '#ffc48c', intensity: 4, range: 6, size: [0.02, 0.02, 9.5] },
    );
  const glow = new Group();
  root.add(glow);
  // Bulbs on a slack wire along the south and east walls.
  const bulbs: number[] = [];
  for (let k = 0; k <= 110; k++) {
    const y = 4.75 - 0.42 * (1 - (2 * ((k / 10) % 1) - 1) ** 2);
    bulbs.push(...(k <= 60 ? [-11 + (22 * k) / 60, y, 9.85] : [11.85, y, 9.2 - (18.4 * (k - 60)) / 50]));
  }
  const dust: number[] = [];
  for (let k = 0; k < 220; k++)
    dust.push((kit.random() - 0.5) * 23, 0.6 + 4.5 * kit.random(), (kit.random() - 0.5) * 19);
  glow.add(
    sparkle(places, 2.4, '#ffa866', 0.5),
    sparkle(overhead, 3, '#ffd2a0', 0.25),
    sparkle(bulbs, 0.34, '#ffc27a', 0.95),
    sparkle(dust, 0.035, '#fff3dc', 0.5),
  );
  return { fixtures, glow };
}
