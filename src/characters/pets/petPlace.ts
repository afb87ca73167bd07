import type { Vector3 } from 'three';

/** Where a pet stands in the room. A heading of 0 looks along +z, a quarter turn along +x. */
export interface PetPlace {
  position: Vector3;
  heading: number;
}

/** Longest time that one frame may move a pet by: after a pause it would leap. */
export const LONGEST_STEP = 0.05;

export const headingTo = (from: { x: number; z: number }, to: { x: number; z: number }): number =>
  Math.atan2(to.x - from.x, to.z - from.z);

export const floorDistance = (from: { x: number; z: number }, to: { x: number; z: number }): number =>
  Math.hypot(to.x - from.x, to.z - from.z);

/** The same turn by the shorter way round. */
export const shortWay = (turn: number): number => Math.atan2(Math.sin(turn), Math.cos(turn));

/** Turns a pet toward a heading by a share of what is left. */
export function turnToward(place: PetPlace, heading: number, share: number): void {
  place.heading += shortWay(heading - place.heading) * Math.min(1, share);
}

/** Moves a pet over the floor, at most as far as the goal. */
export function stepToward({ position }: PetPlace, goal: Vector3, length: number): void {
  const distance = floorDistance(position, goal);
  if (distance < 1e-6) return;
  const share = Math.min(1, length / distance);
  position.x += (goal.x - position.x) * share;
  position.z += (goal.z - position.z) * share;
}
