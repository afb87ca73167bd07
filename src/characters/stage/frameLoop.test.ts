/*
 * Runs the frame loop on fake timers, so that a second of frames passes at once, and collects the
 * step handed to each draw. The number of steps tells how often it drew, their size how far
 * figures would have moved.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createFrameLoop } from './frameLoop';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
});

function start(spacing = 0) {
  const steps: number[] = [];
  const loop = createFrameLoop({
    spacingMs: () => spacing,
    longestStep: 0.05,
    draw: (dt) => void steps.push(dt),
  });
  return { loop, steps };
}

test('frames keep their distance, and figures never jump', () => {
  const { loop, steps } = start(32);
  vi.advanceTimersByTime(1000);
  expect(steps.length).toBeGreaterThan(25);
  // 1000 ms hold 31 whole gaps of 32 ms.
  expect(steps.length).toBeLessThanOrEqual(31);
  expect(Math.max(...steps)).toBeLessThanOrEqual(0.05);
  loop.dispose();
});

test('nothing is drawn while paused or hidden, but a change still shows', () => {
  const { loop, steps } = start();
  loop.setPaused(true);
  vi.advanceTimersByTime(1000);
  expect(steps).toEqual([]);
  loop.redraw();
  loop.redraw();
  vi.advanceTimersByTime(1000);
  // The second redraw cancels the frame that the first had asked for, so one draw comes, with a
  // step of 0.
  expect(steps).toEqual([0]);

  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  loop.setPaused(false);
  vi.advanceTimersByTime(1000);
  expect(steps).toEqual([0]);
  hidden.mockReturnValue(false);
  // Changing the mocked value fires no event, and the loop looks again only when told.
  document.dispatchEvent(new Event('visibilitychange'));
  vi.advanceTimersByTime(100);
  expect(steps.length).toBeGreaterThan(1);

  loop.dispose();
  const count = steps.length;
  vi.advanceTimersByTime(1000);
  expect(steps.length).toBe(count);
});
