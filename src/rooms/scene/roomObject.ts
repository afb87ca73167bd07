import type { Group, Scene } from 'three';

/** A built room. It puts its collision boxes into the group it is given, before it returns. */
export interface RoomObject {
  /** Settles when its pictures and models are there. */
  ready: Promise<void>;
  /** The camera looks from above, or from among the people again. */
  setOverview(on: boolean): void;
  /** Once for each drawn frame, with the frame's time in milliseconds. */
  update?(time: number): void;
  dispose(): void;
}

export type BuildRoom = (scene: Scene, colliders: Group) => RoomObject;
