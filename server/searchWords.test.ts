// @vitest-environment node
import { expect, test } from 'vitest';
import { searchWords } from './searchWords';

test.each([
  ['soup MONDAY', true],
  ["don't", true],
  ['“great” soup', true],
  ['soup tuesday', false],
  ['  ', true],
])('%s', (search, found) => {
  // The text mixes both shapes of quotes, and its line break separates words like a space.
  expect(searchWords(search)('Don’t miss it: the "great" soup,\nMonday at noon')).toBe(found);
});
