import type { DenItem, DenLayout, DenWall, DenWindow, ImageCrop, PendantLamp } from '@/core/wire/den';
import {
  DEFAULT_DEN_SIZE,
  DEN_SIZES,
  denHalfSize,
  isDoorWall,
  itemLimit,
  limitOf,
  wallLength,
} from './denParts';
import { kindOf } from './itemCatalog';
import {
  BRIGHTNESS_RANGE,
  FRAME_COLOR_KINDS,
  HEIGHT_OFFSET_RANGES,
  hasBrightness,
  IMAGE_ITEM_KINDS,
  RUG_KINDS,
  variantsOf,
} from './itemOptions';
import { DEN_PRESETS } from './presets';
import { SHELF_PROPS, slotCount } from './shelves';
import {
  CEILING_STYLES,
  DEN_MOODS,
  DEN_VIEWS,
  DEN_WEATHER,
  DOOR_STYLES,
  FLOOR_STYLES,
  WALL_SIDES,
  WALL_STYLES,
} from './styles';

/** The rules that a Den keeps, here before it is sent and on the server before it is stored. */

const HEX_COLOR = /^#[0-9a-f]{6}$/i;
const WALL_ART_IMAGE_PATH = /^\/api\/uploads\/[0-9a-f]{32}_[0-9a-f]{32}\.(jpg|png|webp)$/;
const MEMORY_IMAGE_PATH = /^\/api\/uploads\/[0-9a-f]{32}\.(jpe?g|png|webp)$/;

export const WINDOW_WIDTHS: readonly number[] = [1.2, 2.2, 3.2];
export const WINDOW_CORNER_MARGIN = 0.5;
export const MIN_WALL_LENGTH = 0.5;
export const MAX_DOOR_WIDTH = 2.5;
/** Drawing a fuller room takes whoever enters it several seconds. Rooms from before there was a limit stay valid. */
export const MAX_ITEMS = 400;
export const MAX_WINDOWS = 12;
export const MAX_WALLS = 80;
export const MAX_PINS = 12;
export const MAX_CAPTION = 80;
export const MAX_LABEL_TEXT = 40;
export const MAX_SLOT_LABEL = 24;
const MIN_WINDOW_GAP = 1.2;
/** Sums of decimal fractions miss their mark by less. */
const TINY = 0.000001;

type Check = (value: unknown) => boolean;

const isMissing: Check = (value) => value === undefined || value === null;
/** What is left out is right. */
const optional = (value: unknown, isRight: Check): boolean => isMissing(value) || isRight(value);
const isColor: Check = (value) => typeof value === 'string' && HEX_COLOR.test(value);
const isFlag: Check = (value) => typeof value === 'boolean';
const isKeyOf =
  (table: object): Check =>
  (value) =>
    typeof value === 'string' && Object.hasOwn(table, value);
const isWithin =
  (min: number, max: number): Check =>
  (value) =>
    Number.isFinite(value) && (value as number) >= min && (value as number) <= max;
const isTurn: Check = (value) => [0, 1, 2, 3].includes(value as number);
const isTextUpTo =
  (max: number): Check =>
  (value) =>
    typeof value === 'string' && value.length <= max;
const matches =
  (...patterns: RegExp[]): Check =>
  (value) =>
    typeof value === 'string' && patterns.some((pattern) => pattern.test(value));
const isBrightness = isWithin(BRIGHTNESS_RANGE.min, BRIGHTNESS_RANGE.max);
const isOnGrid = (value: number): boolean => Math.abs(2 * value - Math.round(2 * value)) < TINY;
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

export const isValidCrop = (crop: ImageCrop): boolean =>
  isRecord(crop) &&
  (crop.fit === 'contain' || crop.fit === 'cover') &&
  isWithin(1, 4)(crop.zoom) &&
  isWithin(-1, 1)(crop.x) &&
  isWithin(-1, 1)(crop.y);

const cropFits = (crop: unknown, imageUrl: unknown): boolean =>
  optional(crop, (given) => !isMissing(imageUrl) && isValidCrop(given as ImageCrop));

