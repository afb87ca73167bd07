import type { Object3D, Vector3Like } from 'three';
import type { FigureMode, PetRestSpot } from '../characterArt';

/** A pet on its way through a room or round a pedestal. The owner's effects carry it along and drive it. */
export interface PetFollower {
  /** The pet's root. Its world matrix is set by `update`, never by its parent. */
  readonly object: Object3D;
  /** Places and moves the pet, once for each frame, after its owner moved. `clock` is the seconds that effects run by. */
  update(mode: FigureMode, dt: number, clock: number): void;
  trick(kind: string): void;
  /** Sends it to another person; null calls it back. */
  follow(position: Vector3Like | null): void;
  rest(spot: PetRestSpot | null): void;
  /** Frees the pet as well. */
  dispose(): void;
}
