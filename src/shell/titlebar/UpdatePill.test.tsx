import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { DesktopUpdateStatus } from '@/core/api/desktopBridge';
import { Dialog } from '@/core/ui/Dialog';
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

test('an update asks before a half-written form goes with the program', async () => {
  const install = vi.fn();
  window.velmora = { updates: { status: async () => ({ state: 'downloaded', version: '0.2.0' }), install } };
  render(
    <>
      <UpdatePill />
      <Dialog title="Create event" mark="ev-overlay" unsaved onClose={vi.fn()}>
        Soup night
      </Dialog>
    </>,
  );
  fireEvent.click(await screen.findByText('Update'));
  expect(install).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Discard'));
  expect(install).toHaveBeenCalledOnce();
});
