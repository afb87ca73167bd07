// @vitest-environment node
import { expect, test } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { changeLook, type LookHistory, NO_HISTORY, redoLook, undoLook } from './lookHistory';

/**
 * Normalising nothing gives a look with hue 0, which the drag test counts on.
 */
const start: LookHistory = { ...NO_HISTORY, working: normaliseAppearance() };
const hueOf = (history: LookHistory) => history.working?.hue;
/**
 * `reduce` also hands the step an element and an index. `undoLook` and `redoLook` ignore them, but
 * `changeLook` would take them for a change and a stroke.
 */
const repeat = (times: number, step: (history: LookHistory) => LookHistory, from: LookHistory) =>
  Array.from({ length: times }).reduce<LookHistory>(step, from);

test('the newest 50 steps can be undone and redone', () => {
  const changed = Array.from({ length: 51 }, (_, at) => at + 1).reduce(
    (history, hue) => changeLook(history, { hue }),
    start,
  );
  // The 51 changes push looks of hue 0 to 50, and the limit of 50 drops hue 0, so hue 1 is the
  // oldest left. The ten surplus undos find nothing and give back the same history.
  const undone = repeat(60, undoLook, changed);
  expect(hueOf(undone)).toBe(1);
  expect(hueOf(repeat(60, redoLook, undone))).toBe(51);
});

test('a drag is one step, and none when it returns to where it began', () => {
  const drag = Symbol();
  const dragged = [10, 20, 30].reduce((history, hue) => changeLook(history, { hue }, drag), start);
  expect(hueOf(undoLook(dragged))).toBe(0);
  // Hue 0 equals the newest undoable look, so the step is taken out instead of updated.
  expect(changeLook(dragged, { hue: 0 }, drag).undoable).toEqual([]);

  // A new symbol opens a second step on top of hue 30.
  const another = changeLook(dragged, { hue: 40 }, Symbol());
  expect(hueOf(undoLook(another))).toBe(30);
  // An undo ends the drag, though the field may go on with it.
  expect(hueOf(undoLook(changeLook(undoLook(dragged), { hue: 50 }, drag)))).toBe(0);
});

test('what makes no difference is no step', () => {
  // Normalising turns this item number back into what the start has, so the very same object is
  // returned.
  expect(changeLook(start, { headItem: 99 })).toBe(start);
  expect(changeLook(NO_HISTORY, { hue: 1 })).toBe(NO_HISTORY);
});
