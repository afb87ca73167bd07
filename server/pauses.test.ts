/*
 * Exercises the limits on how fast and how often somebody may act: the paces of `Pauses`, the
 * count of attempts, the addresses that count as one line, and the queue that shares turns between
 * places. Timers are faked around each test, so minutes pass in an instant and the waits come out
 * as exact numbers. `Pauses` reads `performance.now()`, so the faked clock has to cover that as
 * well as the timers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addressOf } from './address';
import { Attempts } from './attempts';
import { FairQueue } from './fairQueue';
import { Pauses } from './pauses';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

// With two at once, the second take leaves the key rested at 2000. A third would make that 3000,
// so 3000 - 2000 = 1000 is the wait, and it is not counted. After 400 ms the same sum gives 600.
test('a few at once, then one at a time, whatever somebody does to the clock on the wall', () => {
  const pauses = new Pauses();
  const take = () => pauses.take('ada', { atOnce: 2, everyMs: 1000 });
  expect([take(), take(), take()]).toEqual([0, 0, 1000]);
  vi.setSystemTime(0);
  vi.advanceTimersByTime(400);
  expect(take()).toBe(600);
  vi.advanceTimersByTime(600);
  expect([take(), take()]).toEqual([0, 1000]);
  expect(pauses.take('ben', { atOnce: 2, everyMs: 1000 })).toBe(0);
  // A long rest restores two takes and no more, because the rest is counted from the present once
  // it lies in the past.
  vi.advanceTimersByTime(60_000);
  expect([take(), take(), take()]).toEqual([0, 0, 1000]);
});

// Each key is new, so the exact wait is 0. The odd fractions make adding and subtracting 3000
// leave tiny remainders, which would show up here as refusals without the rounding.
test('the first of many is never refused, at whatever moment', () => {
  const pauses = new Pauses();
  const clock = vi.spyOn(performance, 'now');
  const refused = Array.from({ length: 5000 }, (_, n) => {
    clock.mockReturnValue(2000 + n * 0.137);
    return pauses.take(`${n}`, { atOnce: 1, everyMs: 3000 });
  }).filter(Boolean);
  expect(refused).toEqual([]);
});

// Ten at 100 ms use up the allowance of 1000 ms, and each five more add 500. Spending 0 only reads
// what is still owed.
test('what is spent beyond the allowance has to be rested off, however many do it at once', () => {
  const pauses = new Pauses();
  const spend = (count: number) => pauses.spend('ada', { atOnce: 10, everyMs: 100 }, count);
  expect([spend(10), spend(5), spend(5), spend(0)]).toEqual([0, 500, 1000, 1000]);
  vi.advanceTimersByTime(1000);
  expect(spend(0)).toBe(0);
});

test('attempts on one name stay counted, whatever else is tried', () => {
  const attempts = new Attempts(1);
  attempts.count('ada');
  // So many other names would push the first one out of a store that drops its oldest entries when
  // full.
  for (let n = 0; n < 20_000; n++) attempts.count(`invented ${n}`);
  expect(() => attempts.count('ada')).toThrow('Too many attempts');
  vi.advanceTimersByTime(15 * 60_000);
  attempts.count('ada');
});

// IPv6 addresses are one line when their first four groups agree, with `::` filled up by zeros.
// Mapped IPv4 addresses share those groups, so the last row makes sure they are still told apart.
test.each([
  ['2001:db8:1:2::7', '2001:db8:1:2:ffff::1', true],
  ['2001:db8:1:2::7', '2001:db8:1:3::7', false],
  ['2001:db8::7', '2001:db8:0:0:1::', true],
  ['::ffff:10.0.0.1', '10.0.0.1', true],
  ['::ffff:10.0.0.1', '::ffff:10.0.0.2', false],
])('%s and %s are one line: %s', (one, other, isOne) => {
  expect(addressOf({ ip: one }) === addressOf({ ip: other })).toBe(isOne);
});

test('a crowd from one place waits behind others and the newest, and is turned away when it grows', async () => {
  const queue = new FairQueue('Too many');
  const done: string[] = [];
  const run = (from: string, name: string) =>
    queue.run(from, async () => {
      await Promise.resolve();
      done.push(name);
    });
  // All 131 calls are made before any job can finish. Number 0 runs, 1 to 100 wait and 101 to 129
  // are turned away, which makes 29.
  const crowd = Array.from({ length: 130 }, (_, n) => run('there', `${n}`));
  const last = run('here', 'Ada');
  const outcomes = await Promise.allSettled([...crowd, last]);
  expect(done.slice(0, 3)).toEqual(['0', '100', 'Ada']);
  expect(outcomes.filter(({ status }) => status === 'rejected')).toHaveLength(29);
  // Being turned away does not last: once the queue is empty, the same place gets its turn.
  await run('there', 'later');
  expect(done.at(-1)).toBe('later');
});
