import type { DenLayout } from '@/core/wire/den';

/** Edits that follow one another faster make one step. */
const STEP_MS = 600;
const MAX_STEPS = 50;

/** Documents share what did not change between them, so that keeping whole ones costs little. */
export interface DenHistory {
  past: readonly DenLayout[];
  future: readonly DenLayout[];
  /** When the latest step was last added to. */
  editedAt: number;
}

export const EMPTY_HISTORY: DenHistory = { past: [], future: [], editedAt: 0 };

const isSameStep = ({ editedAt }: DenHistory, now: number) => now - editedAt <= STEP_MS;

export const recordEdit = (history: DenHistory, before: DenLayout, now: number): DenHistory => ({
  past: isSameStep(history, now) ? history.past : [...history.past, before].slice(-MAX_STEPS),
  future: [],
  editedAt: now,
});

/** For a drag that goes on without changing anything for a while. */
export const keepStepOpen = (history: DenHistory, now: number): DenHistory =>
  isSameStep(history, now) ? { ...history, editedAt: now } : history;

/** The next edit begins a step of its own, else it could not be undone. */
export function undo(history: DenHistory, current: DenLayout): [DenLayout, DenHistory] | undefined {
  const den = history.past.at(-1);
  return den && [den, { past: history.past.slice(0, -1), future: [...history.future, current], editedAt: 0 }];
}

export function redo(history: DenHistory, current: DenLayout): [DenLayout, DenHistory] | undefined {
  const den = history.future.at(-1);
  return den && [den, { past: [...history.past, current], future: history.future.slice(0, -1), editedAt: 0 }];
}
