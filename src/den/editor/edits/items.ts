/*
 * Turns one action on a piece into a new Den layout or a Refusal, without changing the layout it
 * was given. Adding and duplicating end in one shared step that checks the room's count and
 * overlapping wall frames. Moving, turning and nudging end in another, which also hands back the
 * same Den when no field differs, so a caller can compare by identity. Positions for new and
 * dragged pieces come from the shared placement code, whereas nudges work out their own limits.
 */
import { denHalfSize, itemLimit } from '@/core/den/denParts';
import { type DenItemType, kindOf } from '@/core/den/itemCatalog';
import { DEFAULT_LABEL_TEXT, HEIGHT_OFFSET_RANGES } from '@/core/den/itemOptions';
import { placeDenItem, wallAlongLimit, wallArtOverlaps } from '@/core/den/placement';
import { MAX_ITEMS } from '@/core/den/validateDen';
import { mountedFace, toMillimetre } from '@/core/den/walls';
import { clamp } from '@/core/numbers';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { type Edited, Refusal } from './refusal';

const FRAMES_OVERLAP = new Refusal('Place wall frames apart so they do not overlap.');
const ROOM_FULL = new Refusal(`A room holds up to ${MAX_ITEMS} pieces.`);
/**
 * In metres, without the sign of the direction.
 */
const NUDGE = 0.05;

/**
 * 'x' and 'z' move a piece over the floor, 'wall' moves it along the wall it faces away from, and
 * 'height' moves it up or down.
 */
export type NudgeAxis = 'x' | 'z' | 'wall' | 'height';
type Direction = -1 | 1;

const placeIn = (den: DenLayout, type: string, { x, z }: FloorPoint, rot = 0): DenItem =>
  placeDenItem(type, x, z, rot, denHalfSize(den), den.walls);

/**
 * The count is checked before the overlap, so a full room gives that reason first. A photo board
 * starts with an empty list of pins, which also means that a duplicate does not take over the pins
 * of its model.
 */
function addItem(den: DenLayout, item: DenItem): Edited {
  if (den.items.length >= MAX_ITEMS) return ROOM_FULL;
  const added = item.type === 'photoBoard' ? { ...item, pins: [] } : item;
  return wallArtOverlaps(added, den.items) ? FRAMES_OVERLAP : { ...den, items: [...den.items, added] };
}

/** The same Den when nothing about the item changes. */
export function changeItem(den: DenLayout, index: number, change: Partial<DenItem>): Edited {
  // The index may point at nothing: the lookup then gives undefined, and the Den comes back as it
  // was.
  const item = den.items[index];
  // An empty change has no entries and so is no news; the nudges rely on this to say that nothing
  // moves. Values are compared with ===, so a new array with equal contents does count as a
  // change.
  const isNews = Object.entries(change).some(([field, value]) => item?.[field as keyof DenItem] !== value);
  if (!item || !isNews) return den;
  const changed = { ...item, ...change };
  // The list still holds the piece as it was before the change, hence the index, which tells the
  // check which entry is being replaced.
  return wallArtOverlaps(changed, den.items, index)
    ? FRAMES_OVERLAP
    : { ...den, items: den.items.with(index, changed) };
}

export function placeItem(den: DenLayout, type: DenItemType, point: FloorPoint): Edited {
  const item = placeIn(den, type, point);
  return addItem(den, type === 'wallLabel' ? { ...item, text: DEFAULT_LABEL_TEXT } : item);
}

/** Where a piece lands that is dragged to a point. A growing fig keeps the day on which it was planted. */
export function moveItem(den: DenLayout, index: number, point: FloorPoint): Edited {
  const item = den.items[index];
  if (!item) return den;
  // Position and turn are the only fields taken from the placement; the rest of the piece stays as
  // it is. The turn is included because the placement can answer with another one than it was
  // given.
  const { x, z, rot } = placeIn(den, item.type, point, item.rot);
  return changeItem(den, index, { x, z, rot });
}

