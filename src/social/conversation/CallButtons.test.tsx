/*
 * Checks that key presses left over from hanging up start no new call, while a mouse click does so
 * at once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { CallButtons } from './CallButtons';

afterEach(() => void vi.useRealTimers());

it('does not call again when the key that hung up is pressed twice or held down', () => {
  vi.useFakeTimers();
  const startCall = vi.fn();
  useCallStore.setState({ status: 'active', startCall });
  render(<CallButtons conversationId="c" person={{ displayName: 'Ben' } as PersonSummary} />);
  // Going idle is what makes the buttons note the time of hanging up.
  act(() => useCallStore.setState({ status: 'idle' }));
  const button = screen.getByRole('button', { name: 'Start voice call' });
  // Five presses 300 ms apart last 1500 ms, longer than the one-second limit, so each ignored
  // press has to start it anew.
  for (let press = 0; press < 5; press++) {
    vi.advanceTimersByTime(300);
    fireEvent.click(button, { detail: 0 });
  }
  expect(startCall).not.toHaveBeenCalled();
  fireEvent.click(button, { detail: 1 });
  // After a pause longer than the limit, a key press counts again.
  vi.advanceTimersByTime(1500);
  fireEvent.click(button, { detail: 0 });
  expect(startCall).toHaveBeenCalledTimes(2);
});
