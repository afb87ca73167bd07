/*
 * Lets the countdown run out while a chat field outside it has the focus, and checks that the
 * panel has opened without taking that focus away.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { PhotoCountdown } from './PhotoCountdown';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('whoever writes to the others before the picture is taken goes on writing', async () => {
  vi.useFakeTimers();
  vi.spyOn(api, 'memories').mockResolvedValue({ canModerate: false, notes: [], photos: [] });
  const memories = { roomId: 'den', version: 0, snapshot: async () => null, onClose: () => {} };
  render(
    <>
      <input aria-label="Chat" />
      <PhotoCountdown {...memories} den={undefined} takesPicture />
    </>,
  );
  screen.getByLabelText('Chat').focus();
  // Four steps outlast the waits of 900, 900, 900 and 350 ms. Each has its own `act`, so that
  // React can set the next timer before the clock moves on.
  for (let step = 0; step < 4; step++) await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(screen.getByLabelText('Close memories')).toBeTruthy();
  expect(document.activeElement).toBe(screen.getByLabelText('Chat'));
});
