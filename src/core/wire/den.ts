/**
 * A Den as it is stored. Metres from the middle of the room: x to the east, z to the south. Turns are quarter turns;
 * 0 faces south. Colours are `#` and six hexadecimal digits. What is left out or null has its usual value.
 */
export interface DenLayout {
  /** The ready-made Den that was applied last. */
  preset: string;
  wall: string;
  floor: string;
  mood: string;
  view: string;
  weather?: string | null;
  /** Length of a side. */
  size?: number | null;
  /** Photos of the room hang on boards of their own, no longer on one that nobody placed. */
  photoBoardInitialized?: boolean | null;
  /** Seats, tables and clicks count by place in this list. */
  items: DenItem[];
  tvColor?: string | null;
  windowPlantPotColor?: string | null;
  floorStyle?: string | null;
  wallStyle?: string | null;
  ceilingStyle?: string | null;
  ceilingColor?: string | null;
  windows?: DenWindow[] | null;
  pendant?: PendantLamp | null;
  /** Inner walls and doorways. */
  walls?: DenWall[] | null;
  tv?: TvPlacement | null;
}

export interface DenItem {
  type: string;
  x: number;
  z: number;
  rot: number;
  color?: string | null;
  cushionColor?: string | null;
  potColor?: string | null;
  /** A file that was uploaded here. */
  imageUrl?: string | null;
  imageCrop?: ImageCrop | null;
  pins?: PhotoPin[] | null;
  text?: string | null;
  textColor?: string | null;
  accentColor?: string | null;
  frameColor?: string | null;
  variant?: string | null;
  /** The day on which a growing plant was placed, as YYYY-MM-DD. */
  planted?: string | null;
  brightness?: number | null;
  /** Metres above where such a piece usually hangs. */
  heightOffset?: number | null;
  slots?: (ShelfSlot | null)[] | null;
}

/** Which part of a picture shows in its frame. */
export interface ImageCrop {
  fit: 'contain' | 'cover';
  zoom: number;
  /** From -1, the left or upper end, to 1. */
  x: number;
  y: number;
}

export interface PhotoPin {
  imageUrl: string;
  caption?: string | null;
  imageCrop?: ImageCrop | null;
}

export interface ShelfSlot {
  prop: string;
  label?: string | null;
  color?: string | null;
  imageUrl?: string | null;
  imageCrop?: ImageCrop | null;
}

export type WallSide = 'S' | 'N' | 'E' | 'W';

export interface DenWindow {
  /** Its middle, along the wall. */
  x: number;
  w: number;
  /** South when left out. */
  wall?: WallSide | null;
}

export interface DenWall {
  x1: number;
  z1: number;
  x2: number;
  z2: number;
  /** A way through. */
  door?: boolean | null;
  style?: string | null;
  color?: string | null;
  doorColor?: string | null;
}

export interface PendantLamp {
  x: number;
  z: number;
  hidden?: boolean | null;
  brightness?: number | null;
}

export interface TvPlacement {
  x: number;
  z: number;
  rot: number;
}