export function windowsInvalid(windows: readonly DenWindow[], half: number): boolean {
  if (!Array.isArray(windows) || windows.length > MAX_WINDOWS) return true;
  const fits = (window: DenWindow) =>
    isRecord(window) &&
    WINDOW_WIDTHS.includes(window.w) &&
    Number.isFinite(window.x) &&
    isOnGrid(window.x) &&
    optional(window.wall, isKeyOf(WALL_SIDES)) &&
    Math.abs(window.x) + window.w / 2 <= half - WINDOW_CORNER_MARGIN + TINY;
  if (!windows.every(fits)) return true;
  return windows.some((window, n) =>
    windows.some(
      (other, m) =>
        m > n &&
        (other.wall ?? 'S') === (window.wall ?? 'S') &&
        Math.abs(other.x - window.x) - (other.w + window.w) / 2 < MIN_WINDOW_GAP - TINY,
    ),
  );
}

export function wallInvalid(wall: DenWall, half: number): boolean {
  if (!isRecord(wall)) return true;
  const ends = [wall.x1, wall.z1, wall.x2, wall.z2];
  const isInside = (value: number) =>
    Number.isFinite(value) && isOnGrid(value) && Math.abs(value) <= half + TINY;
  if (!ends.every(isInside) || (wall.x1 === wall.x2) === (wall.z1 === wall.z2)) return true;
  const length = wallLength(wall);
  if (length < MIN_WALL_LENGTH || length > (wall.door === true ? MAX_DOOR_WIDTH : 2 * half)) return true;
  return !(
    optional(wall.door, isFlag) &&
    optional(wall.color, isColor) &&
    optional(wall.style, (style) => wall.door === true && isKeyOf(DOOR_STYLES)(style)) &&
    optional(wall.doorColor, (color) => isDoorWall(wall) && isColor(color))
  );
}

export function pendantInvalid(lamp: PendantLamp, half: number): boolean {
  const isInside = isWithin(-itemLimit(half), itemLimit(half));
  return !(
    isRecord(lamp) &&
    isInside(lamp.x) &&
    isInside(lamp.z) &&
    optional(lamp.hidden, isFlag) &&
    optional(lamp.brightness, isBrightness)
  );
}

const isPin: Check = (pin) =>
  isRecord(pin) &&
  matches(WALL_ART_IMAGE_PATH, MEMORY_IMAGE_PATH)(pin.imageUrl) &&
  optional(pin.caption, isTextUpTo(MAX_CAPTION)) &&
  cropFits(pin.imageCrop, pin.imageUrl);

const isSlot: Check = (slot) =>
  slot === null ||
  (isRecord(slot) &&
    isKeyOf(SHELF_PROPS)(slot.prop) &&
    optional(slot.label, isTextUpTo(MAX_SLOT_LABEL)) &&
    optional(slot.color, isColor) &&
    optional(slot.imageUrl, (url) => slot.prop === 'card' && matches(WALL_ART_IMAGE_PATH)(url)) &&
    cropFits(slot.imageCrop, slot.imageUrl));

const isListOf =
  (max: number, isEntry: Check): Check =>
  (value) =>
    Array.isArray(value) && value.length <= max && value.every((entry) => isEntry(entry));

const isDate: Check = (value) =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value) && !Number.isNaN(Date.parse(value));

const isLabel: Check = (value) => isTextUpTo(MAX_LABEL_TEXT)(value) && (value as string).trim() !== '';

