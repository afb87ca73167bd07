import type { Box3, PerspectiveCamera, Scene, Sphere } from 'three';
import type { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { isWorldTheme } from '@/core/rooms/roomLayouts';
import type { SeatLayout } from '@/core/rooms/seatLayout';
import type { RoomAvatar } from '@/core/wire/lounge';
import type { RoomTheme } from '@/core/wire/servers';
import type { SceneSession } from '../session/sceneSession';
import type { RoomView, TableFocus, VisitSceneOptions } from './visitScene';
import type { FloorBlock } from './walking/floorBlocks';

/** `Plain` stands for all themes that only newer servers know. */
export type SceneTheme = Exclude<RoomTheme, 'None'> | 'Plain';

export function sceneThemeOf(theme: RoomTheme): SceneTheme {
  if (theme === 'None') return 'Lounge';
  return theme === 'Den' || isWorldTheme(theme) ? theme : 'Plain';
}

/** What the parts of one drawn room share. */
export interface SceneState {
  readonly options: VisitSceneOptions;
  readonly session: SceneSession;
  readonly theme: SceneTheme;
  readonly container: HTMLElement;
  readonly canvas: HTMLCanvasElement;
  readonly scene: Scene;
  readonly camera: PerspectiveCamera;
  readonly controls: OrbitControls;
  layout: SeatLayout;
  /** Half the side of the Den; 6 elsewhere. */
  halfSize: number;
  blocks: FloorBlock[];
  /** The camera stays in front of these. */
  crowns: readonly Sphere[];
  /** The camera stays before these too: a Den's inner walls, without the doors that stand open. */
  walls: readonly Box3[];
  disposed: boolean;
  inputEnabled: boolean;
  view: RoomView;
  firstPerson: boolean;
  /** The television fills the view. */
  screenFocus: boolean;
  tableFocus: TableFocus | null;
  /** The person's own avatar, moved here at once and told to the server after. */
  self: RoomAvatar | null;
  /** Whether it sat in the last frame. */
  seated: boolean;
  /** A seat to take or leave, until the server answered. */
  pending: SeatRequest | null;
  keys: Set<string>;
  /** Alt gave the pointer back to the page. */
  cursorFreed: boolean;
}

interface SeatRequest {
  pose: RoomAvatar;
  sent: boolean;
}

/** The person looks through their avatar's eyes. */
export const throughOwnEyes = ({ firstPerson, view, screenFocus, tableFocus }: SceneState): boolean =>
  firstPerson && view === 'follow' && !screenFocus && !tableFocus;

export const groundAt = ({ layout }: SceneState, x: number, z: number): number => layout.ground?.(x, z) ?? 0;

const SAME_PLACE_METRES = 0.05;

/**
 * The seat of a person; none when this room doesn't have it, as right after a change of rooms. A Den that is being
 * furnished may count its seats in another way than the server: then it is the one where they are.
 */
export function seatOf(
  { layout: { seats } }: SceneState,
  { seat, x, z }: Pick<RoomAvatar, 'seat' | 'x' | 'z'>,
): number | null {
  if (seat === null) return null;
  const isHere = (at: (typeof seats)[number] | undefined) =>
    at !== undefined && Math.hypot(at[0] - x, at[1] - z) < SAME_PLACE_METRES;
  const own = seats[seat];
  const found = isHere(own) ? seat : seats.findIndex(isHere);
  if (found >= 0) return found;
  return own ? seat : null;
}
