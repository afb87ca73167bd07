// @vitest-environment node
import { expect, test } from 'vitest';
import { schedulePresets, toDatetimeLocalValue } from './scheduleTimes';

// At 19:54 the evening is six minutes off and still offered; at 19:57 three minutes are under the
// minimum of five. The last row crosses into a new year.
test.each([
  ['2026-03-14T19:54:00', ['2026-03-14T20:54', '2026-03-14T20:00', '2026-03-15T09:00']],
  ['2026-03-14T19:57:00', ['2026-03-14T20:57', '2026-03-15T09:00']],
  ['2026-12-31T23:30:00', ['2027-01-01T00:30', '2027-01-01T09:00']],
])('the presets at %s', (now, times) => {
  expect(schedulePresets(new Date(now)).map(({ time }) => toDatetimeLocalValue(time))).toEqual(times);
});
