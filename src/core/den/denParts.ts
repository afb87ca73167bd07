import type { DenLayout, DenWall, DenWindow, PendantLamp, TvPlacement } from '@/core/wire/den';

/** The parts of a Den with their usual values filled in. */

export const DEN_SIZES: readonly number[] = [12, 14, 16, 18, 20, 22, 24];
export const DEFAULT_DEN_SIZE = 12;

export const denHalfSize = ({ size }: Pick<DenLayout, 'size'>): number => (size ?? DEFAULT_DEN_SIZE) / 2;

/** How far from the middle the centre of a piece may be. */
export const itemLimit = (half: number): number => half - 0.1;
/** A game table needs room for its chairs. */
export const gameTableLimit = (half: number): number => half - 1.6;
export const limitOf = (type: string, half: number): number =>
  type === 'gameTable' ? gameTableLimit(half) : itemLimit(half);

export const DEFAULT_WINDOWS: readonly DenWindow[] = [
  { x: -3, w: 2.2, wall: 'S' },
  { x: 3, w: 2.2, wall: 'S' },
];
export const DEFAULT_PENDANT: Readonly<PendantLamp> = { x: 0, z: -1.2 };

export type PlacedWindow = DenWindow &
  Required<Pick<DenWindow, 'wall'>> & { wall: NonNullable<DenWindow['wall']> };

/** Wall by wall, and along each. */
export const denWindows = ({ windows }: Pick<DenLayout, 'windows'>): PlacedWindow[] =>
  (windows ?? DEFAULT_WINDOWS)
    .map((window) => ({ ...window, wall: window.wall ?? 'S' }))
    .sort((a, b) => a.wall.localeCompare(b.wall) || a.x - b.x);

export const denPendant = ({ pendant }: Pick<DenLayout, 'pendant'>): PendantLamp =>
  pendant ?? DEFAULT_PENDANT;

/** In the middle of the north wall until somebody moves it. */
export const denTvPlacement = (den: Pick<DenLayout, 'tv' | 'size'>): TvPlacement =>
  den.tv ?? { x: 0, z: -(denHalfSize(den) - 0.15), rot: 0 };

/** Whether the room hangs its photos on a board that nobody placed, as it does until its owner first furnishes it. */
export const hasOwnPhotoBoard = ({ photoBoardInitialized, items }: DenLayout): boolean =>
  !photoBoardInitialized && !items.some(({ type }) => type === 'photoBoard');

/** Whether there is a door in the doorway. */
export const isDoorWall = ({ door, style }: DenWall): boolean => !!door && !!style && style !== 'open';

export const wallLength = ({ x1, z1, x2, z2 }: DenWall): number => Math.abs(x2 - x1) + Math.abs(z2 - z1);

/** The doors, which all stand closed until somebody opens one; by place among the walls. */
export const closedDoorWalls = ({ walls }: Pick<DenLayout, 'walls'>): ReadonlySet<number> =>
  new Set((walls ?? []).flatMap((wall, index) => (isDoorWall(wall) ? [index] : [])));
