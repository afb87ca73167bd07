// @vitest-environment node
import { expect, test } from 'vitest';
import { nextStart } from './eventRepeats';

test.each([
  ['DoesNotRepeat', '2026-01-05T20:00', undefined, null],
  ['Weekly', '2026-01-05T20:00', undefined, '2026-01-12T20:00'],
  ['Biweekly', '2026-01-05T20:00', undefined, '2026-01-19T20:00'],
  ['Monthly', '2026-01-31T20:00', undefined, '2026-02-28T20:00'],
  ['Monthly', '2026-02-28T20:00', 31, '2026-03-31T20:00'],
  // It ran on past its next dates.
  ['Weekly', '2025-12-01T20:00', undefined, '2026-01-12T20:00'],
] as const)('%s from %s, planned for day %s: %s', (frequency, start, monthDay, next) => {
  // A fixed now, one day after most starts, keeps the results the same on every run. In the last
  // row the repeat of January 5 at 20:00 has just passed, so January 12 is next.
  const now = new Date('2026-01-06T00:00');
  expect(nextStart(new Date(start), frequency, monthDay, now)).toEqual(next && new Date(next));
});