export function duplicateItem(den: DenLayout, index: number): Edited {
  const item = den.items[index];
  if (!item) return den;
  // One metre along x and half a metre along z, so a piece at 0 0 asks for its copy at 1 0.5. The
  // placement has the last word on where it lands.
  const beside = { x: item.x + 1, z: item.z + 0.5 };
  // The order of the spreads matters: what the placement sets replaces the copied fields, while
  // options it does not set, such as a text, come from the original.
  return addItem(den, { ...item, ...placeIn(den, item.type, beside, item.rot) });
}

/** What stands or hangs at a wall faces the room already. */
export function rotateItem(den: DenLayout, index: number): Edited {
  const item = den.items[index];
  // Quarter turns run from 0 to 3, and 3 goes back to 0.
  return item && !kindOf(item.type)?.wall ? changeItem(den, index, { rot: (item.rot + 1) % 4 }) : den;
}

/**
 * Later pieces move down by one, so an index kept from before may mean another piece. An index
 * past the end removes nothing, but -1 would remove the last piece.
 */
export const deleteItem = (den: DenLayout, index: number): DenLayout => ({
  ...den,
  items: den.items.toSpliced(index, 1),
});

/** Moves an item by 5 cm. Along a wall, 1 is to the right of somebody who looks at it. */
export function nudgeItem(den: DenLayout, index: number, axis: NudgeAxis, direction: Direction): Edited {
  const item = den.items[index];
  if (!item) return den;
  const step = direction * NUDGE;
  // Height has its own range for each type and does not touch the position, so it is split off
  // before the moves over the floor.
  if (axis === 'height') return changeItem(den, index, higher(item, step));
  return changeItem(den, index, axis === 'wall' ? alongWall(den, item, step) : across(den, item, axis, step));
}

function higher({ type, heightOffset }: DenItem, step: number): Partial<DenItem> {
  // A type without a range cannot be raised: the empty change leaves the Den as it was. A piece
  // without an offset counts from 0, and at the end of its range the clamped value equals the old
  // one, which again changes nothing.
  const range = HEIGHT_OFFSET_RANGES[type];
  return range ? { heightOffset: clamp(toMillimetre((heightOffset ?? 0) + step), range.min, range.max) } : {};
}

function alongWall(den: DenLayout, item: DenItem, step: number): Partial<DenItem> {
  const { w = 0 } = kindOf(item.type) ?? {};
  const reach = wallAlongLimit(denHalfSize(den), w);
  const face = mountedFace(item, den.walls);
  // On an inner wall the piece keeps 5 cm from both ends of the face: a piece 1 m wide on a face
  // from 0 to 2 may have its middle from 0.55 to 1.45. Without such a face the limits of the outer
  // wall apply.
  const [min, max] = face ? [face.min + w / 2 + 0.05, face.max - w / 2 - 0.05] : [-reach, reach];
  // The face is too short for the piece. On a face from 0 to 1, a width of 1 gives 0.55 to 0.45,
  // and clamping to that would move the piece to a meaningless place.
  if (min > max) return {};
  const axis = item.rot % 2 ? 'z' : 'x';
  // To the right is east on the north wall, south on the east wall, and so on round the room.
  const sign = item.rot === 0 || item.rot === 3 ? 1 : -1;
  return { [axis]: clamp(toMillimetre(item[axis] + sign * step), min, max) };
}

function across(den: DenLayout, item: DenItem, axis: 'x' | 'z', step: number): Partial<DenItem> {
  const half = denHalfSize(den);
  const { w = 0, d = 0 } = kindOf(item.type) ?? {};
  // The extent along the chosen axis: at an odd quarter turn, width and depth swap places.
  const size = (axis === 'x') === !(item.rot % 2) ? w : d;
  // The edge of the piece stays 15 cm inside the room's half size, unless the item limit is
  // stricter. With a half of 5 and a size of 2 the first bound is 3.85.
  const limit = Math.min(itemLimit(half), half - 0.15 - size / 2);
  const value = toMillimetre(item[axis] + step);
  // What was placed beyond it may still come back.
  if (Math.abs(value) > limit && Math.abs(value) > Math.abs(item[axis])) return {};
  // Clamped to the wider item limit on purpose: a piece at 4.2 with a limit of 3.85 may step to
  // 4.15, where the stricter limit would make it jump.
  return { [axis]: clamp(value, -itemLimit(half), itemLimit(half)) };
}
