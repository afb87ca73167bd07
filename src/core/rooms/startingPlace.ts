import { ROOM_LAYOUTS, type WorldTheme } from './roomLayouts';
import type { FloorPoint } from './seatLayout';

const APART = 0.9;
const STEPS = [0, -APART, APART];
const GRID = STEPS.flatMap((dz) => STEPS.map((dx) => ({ dx, dz })));

/** Where somebody who arrives stands: the place of the nine that is farthest from the others, looking into the room. */
export function startingPlace(
  theme: WorldTheme,
  others: readonly FloorPoint[],
): FloorPoint & { heading: number } {
  const { start } = ROOM_LAYOUTS[theme];
  const room = ({ x, z }: FloorPoint) =>
    Math.min(APART, ...others.map((other) => Math.hypot(other.x - x, other.z - z)));
  const places = GRID.map(({ dx, dz }) => ({ x: start.x + dx, z: start.z + dz }));
  const free = places.reduce((best, place) => (room(place) > room(best) + 0.01 ? place : best));
  return { ...free, heading: Math.atan2(-free.x, -free.z) };
}
