// @vitest-environment node
import { expect, test } from 'vitest';
import { boardPicture, boardSize } from './boardPicture';
import { formatMemoryAge } from './formatMemoryAge';

test('notes tell their age in words', () => {
  const now = Date.parse('2026-05-01T12:00:00Z');
  const age = (minutes: number) => formatMemoryAge(new Date(now - minutes * 60_000).toISOString(), now);
  // Rounding comes first: 0.4 gives 0 minutes, 90 minutes are 1.5 hours and give 2, and 1439 give
  // 24h, one minute short of the date.
  expect([0.4, 1, 59, 90, 1439].map(age)).toEqual(['just now', '1m ago', '59m ago', '2h ago', '24h ago']);
  expect(age(1440)).toBe(new Date(now - 86_400_000).toLocaleDateString());
});

test('large pictures shrink to what a board can show, and other files are refused', async () => {
  expect(boardSize(4000, 3000)).toEqual({ width: 1600, height: 1200 });
  // 2 × 1600 / 9000 is about 0.36 and rounds to 0, which the lower bound lifts to 1.
  expect(boardSize(9000, 2)).toEqual({ width: 1600, height: 1 });
  expect(boardSize(300, 200)).toEqual({ width: 300, height: 200 });
  // The name is refused before anything is decoded, so an empty file will do without a browser.
  await expect(boardPicture(new File([], 'me.HEIC'))).rejects.toThrow('Choose a JPEG, PNG or WebP image.');
});
