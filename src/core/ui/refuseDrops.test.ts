/*
 * Sends made-up drag events past the window listeners of `refuseDrops` and reads the frame's
 * `pointerEvents` after each step, with fake timers in place of the wait.
 */
import { expect, test, vi } from 'vitest';
import { refuseDrops } from './refuseDrops';

test('a player gets presses, but no files that are dragged over it', () => {
  vi.useFakeTimers();
  const frame = document.createElement('iframe');
  const stop = refuseDrops(frame);
  const drag = (type: string) =>
    document.body.dispatchEvent(
      Object.assign(new Event('dragover', { bubbles: true }), { dataTransfer: { types: [type] } }),
    );
  drag('text/plain');
  expect(frame.style.pointerEvents).toBe('');
  drag('Files');
  expect(frame.style.pointerEvents).toBe('none');
  vi.runAllTimers();
  expect(frame.style.pointerEvents).toBe('');
  // Takes the listeners away, so the drag after it changes nothing.
  stop?.();
  drag('Files');
  expect(frame.style.pointerEvents).toBe('');
});
