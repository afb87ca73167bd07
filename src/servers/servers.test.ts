/*
 * Checks two things apart from any screen: the words for when an event starts, and the number of
 * unseen ideas.
 */
import { expect, test } from 'vitest';
import type { Suggestion } from '@/core/wire/suggestions';
import { eventWhenLabel } from './eventTimes';
import { unseenCount } from './suggestionsSeen';

// Seen from noon, 12:29:24 is 29.4 minutes away and gives 29m, while 12:59:36 is 59.6 and rounds
// up to 1h. Six days ahead still gets a weekday; seven gets a date, as the weekday would be
// today's.
test.each([
  ['2026-03-05T11:00', 'Starting soon'],
  ['2026-03-05T12:29:24', 'Starting in 29m'],
  ['2026-03-05T12:59:36', 'Starting in 1h'],
  ['2026-03-05T14:30', 'Starting in 2h 30m'],
  ['2026-03-05T19:30', 'Today at 7:30 PM'],
  ['2026-03-06T00:10', 'Tomorrow at 12:10 AM'],
  ['2026-03-11T19:30', 'Wednesday at 7:30 PM'],
  ['2026-03-12T19:30', 'Mar 12 at 7:30 PM'],
])('says when an event at %s starts', (startTime, label) => {
  // Without a zone, this and the start times are read as local time, so the labels hold wherever
  // the test runs.
  const now = new Date('2026-03-05T12:00');
  expect(eventWhenLabel({ status: 'Scheduled', startTime }, now)).toBe(label);
});

test('counts others’ new ideas and changes to one’s own as unseen', () => {
  const idea = (authorId: string, createdAt: string, updatedAt = createdAt) =>
    ({
      authorId,
      createdAt: `2026-03-05T${createdAt}Z`,
      updatedAt: `2026-03-05T${updatedAt}Z`,
    }) as Suggestion;
  const items = [
    idea('ben', '12:00:01'),
    idea('ben', '11:00:00', '12:30:00'),
    idea('ada', '12:00:01.000', '12:00:01.800'),
    idea('ada', '11:00:00', '12:30:00'),
  ];
  const count = (alerts: 'all' | 'mine' | 'off', seenAt: string | null = '2026-03-05T12:00:00Z') =>
    unseenCount(items, { userId: 'ada', seenAt, alerts });
  expect([count('all'), count('mine'), count('off'), count('all', null)]).toEqual([2, 1, 0, 0]);
});
