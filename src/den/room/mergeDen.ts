import { MAX_ITEMS, validateDen } from '@/core/den/validateDen';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { carryPins } from './carryPins';
import { textOf } from './textOf';

/** Photos come and go by themselves. */
const pieceText = ({ pins: _, ...piece }: DenItem) => textOf(piece);

/** What became of each piece, in its order (undefined when it is gone), and what is new. */
function follow(before: readonly DenItem[], after: readonly DenItem[]) {
  const [old, texts] = [before.map(pieceText), after.map(pieceText)];
  const unclaimed = new Set(after);
  let next = 0;
  const fates = before.map(({ type }, index) => {
    const same = texts.indexOf(old[index] ?? '', next);
    // Editing leaves pieces in their order, so that a changed one stands where it was.
    const isChanged = after[next]?.type === type && !old.includes(texts[next] ?? '', index);
    const found = same >= 0 ? same : isChanged ? next : -1;
    const piece = after[found];
    if (!piece) return undefined;
    next = found + 1;
    unclaimed.delete(piece);
    return piece;
  });
  return { fates, added: [...unclaimed] };
}

function mergeItems(work: DenItem[], before: DenItem[], now: DenItem[]): DenItem[] {
  const [own, theirs] = [follow(before, work), follow(before, now)];
  const kept = before.flatMap((piece, index): DenItem[] => {
    const [mine, other] = [own.fates[index], theirs.fates[index]];
    if (!mine) return [];
    if (pieceText(mine) !== pieceText(piece)) return [mine];
    return other ? [{ ...other, ...(mine.pins && { pins: mine.pins }) }] : [];
  });
  // Work that arrived although its answer was lost comes back as somebody else's.
  const known = new Set(own.added.map(pieceText));
  return [...kept, ...own.added, ...theirs.added.filter((piece) => !known.has(pieceText(piece)))];
}

/** The owner's work on the Den `before`, with what was done to the Den elsewhere by `now`. */
export function mergeDen(work: DenLayout, before: DenLayout, now: DenLayout): DenLayout {
  // Also those that the work left out
  const fields = Object.keys({ ...before, ...work }) as (keyof DenLayout)[];
  const changed = fields.filter((field) => textOf(work[field]) !== textOf(before[field]));
  const merged: DenLayout = {
    ...now,
    ...Object.fromEntries(changed.map((field) => [field, work[field]])),
    items: mergeItems(work.items, before.items, now.items),
  };
  const fits = merged.items.length <= Math.max(MAX_ITEMS, now.items.length) && !validateDen(merged).length;
  // Where both don't go into one room, such as a smaller one and a sofa at its old wall, the newer work stands.
  return carryPins(fits ? merged : work, before, now);
}
