import { denHalfSize, denWindows } from '@/core/den/denParts';
import { MAX_ITEMS, validateDen, windowsInvalid } from '@/core/den/validateDen';
import { isSameWall } from '@/core/den/walls';
import type { DenItem, DenLayout, DenWall, DenWindow } from '@/core/wire/den';
import { replaceInnerWalls } from '../editor/edits/innerWalls';
import { carryPins } from './carryPins';
import { mergeList } from './mergeList';
import { textOf } from './textOf';

/** Photos come and go by themselves. */
const pieceText = ({ pins: _, ...piece }: DenItem) => textOf(piece);

const photosOn = ({ pins }: DenItem) => (pins ?? []).map(({ imageUrl }) => imageUrl);

function mergeItems(work: DenItem[], before: DenItem[], now: DenItem[]) {
  /** Boards that were taken away elsewhere, while the work moved them or put photos on them. */
  const kept: DenItem[] = [];
  const items = mergeList(work, before, now, {
    text: pieceText,
    isKin: (one, other) => one.type === other.type,
    takeOver: (theirs, mine) => ({ ...theirs, ...(mine.pins && { pins: mine.pins }) }),
    isKept(mine, board) {
      const old = photosOn(board);
      const isWork =
        pieceText(mine) !== pieceText(board) || photosOn(mine).some((photo) => !old.includes(photo));
      if (isWork) kept.push(board);
      return isWork;
    },
  });
  return { items, kept };
}

/** Walls are painted and get doors, but never move. */
const mergeWalls = (work: DenWall[], before: DenWall[], now: DenWall[]) =>
  mergeList(work, before, now, { text: textOf, isKin: isSameWall });

/** Where two would be in each other's way, the work stands. */
function mergeWindows(work: DenLayout, before: DenLayout, now: DenLayout, half: number): DenWindow[] {
  const own = denWindows(work);
  const merged = mergeList(own, denWindows(before), denWindows(now), {
    text: textOf,
    isKin: (one, other) => one.wall === other.wall,
  });
  const texts = own.map(textOf);
  const isOwn = (window: DenWindow) => texts.includes(textOf(window));
  const fitting: DenWindow[] = merged.filter(isOwn);
  for (const window of merged) {
    const more = [...fitting, window];
    if (!isOwn(window) && !windowsInvalid(more, half)) fitting.push(window);
  }
  return denWindows({ windows: fitting });
}

/** The owner's work on the Den `before`, with what was done to the Den elsewhere by `now`. */
export function mergeDen(work: DenLayout, before: DenLayout, now: DenLayout): DenLayout {
  // Also those that the work left out
  const fields = Object.keys({ ...before, ...work }) as (keyof DenLayout)[];
  const changed = fields.filter((field) => textOf(work[field]) !== textOf(before[field]));
  const half = denHalfSize(changed.includes('size') ? work : now);
  const walls = [work, before, now].map((den) => den.walls ?? []) as [DenWall[], DenWall[], DenWall[]];
  const { items, kept } = mergeItems(work.items, before.items, now.items);
  const together: DenLayout = {
    ...now,
    ...Object.fromEntries(changed.map((field) => [field, work[field]])),
    items,
    ...(changed.includes('windows') && { windows: mergeWindows(work, before, now, half) }),
    // Also those parts into which one of the two put a doorway
    walls: walls.flat().filter(({ door }) => !door),
  };
  // What one hung on a wall that the other took away goes with it.
  const merged = replaceInnerWalls(together, mergeWalls(...walls));
  const fits = merged.items.length <= Math.max(MAX_ITEMS, now.items.length) && !validateDen(merged).length;
  // Where both don't go into one room, such as a smaller one and a sofa at its old wall, the newer work stands.
  // Nobody took single photos off a board that is kept.
  return carryPins(fits ? merged : work, before, { ...now, items: [...now.items, ...kept] });
}

/**
 * What later work is to be compared with: the newest of the works `sent` that has arrived although its answer was lost,
 * or else the Den `before`. A piece from it that was moved since would otherwise stand in both places. One that only
 * takes away what came with an earlier one has not arrived while that is still there.
 */
export const workBase = (before: DenLayout, now: DenLayout, sent: readonly DenLayout[] = []): DenLayout =>
  sent.reduce((base, work) => {
    const hasArrived = textOf(mergeDen(work, base, now)) === textOf(mergeDen(base, base, now));
    return hasArrived ? work : base;
  }, before);
