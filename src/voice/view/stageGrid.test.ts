// @vitest-environment node
import { expect, test } from 'vitest';
import { gridColumnOf, leanOf, stageColumns } from './stageGrid';

test('as many tiles stand side by side as suits their number', () => {
  // The numbers lie on both sides of each step: 9 and 10, 16 and 17. Beyond 16 the square root
  // decides, and 17 gives 5.
  const columns = (isPhone: boolean) => [1, 2, 3, 4, 5, 9, 10, 16, 17].map((n) => stageColumns(n, isPhone));
  expect(columns(false)).toEqual([1, 2, 3, 2, 3, 3, 4, 4, 5]);
  expect(columns(true)).toEqual([1, 1, 2, 2, 2, 2, 2, 2, 2]);
});

test('a short last row is centred', () => {
  const places = (count: number) => Array.from({ length: count }, (_, n) => gridColumnOf(n, count, 3));
  // Five tiles leave two for the last row, so the tile at index 3 starts at half column 3 - 2 + 1
  // = 2 and the next follows it.
  expect(places(5)).toEqual([undefined, undefined, undefined, '2 / span 2', undefined]);
  expect(places(7)[6]).toBe('3 / span 2');
  expect(places(6)).toEqual(Array(6).fill(undefined));
});

test('rows keep together in a stage taller than they need', () => {
  const leans = (count: number, columns: number) =>
    Array.from({ length: count }, (_, n) => leanOf(n, count, columns)).join(' ');
  expect(leans(2, 2)).toBe('center center');
  // Two rows have no middle one, so they lean towards each other.
  expect(leans(4, 2)).toBe('end end start start');
  expect(leans(3, 1)).toBe('end center start');
});
