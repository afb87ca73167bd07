import type { Material, Object3D, Raycaster } from 'three';
import type { Vec3 } from '@/core/three/vec3';
import type { DenLayout, PhotoPin } from '@/core/wire/den';
import type { DenEffectKind } from '@/core/wire/lounge';
import type { RoomTheme } from '@/core/wire/servers';
import type { SceneSession } from '../session/sceneSession';

export type RoomView = 'follow' | 'overview';

export interface SceneMember {
  displayName: string;
  speaking: boolean;
  muted: boolean;
  deafened: boolean;
  sharingScreen: boolean;
}

/** What can be done here and now. All points are pixels of the container. */
export interface SeatPrompt {
  /** `none` when there is only something to use. */
  action: 'sit' | 'lie' | 'stand' | 'none';
  x: number;
  y: number;
  /** A thing of the Den within reach. */
  use?: { label: string; x: number; y: number; key: 'F' | 'E' };
}

/** People who play the same game now, as the Game Room's wall shows them. */
export interface GameActivityGroup {
  game: string;
  players: { name: string; color?: string }[];
}

export type TableSound = 'move' | 'capture' | 'start' | 'win' | 'lose' | 'draw' | 'end';

/** From where somebody at a game table looks at it. */
export interface TableFocus {
  target: Vec3;
  position: Vec3;
}

/** Answers true when the game took the event; a click then does nothing else, and hovering shows a hand. */
export type TablePointer = (ray: Raycaster, kind: 'click' | 'hover') => boolean;

/** What a Den's room is built from. Any change makes another object. */
export interface ShownDen {
  readonly layout: DenLayout;
  /** Photographs of the room, for Dens that have no board of their own yet. */
  readonly photos: readonly PhotoPin[];
}

export interface VisitSceneOptions {
  /** Its size is the picture's. */
  container: HTMLElement;
  session: SceneSession;
  theme: RoomTheme;
  /** The theme `Den` needs it. */
  den?: ShownDen;
  memberInfo(userId: string): SceneMember;
  onStatus(text: string): void;
  /** The room can be seen from now on; also when parts of it are missing. */
  onReady?(): void;
  onSeatPrompt?(prompt: SeatPrompt | null): void;
  onViewChange?(view: RoomView): void;
  onHint?(text: string): void;
  onScreenFocusChange?(on: boolean): void;
  /** Where the television's controls go; for each drawn frame. */
  onTvAnchor?(anchor: { x: number; y: number; visible: boolean }): void;
  /** How loud the television is from here, 0 to 1; for each drawn frame. */
  onTvGain?(gain: number): void;
  serverIconUrl?: string;
  serverBannerUrl?: string;
  serverName?: string;
  // What of a Den can be used: a missing one switches its things off.
  onDashboardOpen?(): void;
  /** With the board's place among the Den's items, or null for the room's own photos. */
  onDenBoard?(index: number | null): void;
  onDenMusic?(): void;
  onDenAction?(action: string, index: number): void;
}

/** One drawn room, for as long as its visit and its theme last. `createVisitScene` makes it. */
export interface VisitScene {
  /** Another person under a point of the page. */
  pickAvatar(pageX: number, pageY: number): string | null;
  /** A JPEG of the view; null when the canvas can't give one. */
  snapshot(): Promise<Blob | null>;
  /** Without a seat: the nearest free one, or up when sitting. */
  sitOrStand(seat?: number): void;
  /** Uses the thing of the Den that is offered now. */
  interact(): void;
  walkToSeat(seat: number): void;
  /** From one seat over to another, as round a table. */
  changeSeat(seat: number): void;
  setView(view: RoomView): void;
  setFirstPerson(on: boolean): void;
  setSoundsEnabled(on: boolean): void;
  tableSound(kind: TableSound): void;
  fireDistance(distance: number): void;
  /** Camera pictures by user id, shown over their heads. */
  setCameraFeeds(feeds: ReadonlyMap<string, MediaStream>): void;
  setGameActivities(groups: GameActivityGroup[]): void;
  /** `isDraft` while its owner decorates: it isn't saved yet, and doors and effects of others don't fit it. */
  setDen(den: ShownDen, isDraft?: boolean): void;
  setDenDashboard(text: string, canOpen: boolean): void;
  setDenMusic(on: boolean): void;
  denEffect(kind: DenEffectKind, index: number): void;
  setScreen(stream: MediaStream | null): void;
  /** Puts a page element on the television, laid out at 960 x 540 pixels. */
  setVideoElement(element: HTMLElement | null): void;
  /** The television fills the view. */
  setScreenFocus(on: boolean): void;
  /** Answers whether the words can be seen from here. */
  showChat(userId: string, text: string): boolean;
  setTableFocus(focus: TableFocus | null): void;
  setTablePointer(pointer: TablePointer | null): void;
  /** Makes a material of an added object take the room's light, where a room has its own. */
  dress<T extends Material>(material: T): T;
  addObject(object: Object3D): void;
  removeObject(object: Object3D): void;
  /** Also holds for what has yet to be built. */
  setNamedVisible(name: string, visible: boolean): void;
  /** The canvas pixel for a point of the room, or null behind the camera. */
  project(x: number, y: number, z: number): { x: number; y: number } | null;
  setInputEnabled(on: boolean): void;
  focus(): void;
  resumeMouseLook(): void;
  dispose(): void;
}
