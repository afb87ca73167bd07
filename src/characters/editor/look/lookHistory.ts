import { APPEARANCE_CODE_FIELDS, normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { ownChanges } from '@/core/state/ownChanges';
import type { Appearance } from '@/core/wire/characters';

const MAX_STEPS = 50;

/** What quick changes of one control have in common, such as those of one drag: they make a single step. */
export type Stroke = symbol;

export interface LookHistory {
  /** The look being edited; none until it is loaded. */
  working: Appearance | null;
  /** Oldest first. */
  undoable: readonly Appearance[];
  /** Next first. */
  redoable: readonly Appearance[];
  /** Whose changes the newest step still takes in. */
  stroke: Stroke | null;
}

export const NO_HISTORY: LookHistory = { working: null, undoable: [], redoable: [], stroke: null };

export const isSameLook = (one: Appearance, other: Appearance): boolean =>
  APPEARANCE_CODE_FIELDS.every((field) => one[field] === other[field]);

/** Gives back the same history when the change makes no difference. */
export function changeLook(
  history: LookHistory,
  change: Partial<Appearance>,
  stroke: Stroke | null = null,
): LookHistory {
  const { working, undoable } = history;
  if (!working) return history;
  const next = normaliseAppearance({ ...working, ...change });
  if (isSameLook(next, working)) return history;
  if (!stroke || stroke !== history.stroke) {
    return { working: next, undoable: [...undoable, working].slice(-MAX_STEPS), redoable: [], stroke };
  }
  // A drag that returns to where it began leaves nothing to undo.
  const before = undoable.at(-1);
  return before && isSameLook(next, before)
    ? { working: before, undoable: undoable.slice(0, -1), redoable: [], stroke: null }
    : { ...history, working: next };
}

export function undoLook(history: LookHistory): LookHistory {
  const { working, undoable, redoable } = history;
  const previous = undoable.at(-1);
  if (!working || !previous) return history;
  return {
    working: previous,
    undoable: undoable.slice(0, -1),
    redoable: [working, ...redoable],
    stroke: null,
  };
}

export function redoLook(history: LookHistory): LookHistory {
  const { working, undoable, redoable } = history;
  const [next, ...later] = redoable;
  if (!working || !next) return history;
  return { working: next, undoable: [...undoable, working], redoable: later, stroke: null };
}

/** The same steps, taken from the look `now` that another device has saved in place of `before`. */
export function rebaseLooks(history: LookHistory, before: Appearance, now: Appearance): LookHistory {
  // News of a look saved from here may come before the answer to it. The looks before it stay as they were.
  if (isSameLook(before, now) || (history.working && isSameLook(history.working, now))) return history;
  const rebase = (look: Appearance) =>
    normaliseAppearance({ ...now, ...ownChanges(look, before, ['family', 'look']) });
  return {
    ...history,
    working: history.working && rebase(history.working),
    undoable: history.undoable.map(rebase),
    redoable: history.redoable.map(rebase),
  };
}
