/*
 * Checks whether the prompt offers the seat or another thing when both are at hand. Each case
 * places a door and a single seat before or behind the camera, runs one update and reads
 * `offersSeat`.
 */
import { PerspectiveCamera } from 'three';
import { expect, test } from 'vitest';
import type { SceneState } from '../sceneState';
import { createSeatPrompt } from './seatPrompt';
import type { Seats } from './seats';

const door = (z: number) => ({ label: 'Door', x: 0, y: 1.5, z });

// The door wins only when it is ahead and no game table is in focus.
test.each<[string, ReturnType<typeof door>, number, boolean, object?]>([
  ['a door behind a seat behind', door(5), 4, true],
  ['a door ahead, the seat behind', door(-3), 4, false],
  ['a door behind, the seat ahead', door(5), -3, true],
  ['a door ahead, at a game table', door(-3), 4, true, {}],
])('E takes the seat: %s', (_, thing, seatZ, takesSeat, tableFocus) => {
  // An unturned camera looks towards negative z, so -3 is ahead and 5 is behind.
  const camera = new PerspectiveCamera(60, 1.5);
  camera.position.set(0, 1.5, 0);
  // Brings the camera's matrices up to date with its new position, as no renderer does it here.
  camera.updateMatrixWorld();
  const state = {
    camera,
    options: {},
    container: { clientWidth: 900, clientHeight: 600 },
    self: { x: 0, z: 0, seat: null },
    pending: null,
    tableFocus,
    layout: { seats: [[0, seatZ]], ground: () => 0 },
  } as unknown as SceneState;
  const seats = { nearest: () => 0 } as unknown as Seats;
  const prompt = createSeatPrompt(state, seats, { isCoveredBy: () => false });
  prompt.update(thing, 0);
  expect(prompt.offersSeat).toBe(takesSeat);
});
