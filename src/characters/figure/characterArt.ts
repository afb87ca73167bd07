import type { Group, Object3D, Sprite, Vector3Like } from 'three';
import type { EmoteId } from '@/core/characters/emotes';

export type FigureMode = 'idle' | 'walk' | 'sit';

export interface CharacterCreateOptions {
  /** The person uses the personal tablet of a 3D room. */
  tablet?: boolean;
  /** Metres; on a pedestal of that size the pet circles instead of following its owner through a room. */
  petStageRadius?: number;
}

/** Where a pet sits or lies while its owner is seated. */
export interface PetRestSpot {
  x: number;
  y: number;
  z: number;
  heading: number;
  pose: 'sit' | 'lie';
  /** Where it jumps down to. */
  exit?: { x: number; y: number; z: number };
}

/** A figure with an aura, a trail or a pet has these as well. */
interface CharacterExtras {
  readonly petTag: Sprite | null;
  petTrick(kind: string): void;
  /** Sends the pet to another person; null calls it back. */
  setPetFollow(position: Vector3Like | null): void;
  /** Hides all but the pet, for who looks through the figure's eyes. */
  setBodyHidden(hidden: boolean): void;
  setPetRest(spot: PetRestSpot | null): void;
}

/** One built figure. It stands on its root's origin and faces +z; whoever shows it owns place and turn of the root. */
export interface CharacterArt extends Partial<CharacterExtras> {
  readonly object: Group;
  /** Settles when there is something to see; absent when that is at once. */
  readonly ready?: Promise<void>;
  /** The model of the look didn't come, and a classic figure stands in for it. */
  readonly isStandIn?: boolean;
  /** Standing height above the usual 1.8 m. */
  readonly labelOffset?: number;
  /** How much nearer its head is to the floor, or to the seat, when it sits. */
  readonly seatedDrop?: number;
  /**
   * Once for each drawn frame; `dt` in seconds. `walked` is how many metres the figure has come since the last one, so that
   * its feet stay where they land; without it, it walks on the spot.
   */
  animate(mode: FigureMode, dt: number, walked?: number): void;
  /** False for what is no emote. */
  emote(id: EmoteId | (string & {})): boolean;
  /** Turns the head on top of every later pose; positive pitch looks up. */
  look?(yaw: number, pitch: number): void;
  dispose(): void;
}

/** A pet on its own, standing on its origin and facing +z. Whoever shows it owns its place, turn and size. */
export interface PetBody {
  readonly object: Group;
  /** The dark spot under it, which stays on the floor while the pet hops. */
  readonly shadow?: Object3D;
  /** Settles when the pet can be seen; at once for pets without a model. */
  readonly ready?: Promise<void>;
  /** It walks by clips of its own, and needs no hops. */
  readonly realistic?: boolean;
  /** `speed` in its own sizes a second. */
  update(dt: number, moving: boolean, running: boolean, speed?: number, pose?: 'sit' | 'lie'): void;
  dispose(): void;
}

/** Draws figures for one 3D view, which disposes of its figures first and of the kit last. */
export interface CharacterArtKit {
  /** Takes any value as appearance: what isn't usable gets the default look. */
  create(appearance?: unknown, options?: CharacterCreateOptions): CharacterArt;
  /** Fetches what `create` needs for a figure; null when it is here. Only for kits that load what is worn. */
  prepare(appearance?: unknown): Promise<void> | null;
  /** Nothing for "no pet". */
  pet(kind: number, colour: string): PetBody | null;
  dispose(): void;
}
