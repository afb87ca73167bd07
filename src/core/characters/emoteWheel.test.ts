/*
 * Checks that a stored wheel is cleaned on reading, that unusable ones give the default, and that
 * six emotes are kept.
 */
import { beforeEach, expect, test } from 'vitest';
import { EMOTES } from './emotes';
import { DEFAULT_EMOTE_WHEEL, loadEmoteWheel, saveEmoteWheel } from './emoteWheel';

const KEY = 'velmora.emoteWheel';
beforeEach(() => localStorage.clear());

test.each([
  ['["dance","dance","bow",7,"spin"]', ['dance', 'spin']],
  ['[]', DEFAULT_EMOTE_WHEEL],
  ['"wave"', DEFAULT_EMOTE_WHEEL],
  ['[wave', DEFAULT_EMOTE_WHEEL],
])('reads %s', (stored, wheel) => {
  localStorage.setItem(KEY, stored);
  expect(loadEmoteWheel()).toEqual(wheel);
});

test('keeps the first six', () => {
  // Reversed, so that the saved order must survive, not that of `EMOTES`.
  const ids = EMOTES.map(({ id }) => id).reverse();
  saveEmoteWheel(ids);
  expect(loadEmoteWheel()).toEqual(ids.slice(0, 6));
});
