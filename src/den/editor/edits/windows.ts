/*
 * Adds, changes and removes windows on copies of the layout. Adding and changing build a candidate
 * list and pass it through one shared check, which gives the new Den and the window's place in the
 * sorted list, or nothing when the list is invalid; the caller turns that into a Refusal. Removing
 * needs no such check.
 */
import { denHalfSize, denWindows, type PlacedWindow } from '@/core/den/denParts';
import { WALL_SIDES } from '@/core/den/styles';
import { MAX_WINDOWS, WINDOW_CORNER_MARGIN, windowsInvalid } from '@/core/den/validateDen';
import { DEN_GRID } from '@/core/den/walls';
import type { DenLayout, DenWindow, WallSide } from '@/core/wire/den';
import { Refusal } from './refusal';

/**
 * A window can change its wall as well as its place and width, in one step.
 */
export type WindowChange = Partial<Pick<DenWindow, 'x' | 'w'>> & { wall?: WallSide };

/** Where the window itself went in the list, which is sorted. */
export interface EditedWindows {
  den: DenLayout;
  index: number;
}

/**
 * `own` has to be the very window that is in the list, since its wall and x are used to find it
 * again after sorting. Undefined means that the list breaks a rule, and leaves the wording to the
 * caller.
 */
function withWindows(den: DenLayout, list: PlacedWindow[], own: PlacedWindow): EditedWindows | undefined {
  if (windowsInvalid(list, denHalfSize(den))) return undefined;
  const windows = denWindows({ windows: list });
  const index = windows.findIndex(({ wall, x }) => wall === own.wall && x === own.x);
  return { den: { ...den, windows }, index };
}

/** Takes the first free place along the wall. */
export function addWindow(den: DenLayout, wall: WallSide, w: number): EditedWindows | Refusal {
  // Read through `denWindows`, so that a Den with the usual windows gets them written into its own
  // list along with the new one.
  const windows = denWindows(den);
  if (windows.length >= MAX_WINDOWS) return new Refusal(`A room holds up to ${MAX_WINDOWS} windows.`);
  // The farthest the window's middle may be from the middle of the wall. For a window that is too
  // wide this is negative, the loop does not run, and the refusal below follows.
  const reach = denHalfSize(den) - WINDOW_CORNER_MARGIN - w / 2;
  // Starts at the first grid step inside the reach: with a reach of 3.2 and a grid of 0.5 the
  // places tried run from -3 to 3.
  for (let x = Math.ceil(-reach / DEN_GRID) * DEN_GRID; x <= reach; x += DEN_GRID) {
    const added = { x, w, wall };
    const edited = withWindows(den, [...windows, added], added);
    if (edited) return edited;
  }
  const side = WALL_SIDES[wall].label.toLowerCase();
  return new Refusal(
    `There is no free space on the ${side} wall for that window. Remove or shrink one first.`,
  );
}

/** Index in `denWindows`. */
export function changeWindow(den: DenLayout, index: number, change: WindowChange): EditedWindows | Refusal {
  const windows = denWindows(den);
  const window = windows[index];
  // Nothing at that index is no refusal: the Den and the index come back as they were.
  if (!window) return { den, index };
  // The change may alter the order of the list, so go on with the index in the result, not with
  // the one passed in.
  const changed = { ...window, ...change };
  return (
    withWindows(den, windows.with(index, changed), changed) ??
    new Refusal('That would overlap another window or leave the wall.')
  );
}

/** Without any, the list stays empty: a missing one would mean the usual windows. */
export const deleteWindow = (den: DenLayout, index: number): DenLayout => ({
  ...den,
  windows: denWindows(den).toSpliced(index, 1),
});
