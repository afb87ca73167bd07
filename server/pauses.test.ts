import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FairQueue } from './fairQueue';
import { Pauses } from './pauses';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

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
  vi.advanceTimersByTime(60_000);
  expect([take(), take(), take()]).toEqual([0, 0, 1000]);
});

test('a crowd from one place waits behind others and the newest, and is turned away when it grows', async () => {
  const queue = new FairQueue();
  const done: string[] = [];
  const run = (from: string, name: string) =>
    queue.run(from, async () => {
      await Promise.resolve();
      done.push(name);
    });
  const crowd = Array.from({ length: 50 }, (_, n) => run('there', `${n}`));
  const last = run('here', 'Ada');
  const outcomes = await Promise.allSettled([...crowd, last]);
  expect(done.slice(0, 3)).toEqual(['0', '20', 'Ada']);
  expect(outcomes.filter(({ status }) => status === 'rejected')).toHaveLength(29);
  await run('there', 'later');
  expect(done.at(-1)).toBe('later');
});
