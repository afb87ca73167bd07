import type { Object3D } from 'three';
import type { Usable } from '../seats/seatPrompt';

/** What a Den adds to a room: things to use, doors, walls that hide people. Other rooms have none of it. */
export interface DenHooks {
  /** What the person can use from where they stand. */
  usable(): (Usable & { use(): void }) | null;
  /** Uses the thing that was clicked, if it is one. */
  click(object: Object3D): boolean;
  /** What hovering says about a thing; empty for most. */
  tip(object: Object3D): string;
  /** Whether a wall stands between the camera and a point of the floor. */
  isHidden(x: number, z: number): boolean;
}

export const NO_DEN: DenHooks = {
  usable: () => null,
  click: () => false,
  tip: () => '',
  isHidden: () => false,
};
