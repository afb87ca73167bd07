/*
 * Imitates a computer that slept: the clock, and in one case the time zone, jumps while no timer
 * runs.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { useToday } from './useToday';

test.each([
  ['the day after', 'Europe/Berlin', new Date(2026, 2, 11, 9)],
  ['where clocks show another time', 'America/New_York', new Date(2026, 2, 10, 19)],
])('whoever opens the lid %s soon sees the right day and time', (_where, zone, later) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 18) });
  onTestFinished(() => {
    vi.useRealTimers();
    vi.unstubAllEnvs();
  });
  const { result } = renderHook(useToday);
  // Time passes, and no timer runs.
  vi.stubEnv('TZ', zone);
  vi.setSystemTime(later);
  // At 18:00 midnight is six hours off, so the wait was capped at a minute, and that timer has the
  // day read again.
  act(() => vi.advanceTimersByTime(60_000));
  expect(result.current).toBe(new Date().setHours(0, 0, 0, 0));
});
