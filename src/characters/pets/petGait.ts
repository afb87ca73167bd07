import type { Vector3 } from 'three';
import type { PetBody } from '../figure/characterArt';
import {
  floorDistance,
  headingTo,
  LONGEST_STEP,
  type PetPlace,
  shortWay,
  stepToward,
  turnToward,
} from './petPlace';

/** Brings a pet a frame nearer to its goal, and moves its legs. */
interface PetGait {
  /** `owner` is whom it looks at when it has arrived; `pose` is for when it stands. Returns whether it is on its way. */
  step(place: PetPlace, goal: Vector3, owner: Vector3, size: number, dt: number, pose?: 'sit'): boolean;
  halt(): void;
}

/** For pets with a model: their paws show every jerk, so they speed up, slow down and turn in curves. */
export function createSmoothGait(pet: PetBody): PetGait {
  let speed = 0;
  let moving = false;
  let running = false;
  return {
    step(place, goal, _owner, size, dt, pose) {
      const time = Math.min(dt, LONGEST_STEP);
      const distance = floorDistance(place.position, goal);
      // Apart, so that a pet at the border doesn't start and stop all the time.
      if (distance > 0.2 * size) moving = true;
      else if (distance < 0.045 * size) moving = false;
      if (distance > 0.9 * size) running = true;
      else if (distance < 0.5 * size) running = false;

      const turn = shortWay(headingTo(place.position, goal) - place.heading);
      if (moving) place.heading += Math.max(-5 * time, Math.min(5 * time, turn));

      const left = Math.max(0, distance - 0.025 * size);
      const fastest = Math.min(running ? 2.8 : 0.55 * size, 1.5 * left);
      const wanted = moving ? fastest * Math.max(0, Math.cos(turn)) : 0;
      speed += (wanted - speed) * (1 - Math.exp(-7 * time));
      const length = Math.min(left, speed * time);
      stepToward(place, goal, length);
      const pace = time > 0 ? length / time : 0;
      pet.update(time, pace > 0.025 * size, running, pace / size, pose);
      return moving;
    },
    halt() {
      speed = 0;
      moving = false;
      running = false;
    },
  };
}

/** For pets of simple solids: they scurry. */
export function createScurry(pet: PetBody): PetGait {
  return {
    step(place, goal, owner, _size, dt) {
      const distance = floorDistance(place.position, goal);
      const moving = distance > 0.08;
      const running = distance > 1.5;
      if (moving) {
        turnToward(place, headingTo(place.position, goal), 8 * dt);
        stepToward(place, goal, dt * (running ? 4.5 : 2.6));
      } else turnToward(place, headingTo(place.position, owner), 3 * dt);
      pet.update(dt, moving, running);
      return moving;
    },
    halt() {},
  };
}
