/*
 * Plays the desktop shell to the picker through a stub on `window.velmora`: the test keeps the
 * listener that the component registers, sends it lists, and checks which ids reach `pick`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import type { CaptureSource } from '@/core/api/desktopBridge';
import { ScreenSharePicker } from './ScreenSharePicker';

afterEach(() => {
  delete window.velmora;
});

it('answers the desktop shell once, and keeps the pictures that it has', () => {
  let send: (sources: CaptureSource[]) => void = () => undefined;
  const pick = vi.fn();
  const onSources = (listener: typeof send) => {
    send = listener;
    return undefined;
  };
  window.velmora = { screen: { onSources, pick } };
  render(<ScreenSharePicker />);
  const source = (thumbnail: string): CaptureSource => ({
    id: 's1',
    name: 'Screen 1',
    kind: 'screen',
    thumbnail,
  });

  act(() => send([source('data:image/png;base64,AAAA')]));
  // The same source comes again without a picture, so the one from the first list has to stay.
  act(() => send([source('')]));
  const button = screen.getByRole('button', { name: 'Screen 1' });
  expect(button.querySelector('img')?.src).toContain('AAAA');
  expect(screen.queryByText('Windows')).toBeNull();

  fireEvent.click(button);
  expect(screen.queryByRole('dialog')).toBeNull();
  // The answer has closed the dialog; a new list opens it again, and closing answers null.
  act(() => send([source('')]));
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  expect(pick.mock.calls).toEqual([['s1'], [null]]);
});
