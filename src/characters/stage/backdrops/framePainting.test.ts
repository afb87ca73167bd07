/*
 * Checks, for several cameras, that `framePainting` puts the painted ground's edge higher in the
 * view than a pet's feet at the far rim of the stage.
 */
import { PerspectiveCamera, Texture, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { PET_STAGE_RADIUS } from '../platformKit';
import { framePainting } from './framePainting';

const GROUND = 0.7;

test.each([
  ['a grown-up', 0.92, 4.5, 0.7],
  ['a child with a pet', 0.72, 5.9, 0.7],
  ['a wide stage', 0.92, 4.5, 2],
  ['a view from above', 0.92, 1.5, 1],
])('the painted ground begins behind whoever stands on it: %s', (_who, high, far, aspect) => {
  const target = new Vector3(0, high, 0);
  const camera = new PerspectiveCamera(32, aspect, 0.1, 25);
  camera.position.set(0, 1.5, far);
  camera.lookAt(target);
  const painting = new Texture();
  framePainting(painting, GROUND, camera, target);
  const { offset, repeat } = painting;
  // Solves `offset.y + repeat.y * share` for the ground line, giving its height as a share from
  // the view's bottom.
  const groundInView = (1 - GROUND - offset.y) / repeat.y;
  const pet = new Vector3(0, 0, -PET_STAGE_RADIUS).project(camera);
  expect(groundInView).toBeGreaterThan((1 + pet.y) / 2);
  // Nothing is painted above its top.
  expect(offset.y + repeat.y).toBeLessThanOrEqual(1);
});
