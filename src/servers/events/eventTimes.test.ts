// @vitest-environment node
import { expect, test } from 'vitest';
import { defaultEventStart, eventWhenLabel, toEventIso } from './eventTimes';

// 12:29:24 is 29.4 minutes away and rounds to 29, while 12:59:36 is 59.6 away and rounds to 60,
// which reads as 1h. The 11th is six days off and gets its weekday; the 12th is seven off and gets
// its date.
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
  const now = new Date('2026-03-05T12:00');
  expect(eventWhenLabel({ status: 'Scheduled', startTime }, now)).toBe(label);
});

// An hour after 23:50 is 00:50; 50 is over 30, so it moves up to 01:00 on the new day.
test.each([
  ['2026-03-05T14:00', '2026-03-05 15:30'],
  ['2026-03-05T14:30:20', '2026-03-05 15:30'],
  ['2026-03-05T14:31', '2026-03-05 16:00'],
  ['2026-03-05T23:50', '2026-03-06 01:00'],
])('suggests a start to who plans at %s', (now, start) => {
  const { date, time } = defaultEventStart(new Date(now));
  expect(`${date} ${time}`).toBe(start);
});

test('reads a start from its fields, if they hold one', () => {
  expect(toEventIso('2026-03-05', '19:30')).toBe(new Date(2026, 2, 5, 19, 30).toISOString());
  // Empty fields return early; the words turn into NaN, which makes the date invalid.
  for (const [date, time] of [
    ['', '10:00'],
    ['2026-03-05', ''],
    ['soon', '10:00'],
    ['2026-03-05', 'x'],
  ] as const)
    expect(toEventIso(date, time)).toBeNull();
});
