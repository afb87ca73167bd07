/*
 * Stands somebody between two parallel inner walls, lets the real scene camera run frame by frame
 * and reads how far behind them it ends up. The walls become boxes through `wallBoxes`, and the
 * camera shortens its distance to what they leave free. Each call of `next` is one frame on the
 * same camera, so a test moves `self` first and then asks where the camera went.
 */
import { PerspectiveCamera } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { expect, test } from 'vitest';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import type { SceneState } from '../sceneState';
import type { Television } from '../television/television';
import { wallBoxes } from './beforeWalls';
import { createSceneCamera } from './sceneCamera';

const FRAME_SECONDS = 1 / 60;
/**
 * The door has index 1, the number that `standAt` takes to close it. The wall at z = 5 lies just
 * beyond the full distance of 4.4.
 */
const WALLS = [
  { x1: -7, z1: 1, x2: -1, z2: 1 },
  { x1: -1, z1: 1, x2: 0.5, z2: 1, door: true },
  { x1: 0.5, z1: 1, x2: 7, z2: 1 },
  { x1: -7, z1: 5, x2: 7, z2: 5 },
];

/** Somebody who stands a metre before the wall, their back to it. */
function standAt(x: number, closedDoors: number[] = []) {
  const camera = new PerspectiveCamera();
  const self = { x, z: 0, heading: Math.PI, seat: null };
  const state = {
    ...{ theme: 'Den', view: 'follow', halfSize: 7, crowns: [], layout: denRoomLayout({ items: [] }) },
    ...{ camera, controls: new OrbitControls(camera), walls: wallBoxes(WALLS, new Set(closedDoors)), self },
  } as unknown as SceneState;
  const sceneCamera = createSceneCamera(state, {} as Television);
  sceneCamera.setView('follow');
  return {
    self,
    /** How far behind them the camera is in the next frame. */
    next() {
      sceneCamera.update(FRAME_SECONDS, 0);
      return camera.position.z;
    },
  };
}

test('from behind, one is seen from before a wall or a closed door, and through an open one', () => {
  // The wall's box begins at z = 0.75, a reach of 0.25 before the wall, and the camera keeps
  // another 0.18 off, so it stops at about 0.57.
  expect(standAt(-3).next()).toBeLessThan(0.9);
  expect(standAt(-0.25, [1]).next()).toBeLessThan(0.9);
  expect(standAt(-0.25).next()).toBeCloseTo(4.4);
});

test('the camera never jumps while one walks past an opening, and ends before the wall', () => {
  const { self, next } = standAt(-0.25);
  let far = next();
  for (let frame = 0; frame < 120; frame++) {
    self.x += 3 * FRAME_SECONDS;
    const now = next();
    // Where the wall begins, the free distance drops at once from about 4.8 to 0.75. The glide
    // takes up that difference and loses about 18% of it in a frame, so the camera moves by less
    // than a metre.
    expect(Math.abs(now - far)).toBeLessThan(1);
    far = now;
  }
  expect(far).toBeLessThan(0.9);
});

test('who walks backwards through an opening, away from a wall, keeps the camera off their head', () => {
  const { self, next } = standAt(-3);
  next();
  self.x = -0.25;
  // In this second the camera's target catches up with the sudden step aside, while the slow
  // backward glide has covered only a part of the newly free distance.
  for (let frame = 0; frame < 60; frame++) next();
  for (; self.z < 3; self.z += 3 * FRAME_SECONDS) expect(next() - self.z).toBeGreaterThan(0.9);
});
