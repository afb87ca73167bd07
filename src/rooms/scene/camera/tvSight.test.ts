import { PerspectiveCamera, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { ROOM_LAYOUTS, type WorldTheme } from '@/core/rooms/roomLayouts';
import type { SceneState } from '../sceneState';
import { createTvSight } from './tvSight';

const SCREENS = {
  Lounge: { z: -12.18, width: 5.4, height: 3.04, middle: 2.9 },
  NightLounge: { z: -9.48, width: 5.76, height: 3.24, middle: 2.95 },
  GameRoom: { z: -9.53, width: 6.83, height: 3.84, middle: 3.05 },
  Cinema: { z: -13.43, width: 10.02, height: 5.64, middle: 4.2 },
};
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => from + i);

it.each<[keyof typeof SCREENS & WorldTheme, number[]]>([
  ['Lounge', range(12, 14)],
  ['NightLounge', range(21, 23)],
  ['GameRoom', range(0, 5)],
  ['Cinema', range(0, 47)],
])('shows the whole television of the %s from the seats before it, and from no others', (theme, expected) => {
  const { z, width, height, middle } = SCREENS[theme];
  const layout = ROOM_LAYOUTS[theme];
  const centre = new Vector3(0, middle, z);
  const camera = new PerspectiveCamera(75, 1.6);
  const sight = createTvSight({ layout, camera } as unknown as SceneState, {
    size: { width, height },
    centre: (to = new Vector3()) => to.copy(centre),
    facing: (to = new Vector3()) => to.set(0, 0, 1),
  });
  expect(range(0, layout.seats.length - 1).filter(sight.isBefore)).toEqual(expected);

  for (const seat of expected) {
    const [x, seatZ] = layout.seats[seat] as readonly [number, number];
    camera.position.set(x, layout.height(seat) + 0.57, seatZ);
    camera.position.y += sight.stretch(seat, camera.position);
    camera.fov = sight.lensFrom(camera.position, 75);
    camera.lookAt(centre);
    camera.updateProjectionMatrix();
    camera.updateMatrixWorld();
    for (const [across, up] of [
      [-1, -1],
      [1, -1],
      [-1, 1],
      [1, 1],
    ] as const) {
      const corner = new Vector3((across * width) / 2, middle + (up * height) / 2, z).project(camera);
      expect(Math.max(Math.abs(corner.x), Math.abs(corner.y))).toBeLessThan(1);
    }
  }
});
