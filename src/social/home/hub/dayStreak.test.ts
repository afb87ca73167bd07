import { beforeEach, expect, test } from 'vitest';
import { loadStreak } from './dayStreak';

const KEY = 'velmora:streak:me';

beforeEach(() => localStorage.clear());

test.each([
  ['nothing yet', null, 1],
  ['the same day', { day: '2024-03-10', days: 4 }, 4],
  ['the day before', { day: '2024-03-09', days: 4 }, 5],
  ['a day left out', { day: '2024-03-08', days: 4 }, 1],
  ['a day to come', { day: '2024-03-11', days: 4 }, 1],
  ['an unreadable date', { day: 'yesterday', days: 4 }, 1],
  ['a broken record', '{', 1],
])('counts the days in a row after %s, and from there on', (_, stored, days) => {
  if (stored) localStorage.setItem(KEY, typeof stored === 'string' ? stored : JSON.stringify(stored));
  // Late in the evening, when it is another day in other places.
  expect(loadStreak('me', new Date(2024, 2, 10, 23, 30))).toBe(days);
  expect(loadStreak('me', new Date(2024, 2, 11, 0, 30))).toBe(days + 1);
});
