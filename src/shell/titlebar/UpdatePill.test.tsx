import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import type { DesktopUpdateStatus } from '@/core/api/desktopBridge';
import { UpdatePill } from './UpdatePill';

afterEach(() => {
  cleanup();
  delete window.velmora;
});

test('an install that fails can be tried again', async () => {
  let tell: (status: DesktopUpdateStatus) => void = () => {};
  window.velmora = {
    updates: {
      status: async () => ({ state: 'downloaded', version: '0.2.0' }),
      onStatus: (listener) => {
        tell = listener;
        return undefined;
      },
      install: () => {},
    },
  };
  render(<UpdatePill />);
  const update = await screen.findByRole<HTMLButtonElement>('button', { name: 'Update' });
  fireEvent.click(update);
  expect(await screen.findByText('Restarting…')).toBe(update);
  expect(update.disabled).toBe(true);

  act(() => tell({ state: 'downloaded', message: 'The disk is full.' }));
  expect(update.disabled).toBe(false);
  expect(screen.getByText('Update needs a retry')).toBeTruthy();
});
