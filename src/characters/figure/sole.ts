import { clamp } from '@/core/numbers';

/** How a foot rolls over the floor, by its pitch in radians: positive ones raise the heel. */
export interface Sole {
  /** Height of the ankle while the lowest point of the shoe touches the floor. */
  height(pitch: number): number;
  /** How far the ankle has come ahead since the foot lay flat. */
  advance(pitch: number): number;
}

const [LOWEST, HIGHEST, STEP] = [-0.8, 1.4, 0.05];

/** From the points of a shoe, seen from its side and measured from the ankle. */
export function soleOf(points: readonly (readonly [ahead: number, up: number])[]): Sole {
  const heights: number[] = [];
  for (let pitch = LOWEST; pitch < HIGHEST + STEP / 2; pitch += STEP) {
    const [sin, cos] = [Math.sin(pitch), Math.cos(pitch)];
    heights.push(points.reduce((most, [ahead, up]) => Math.max(most, ahead * sin - up * cos), 0));
  }
  // What rolls without sliding moves on by its height over the floor, for each radian.
  const advances = [0];
  for (let i = 1; i < heights.length; i++)
    advances.push(
      (advances[i - 1] as number) + (STEP * ((heights[i - 1] as number) + (heights[i] as number))) / 2,
    );
  const read = (table: number[], pitch: number) => {
    const at = clamp((pitch - LOWEST) / STEP, 0, table.length - 1.001);
    const i = Math.floor(at);
    return (table[i] as number) * (1 - at + i) + (table[i + 1] as number) * (at - i);
  };
  const flat = read(advances, 0);
  return {
    height: (pitch) => read(heights, pitch),
    advance: (pitch) => read(advances, pitch) - flat,
  };
}
