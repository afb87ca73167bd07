/*
 * Turns held keys, or the way to a chosen seat, into steps of the person's own avatar, and the
 * distance covered into footsteps. The returned function is called with the time passed; it lets
 * `walk` change `state.self` in place and gets back how far that went. Keys win over the guided
 * way, and nothing moves while a request is in `state.pending`, whose answer will set the place.
 */
import { Vector3 } from 'three';
import type { RoomSounds } from '../roomSounds';
import { type SceneState, seatOf } from '../sceneState';
import type { Seats } from '../seats/seats';
import { stepTo } from './floorBlocks';

const SPEED = 3;
const WALKER_RADIUS = 0.25;
const STRIDE_METRES = 1.15;
/** The middle of the indoor rooms has a carpet. */
const CARPET_METRES = 6.5;

interface Guide {
  seats: Seats;
  sounds: RoomSounds;
  /** Whoever walks off from the view above comes back down to their avatar. */
  comeDown(): void;
}

/** Moves the person's own avatar by the held keys, or to the seat they chose. */
export function createWalking(state: SceneState, { seats, sounds, comeDown }: Guide) {
  const { camera, controls, keys } = state;
  const ahead = new Vector3();
  let stride = 0;

  const held = (...codes: string[]) => (codes.some((code) => keys.has(code)) ? 1 : 0);

  /** Which way the keys point, seen from the camera; nothing when they cancel each other. */
  function wanted(): { x: number; z: number } | null {
    const across = held('KeyD', 'ArrowRight') - held('KeyA', 'ArrowLeft');
    const along = held('KeyW', 'ArrowUp') - held('KeyS', 'ArrowDown');
    if (!across && !along) return null;
    // The height is dropped before normalizing, so a steep camera gives the same direction as a
    // flat one. Looking straight down leaves a zero vector, and `wanted` then returns null.
    ahead.copy(controls.target).sub(camera.position).setY(0).normalize();
    // (-ahead.z, ahead.x) points to the right: looking along (0, -1), KeyD gives (1, 0).
    const [x, z] = [ahead.x * along - ahead.z * across, ahead.z * along + ahead.x * across];
    // Two keys at once give a length of √2; dividing by it keeps diagonal walking at the same
    // speed.
    const length = Math.hypot(x, z);
    return length ? { x: x / length, z: z / length } : null;
  }

  function walk(dt: number): number {
    const { self } = state;
    if (!self || !state.inputEnabled) return 0;
    const guided = state.pending ? null : seats.walkOn();
    const direction = wanted();
    if (state.pending || (!guided && !direction)) return 0;
    // Someone seated takes no step in this frame; a direction key only calls `sitOrStand`.
    if (seatOf(state, self) !== null) {
      if (direction) seats.sitOrStand();
      return 0;
    }
    if (state.view === 'overview') comeDown();
    // Copied before `self` changes, because the distance returned at the end is measured from
    // here.
    const { x, z } = self;
    if (direction) {
      seats.forgetWalk();
      const goal = { x: x + direction.x * SPEED * dt, z: z + direction.z * SPEED * dt };
      Object.assign(self, stepTo(state.blocks, self, goal, WALKER_RADIUS, state.layout.bounds));
      // Taken from the keys and not from the step, so the avatar faces where it is steered
      // whatever `stepTo` allows.
      self.heading = Math.atan2(direction.x, direction.z);
    } else if (guided) {
      const far = Math.hypot(guided.x - x, guided.z - z);
      // Capped at 1 so that the last step lands on the point: with 0.04 to go and a step of 0.06,
      // the share is 1, not 1.5.
      const share = Math.min(1, (SPEED * dt) / far);
      self.x += (guided.x - x) * share;
      self.z += (guided.z - z) * share;
      self.heading = Math.atan2(guided.x - x, guided.z - z);
    }
    return Math.hypot(self.x - x, self.z - z);
  }

  return (dt: number) => {
    const walked = walk(dt);
    if (walked <= 0.005) {
      // After a stop, the next footstep needs a full stride again.
      stride = 0;
      return;
    }
    stride += walked;
    if (stride < STRIDE_METRES) return;
    // Keeps the remainder, so the rhythm doesn't depend on the frame rate: 1.19 leaves 0.04 for
    // the next step.
    stride %= STRIDE_METRES;
    const { x = 0, z = 0 } = state.self ?? {};
    const carpet = Math.abs(x) < CARPET_METRES && Math.abs(z) < CARPET_METRES;
    sounds.step(1, state.theme !== 'Campfire' && carpet);
  };
}
