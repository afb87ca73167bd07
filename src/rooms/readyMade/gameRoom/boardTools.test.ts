// @vitest-environment node
import { expect, it, vi } from 'vitest';
import { cardGridLayout, createThrottle, gameGenre, gameInitials, nameHue } from './boardTools';

// Chess stands for a name with no known genre, which falls back to GAME.
it.each([
  ['Rocket League', 'MOBA'],
  ['Call of Duty: Warzone', 'SHOOTER'],
  ['Stardew Valley', 'SANDBOX'],
  ['Chess', 'GAME'],
])('labels %s as %s', (game, genre) => {
  expect(gameGenre(game)).toBe(genre);
});

// The dice emoji takes two UTF-16 units, so an initial has to be a whole code point. A name made
// of separators alone gives an empty string.
it.each([
  ['Dark Souls III', 'DS'],
  ['Half-Life', 'HL'],
  ['Tetris', 'T'],
  ['🎲 Dice', '🎲D'],
  [' -:. ', ''],
])('shortens %s to %s', (game, initials) => {
  expect(gameInitials(game)).toBe(initials);
});

it('gives a name the same hue for everybody', () => {
  expect(nameHue('abc')).toBe(331);
});

// Widths follow from the 18 gap: four games need two columns, (956 - 18) / 2 = 469; five need
// three, (956 - 36) / 3 = 306.7.
it.each([
  [1, [956]],
  [4, [469, 469, 469, 469]],
  [5, [306.7, 306.7, 306.7, 306.7, 306.7]],
  [0, []],
])('lays out %i games', (count, widths) => {
  const cells = cardGridLayout(count, 956, 468, 18);
  expect(cells.map(({ w }) => Math.round(w * 10) / 10)).toEqual(widths);
  for (const { x, y, w, h } of cells) expect(x + w <= 956.01 && y + h <= 468.01).toBe(true);
});

// The waiting run falls due 3000 ms after the first one, hence 100 + 2900. A cancelled request
// never runs.
it('runs at once, then once more for all that came meanwhile', () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const throttle = createThrottle(run, 3000);
  throttle.request();
  vi.advanceTimersByTime(100);
  throttle.request();
  throttle.request();
  expect(run).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(2900);
  expect(run).toHaveBeenCalledTimes(2);
  throttle.request();
  throttle.cancel();
  vi.advanceTimersByTime(9000);
  expect(run).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
