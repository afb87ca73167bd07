import type { Vector3, Vector3Like } from 'three';

interface PetObstacle {
  min: Vector3Like;
  max: Vector3Like;
}

/** Metres that pets keep from furniture. */
const OBSTACLE_MARGIN = 0.3;
/** Pets walk over rugs and the like. */
const LOWEST_OBSTACLE = 0.15;

let obstacles: readonly PetObstacle[] = [];

/** The furniture that pets keep out of, as boxes in the room. One list for all pets: people are in one room at a time. */
export function setPetObstacles(boxes: readonly PetObstacle[]): void {
  obstacles = boxes;
}

/** Moves a point that is inside a piece of furniture to its nearest side. */
export function pushOutOfObstacles(point: Vector3): void {
  for (const { min, max } of obstacles) {
    if (max.y < LOWEST_OBSTACLE || point.y > max.y) continue;
    const left = point.x - (min.x - OBSTACLE_MARGIN);
    const right = max.x + OBSTACLE_MARGIN - point.x;
    const back = point.z - (min.z - OBSTACLE_MARGIN);
    const front = max.z + OBSTACLE_MARGIN - point.z;
    const nearest = Math.min(left, right, back, front);
    if (nearest <= 0) continue;
    if (nearest === left) point.x -= left;
    else if (nearest === right) point.x += right;
    else if (nearest === back) point.z -= back;
    else point.z += front;
  }
}
