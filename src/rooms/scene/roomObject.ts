import type { Material, Mesh, Object3D, Scene, Sphere } from 'three';
import type { Reflector } from 'three/addons/objects/Reflector.js';
import type { DenEffectKind } from '@/core/wire/lounge';
import type { GameActivityGroup, ShownDen } from './visitScene';

/** A built room. */
export interface RoomObject {
  /** Settles when its pictures and models are there. */
  ready: Promise<unknown>;
  /** Sheets of what it will be made of by then, and what waits to be made of it. */
  rehearsal?: { samples: readonly Mesh[]; waiting: ReadonlySet<Object3D>; root: Object3D };
  /** The camera looks from above, or from among the people again. */
  setOverview(on: boolean): void;
  /** Once for each drawn frame, with the frame's time in milliseconds. */
  update?(time: number): void;
  setGameActivities?(groups: GameActivityGroup[]): void;
  /** What would fill the picture of a camera within: crowns of trees. */
  crowns?: readonly Sphere[];
  /** The graphics card forgot everything: paint again what was drawn into a picture, as mirrors are. */
  redraw?(): void;
  dispose(): void;
}

/** The server that the room belongs to, for signs and pictures on its walls. */
export interface RoomServer {
  name?: string;
  iconUrl?: string;
  bannerUrl?: string;
}

/**
 * Builds a room into the scene. Its colliders, boxes that are turned about the vertical at most, are in their group
 * when the answer arrives: people walk by them from then on. May take several frames, so that the page stays alive.
 */
export type BuildRoom = (
  scene: Scene,
  colliders: Object3D,
  server: RoomServer,
) => RoomObject | Promise<RoomObject>;

/** A mirror shows its plain surface until the scene has frames to spare for the reflection. */
export interface MirrorRig {
  reflector: Reflector;
  fallback: Object3D;
}

/** What the builder says of the things that the pointer can meet. */
export interface DenTags {
  denMemories?: boolean;
  /** The board's place among the Den's items; the room's own photos have none. */
  denBoard?: number;
  denAction?: { action: string; index: number };
  denMusic?: boolean;
  denJukebox?: boolean;
  denDashboard?: boolean;
  denDoor?: number;
}

export interface DenRoomObject extends RoomObject {
  /** Shows the Den as it is now, at the cost of what differs. Fails when a part can't be built; all then stays. */
  setDen(den: ShownDen): void;
  /** A picture was drawn. */
  drawn(): void;
  /** Answers true when a door that blocks the way came or went. The viewer decides which way a door swings. */
  setDoors(closed: ReadonlySet<number>, animate: boolean, viewer?: { x: number; z: number }): boolean;
  setDashboard(text: string, canOpen: boolean): void;
  setMusicPlaying(on: boolean): void;
  setSoundsEnabled(on: boolean): void;
  effect(kind: DenEffectKind, index: number): void;
  mirrors: MirrorRig[];
  /** Makes a lit material take the light of this room, for what others put into it. */
  dress<T extends Material>(material: T): T;
  /** Simple shapes for all that can be clicked, with their `DenTags`, and for what hides them. */
  targets: readonly Object3D[];
}

/** Adds a root object named `den`, and keeps the colliders up to date. */
export type BuildDenRoom = (
  scene: Scene,
  colliders: Object3D,
  den: ShownDen,
  onStatus?: (text: string) => void,
) => DenRoomObject;
