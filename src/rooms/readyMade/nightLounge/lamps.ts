/*
 * Places the room's point lights, three hanging globes and the glows round lamps and candles. Real
 * lights go straight to the root, while globes and glows go into two groups that the caller gets
 * back. Two of the globes are handed on as entries in the root's bakedLamps list, which must exist
 * before the call.
 */
import { Group, PointLight } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import { OLD_BRASS } from '@/rooms/three/metals';
import type { RoomKit } from '../kit/bakedRoomKit';
import { haloes, sparkle } from '../light/glow';

/** Where candles burn: on tables and on the bar. */
export const candles: Vec3[] = [
  [-0.62, 0.84, -0.38],
  [-0.75, 0.84, 0.5],
  [-5.95, 0.84, 5.65],
  [2.4, 0.53, -9.35],
  [-2.75, 0.53, -9.35],
  [-2.5, 0.53, -9.3],
];

/** The standing lamps. */
export const TRIPODS = [
  [-8.8, 1.1],
  [5.4, -8.8],
] as const;

/** Lamps that stand or hang, with their light and glow. */
export function hangLamps(kit: RoomKit) {
  const hanging = new Group();
  kit.root.add(hanging);
  const lamp = (x: number, y: number, z: number, colour: string, intensity: number, range: number) => {
    const light = new PointLight(colour, intensity, range, 2);
    light.position.set(x, y, z);
    kit.root.add(light);
  };
  lamp(-8.8, 3.4, -4.5, '#ed8ac8', 8, 7);
  lamp(-0.7, 4.3, 0, '#ffe0bf', 12, 16);
  // The light sits just above the shade's lid at 2.56, and the glow further down uses the shade's
  // middle at 2.36, so these heights have to move together with the shade.
  for (const [x, z] of TRIPODS) lamp(x, 2.6, z, '#ffd2a0', 16, 10);
  const globes: Vec3[] = [
    [-0.7, 4.75, 0],
    [-5.7, 4.75, -5.7],
    [-5.6, 4.75, 5.9],
  ];
  for (const [x, y, z] of globes) {
    kit.cylinder(0.012, 0.012, 0.55, [x, 5.2, z], '#44343c', hanging);
    kit.cylinder(0.1, 0.13, 0.09, [x, 4.98, z], OLD_BRASS, hanging);
    kit.ellipsoid([x, y, z], [0.32, 0.25, 0.32], '#ffe3b8', hanging, false, true);
    // The globe at x = -0.7 is left out, as it has a point light of its own just below it.
    if (x < -1)
      kit.root.userData.bakedLamps.push({
        at: [x, 4.4, z],
        colour: '#ffd2a4',
        intensity: 9,
        range: 10,
        size: [0.25, 0.1, 0.25],
      });
  }
  const pools = new Group();
  kit.root.add(pools);
  pools.add(
    sparkle(globes.flat(), 3.6, '#ffb877', 0.5),
    sparkle(
      TRIPODS.flatMap(([x, z]) => [x, 2.36, z]),
      3,
      '#ff9d5c',
      0.55,
    ),
    sparkle(
      [...candles, [-5.6, 1.2, 5.9] as Vec3].flatMap(([x, y, z]) => [x, y + 0.05, z]),
      0.7,
      '#ff9a4a',
      0.8,
    ),
    haloes([{ at: [-9.6, 3.65, -4.5], size: 4.6, colour: '#ff6cc8', strength: 0.5 }]),
  );
  // Odd specks lie along the wall at z = -9.9 and even ones along x = -9.96, at heights from 1.3
  // to 5.3.
  const specks: number[] = [];
  for (let i = 0; i < 160; i++) {
    const along = -9.75 + 19.5 * kit.random();
    const high = 1.3 + 4 * kit.random();
    specks.push(...(i % 2 ? [along, high, -9.9] : [-9.96, high, along]));
  }
  pools.add(sparkle(specks, 0.06, '#d8b27f', 0.5));
  return { hanging, pools };
}
