// @vitest-environment node
import { expect, test } from 'vitest';
import { formatDayTime } from './formatDayTime';

/**
 * Months count from 0, so this is 27 February, one minute short of the day that still counts as
 * yesterday.
 */
const twoDaysAgo = new Date(2026, 1, 27, 23, 59);

test.each([
  { name: 'the same day', when: new Date(2026, 2, 1, 0, 0), day: 'Today' },
  { name: 'a minute before midnight, across a month', when: new Date(2026, 1, 28, 23, 59), day: 'Yesterday' },
  {
    name: 'two days ago',
    when: twoDaysAgo,
    day: twoDaysAgo.toLocaleDateString(undefined, { year: 'numeric', month: 'short', day: 'numeric' }),
  },
])('$name', ({ when, day }) => {
  const time = when.toLocaleTimeString(undefined, { hour: 'numeric', minute: '2-digit' });
  // Only five minutes separate this clock from 28 February 23:59, yet the label must be
  // "Yesterday".
  expect(formatDayTime(when, new Date(2026, 2, 1, 0, 5))).toBe(`${day} at ${time}`);
});
