import * as v from 'valibot';

/**
 * A Den as it is stored. Metres from the middle of the room: x to the east, z to the south. Turns are quarter turns;
 * 0 faces south. Colours are `#` and six hexadecimal digits. What is left out or null has its usual value.
 *
 * This says which fields there are, and drops all others. What they may hold, and how the parts of a room go together,
 * is for `validateDen` to judge.
 */

const text = v.nullish(v.string());
const amount = v.nullish(v.number());
const flag = v.nullish(v.boolean());

/** Which part of a picture shows in its frame. */
const imageCrop = v.object({
  fit: v.picklist(['contain', 'cover']),
  zoom: v.number(),
  /** From -1, the left or upper end, to 1. */
  x: v.number(),
  y: v.number(),
});

const photoPin = v.object({
  imageUrl: v.string(),
  caption: text,
  imageCrop: v.nullish(imageCrop),
});

const shelfSlot = v.object({
  prop: v.string(),
  label: text,
  color: text,
  imageUrl: text,
  imageCrop: v.nullish(imageCrop),
});

const denItem = v.object({
  type: v.string(),
  x: v.number(),
  z: v.number(),
  rot: v.number(),
  color: text,
  cushionColor: text,
  potColor: text,
  /** A file that was uploaded here. */
  imageUrl: text,
  imageCrop: v.nullish(imageCrop),
  pins: v.nullish(v.array(photoPin)),
  text,
  textColor: text,
  accentColor: text,
  frameColor: text,
  variant: text,
  /** The day on which a growing plant was placed, as YYYY-MM-DD. */
  planted: text,
  brightness: amount,
  /** Metres above where such a piece usually hangs. */
  heightOffset: amount,
  slots: v.nullish(v.array(v.nullable(shelfSlot))),
});

const wallSide = v.picklist(['S', 'N', 'E', 'W']);

const denWindow = v.object({
  /** Its middle, along the wall. */
  x: v.number(),
  w: v.number(),
  /** South when left out. */
  wall: v.nullish(wallSide),
});

const denWall = v.object({
  x1: v.number(),
  z1: v.number(),
  x2: v.number(),
  z2: v.number(),
  /** A way through. */
  door: flag,
  style: text,
  color: text,
  doorColor: text,
});

const pendantLamp = v.object({
  x: v.number(),
  z: v.number(),
  hidden: flag,
  brightness: amount,
});

const tvPlacement = v.object({ x: v.number(), z: v.number(), rot: v.number() });

const layout = v.object({
  /** Grows with each change on the server, which refuses work on an older one. Without it, none is too old. */
  revision: amount,
  /** The ready-made Den that was applied last. */
  preset: v.string(),
  wall: v.string(),
  floor: v.string(),
  mood: v.string(),
  view: v.string(),
  weather: text,
  /** Length of a side. */
  size: amount,
  /** Photos of the room hang on boards of their own, no longer on one that nobody placed. */
  photoBoardInitialized: flag,
  /** Seats, tables and clicks count by place in this list. */
  items: v.array(denItem),
  tvColor: text,
  windowPlantPotColor: text,
  floorStyle: text,
  wallStyle: text,
  ceilingStyle: text,
  ceilingColor: text,
  windows: v.nullish(v.array(denWindow)),
  pendant: v.nullish(pendantLamp),
  /** Inner walls and doorways. */
  walls: v.nullish(v.array(denWall)),
  tv: v.nullish(tvPlacement),
});

export const denLayout = v.config(layout, { message: 'This Den can’t be saved: an item can’t be read.' });

export type DenLayout = v.InferOutput<typeof layout>;
export type DenItem = v.InferOutput<typeof denItem>;
export type ImageCrop = v.InferOutput<typeof imageCrop>;
export type PhotoPin = v.InferOutput<typeof photoPin>;
export type ShelfSlot = v.InferOutput<typeof shelfSlot>;
export type WallSide = v.InferOutput<typeof wallSide>;
export type DenWindow = v.InferOutput<typeof denWindow>;
export type DenWall = v.InferOutput<typeof denWall>;
export type PendantLamp = v.InferOutput<typeof pendantLamp>;
export type TvPlacement = v.InferOutput<typeof tvPlacement>;