/** The fields that only some kinds have: which, and what they may hold. */
const KIND_FIELDS: {
  [Field in keyof DenItem]?: { on(type: string): boolean; holds(value: unknown, item: DenItem): boolean };
} = {
  cushionColor: { on: (type) => ['sofa', 'windowSeat', 'bed'].includes(type), holds: isColor },
  potColor: { on: (type) => ['plant', 'tallPlant'].includes(type), holds: isColor },
  textColor: { on: (type) => type === 'wallLabel', holds: isColor },
  accentColor: { on: (type) => type === 'bed' || RUG_KINDS.includes(type), holds: isColor },
  frameColor: { on: (type) => FRAME_COLOR_KINDS.includes(type), holds: isColor },
  imageUrl: { on: (type) => IMAGE_ITEM_KINDS.includes(type), holds: matches(WALL_ART_IMAGE_PATH) },
  imageCrop: {
    on: (type) => IMAGE_ITEM_KINDS.includes(type),
    holds: (crop, { imageUrl }) => cropFits(crop, imageUrl),
  },
  pins: { on: (type) => type === 'photoBoard', holds: isListOf(MAX_PINS, isPin) },
  text: { on: (type) => type === 'wallLabel', holds: isLabel },
  variant: {
    on: (type) => !!variantsOf(type),
    holds: (value, { type }) => isKeyOf(variantsOf(type) ?? {})(value),
  },
  planted: { on: (type) => type === 'figTree', holds: isDate },
  brightness: { on: hasBrightness, holds: isBrightness },
  heightOffset: {
    on: (type) => Object.hasOwn(HEIGHT_OFFSET_RANGES, type),
    holds: (value, { type }) => {
      const range = HEIGHT_OFFSET_RANGES[type];
      return !!range && isWithin(range.min, range.max)(value);
    },
  },
  slots: {
    on: (type) => slotCount(type) > 0,
    holds: (value, { type }) => isListOf(slotCount(type), isSlot)(value),
  },
};

function isValidItem(item: DenItem, half: number): boolean {
  if (!isRecord(item) || typeof item.type !== 'string' || !kindOf(item.type)) return false;
  const limit = limitOf(item.type, half);
  const isInside = isWithin(-limit, limit);
  return (
    isInside(item.x) &&
    isInside(item.z) &&
    isTurn(item.rot) &&
    optional(item.color, isColor) &&
    Object.entries(KIND_FIELDS).every(([field, { on, holds }]) =>
      optional(item[field as keyof DenItem], (value) => on(item.type) && holds(value, item)),
    )
  );
}

/** The place of the first piece that can't be saved as it is; -1 when all can. */
export const invalidItemIndex = (den: DenLayout): number =>
  den.items.findIndex((item) => !isValidItem(item, denHalfSize(den)));

/** Names what is wrong; empty for a Den that can be saved. */
export function validateDen(den: DenLayout): string[] {
  const half = denHalfSize(den);
  const isInside = isWithin(-itemLimit(half), itemLimit(half));
  const hasKnownSize = optional(den.size, (size) => DEN_SIZES.includes(size as number));
  const itemHalf = hasKnownSize ? half : DEFAULT_DEN_SIZE / 2;
  const rules: [group: string, isRight: boolean][] = [
    ['preset', isKeyOf(DEN_PRESETS)(den.preset)],
    ['colour', isColor(den.wall) && isColor(den.floor)],
    ['mood', isKeyOf(DEN_MOODS)(den.mood)],
    ['view', isKeyOf(DEN_VIEWS)(den.view)],
    ['weather', optional(den.weather, isKeyOf(DEN_WEATHER))],
    ['photoBoardInitialized', optional(den.photoBoardInitialized, isFlag)],
    ['size', hasKnownSize],
    ['items', Array.isArray(den.items)],
    ['tvColor', optional(den.tvColor, isColor)],
    ['windowPlantPotColor', optional(den.windowPlantPotColor, isColor)],
    [
      'style',
      optional(den.floorStyle, isKeyOf(FLOOR_STYLES)) &&
        optional(den.wallStyle, isKeyOf(WALL_STYLES)) &&
        optional(den.ceilingStyle, isKeyOf(CEILING_STYLES)) &&
        optional(den.ceilingColor, isColor),
    ],
    ['windows', optional(den.windows, (windows) => !windowsInvalid(windows as DenWindow[], half))],
    ['pendant', optional(den.pendant, (lamp) => !pendantInvalid(lamp as PendantLamp, half))],
    [
      'walls',
      optional(
        den.walls,
        isListOf(MAX_WALLS, (wall) => !wallInvalid(wall as DenWall, half)),
      ),
    ],
    ['tv', optional(den.tv, (tv) => isRecord(tv) && isTurn(tv.rot) && isInside(tv.x) && isInside(tv.z))],
    ['item', !Array.isArray(den.items) || den.items.every((item) => isValidItem(item, itemHalf))],
  ];
  return rules.flatMap(([group, isRight]) => (isRight ? [] : [group]));
}
