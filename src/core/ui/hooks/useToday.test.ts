import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { useToday } from './useToday';

test('whoever opens the lid the day after sees soon that it is another day', () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 18) });
  onTestFinished(() => void vi.useRealTimers());
  const { result } = renderHook(useToday);
  expect(result.current).toContain('Mar 10');
  // Time passes, and no timer runs.
  vi.setSystemTime(new Date(2026, 2, 11, 9));
  act(() => vi.advanceTimersByTime(60_000));
  expect(result.current).toContain('Mar 11');
});
