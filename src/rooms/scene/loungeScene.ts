import type { Object3D, Ray } from 'three';
import type { DenEffectKind } from '@/core/wire/lounge';
import type { DenLayout } from '@/core/wire/rooms';
import type { RoomTheme } from '@/core/wire/servers';

export type RoomView = 'follow' | 'overview';

export interface SceneMember {
  displayName: string;
  speaking: boolean;
  muted: boolean;
  deafened: boolean;
  sharingScreen: boolean;
}

/** The offer to sit down, stand up or use something, where it belongs on the page. */
export interface SeatPrompt {
  text: string;
  x: number;
  y: number;
}

export interface CameraFeed {
  userId: string;
  stream: MediaStream;
}

/** People who play the same game now, as the Game Room's wall shows them. */
export interface GameActivityGroup {
  name: string;
  userIds: string[];
}

export type TableSound = 'move' | 'capture' | 'dice' | 'win' | 'lose';

/** What the camera frames while somebody plays at a table. */
export interface TableFocus {
  x: number;
  y: number;
  z: number;
  heading: number;
}

export interface TablePointer {
  click(ray: Ray): void;
  hover?(ray: Ray | null): void;
}

export interface LoungeSceneOptions<Session> {
  /** Its size is the picture's. */
  container: HTMLElement;
  session: Session;
  theme: RoomTheme;
  memberInfo(userId: string): SceneMember;
  onStatus(text: string): void;
  onSeatPrompt?(prompt: SeatPrompt | null): void;
  onViewChange?(view: RoomView): void;
  onHint?(text: string): void;
  onScreenFocusChange?(on: boolean): void;
  /** Where the television's controls go. */
  onTvAnchor?(anchor: { x: number; y: number; visible: boolean }): void;
  /** How loud the television is from here, 0 to 1. */
  onTvGain?(gain: number): void;
  serverIconUrl?: string;
  serverBannerUrl?: string;
  serverName?: string;
  onDashboardOpen?(): void;
  /** With the item's place in the Den; -1 for a board that shows the room's own photos. */
  onDenBoard?(index: number): void;
  onDenMusic?(): void;
  onDenAction?(action: string, index: number): void;
}

/** One drawn room, for as long as its visit and its theme last. */
export interface LoungeScene {
  /** The person under a point of the page. */
  pickAvatar(pageX: number, pageY: number): string | null;
  /** A JPEG of the view. */
  snapshot(): Promise<Blob>;
  /** Without a seat: the nearest free one, or up when sitting. */
  sitOrStand(seat?: number): void;
  /** Uses the thing of the Den that is offered now. */
  interact(): void;
  walkToSeat(seat: number): void;
  setView(view: RoomView): void;
  setFirstPerson(on: boolean): void;
  setSoundsEnabled(on: boolean): void;
  tableSound(kind: TableSound): void;
  fireDistance(distance: number): void;
  setCameraFeeds(feeds: CameraFeed[]): void;
  setGameActivities(groups: GameActivityGroup[]): void;
  setDen(den: DenLayout): void;
  setDenDashboard(text: string, canOpen: boolean): void;
  setDenMusic(on: boolean): void;
  denEffect(kind: DenEffectKind, index: number): void;
  setScreen(stream: MediaStream | null): void;
  setVideoElement(element: HTMLElement | null): void;
  /** The television fills the view. */
  setScreenFocus(on: boolean): void;
  showChat(userId: string, text: string): void;
  setTableFocus(focus: TableFocus | null): void;
  setTablePointer(pointer: TablePointer | null): void;
  addObject(object: Object3D): void;
  removeObject(object: Object3D): void;
  setNamedVisible(name: string, visible: boolean): void;
  /** The page's point for one of the room, or null behind the camera. */
  project(x: number, y: number, z: number): { x: number; y: number } | null;
  setInputEnabled(on: boolean): void;
  focus(): void;
  resumeMouseLook(): void;
  dispose(): void;
}
