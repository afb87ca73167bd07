/*
 * Drives the update pill through a faked desktop bridge on `window.velmora`. One test follows an
 * install that the shell reports as failed, the other counts the questions that unsaved work puts
 * before an install.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { DesktopUpdateStatus } from '@/core/api/desktopBridge';
import { Dialog } from '@/core/ui/Dialog';
import { guardWork } from '@/core/ui/unsavedWork';
import { UpdatePill } from './UpdatePill';

afterEach(() => {
  cleanup();
  delete window.velmora;
});

test('an install that fails can be tried again', async () => {
  // Receives the pill's own status listener, so that the test can speak as the shell later on.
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
  // `toBe` checks that the same button changed its label, so the reference stays good for the
  // lines below.
  expect(await screen.findByText('Restarting…')).toBe(update);
  expect(update.disabled).toBe(true);

  // A message beside `downloaded` is how a failed install is told; the state alone would not free
  // the button.
  act(() => tell({ state: 'downloaded', message: 'The disk is full.' }));
  expect(update.disabled).toBe(false);
  expect(screen.getByText('Update needs a retry')).toBeTruthy();
});

test.each([0, 1])('an update asks before a half-written form and %i recordings go', async (recordings) => {
  const install = vi.fn();
  window.velmora = { updates: { status: async () => ({ state: 'downloaded', version: '0.2.0' }), install } };
  function Form() {
    const [isOpen, setOpen] = useState(true);
    if (!isOpen) return null;
    return (
      <Dialog title="Create event" mark="ev-overlay" unsaved onClose={() => setOpen(false)}>
        Soup night
      </Dialog>
    );
  }
  render(
    <>
      <UpdatePill />
      <Form />
    </>,
  );
  // Stands for a running recording; with 0 recordings the guard reports nothing to lose.
  const endRecording = guardWork(() => recordings > 0);
  fireEvent.click(await screen.findByText('Update'));
  // Runs once for the form alone and twice with a recording: the first Discard closes the dialog,
  // the second answers the pill's own question. Before each of them, nothing may have been
  // installed.
  for (let asked = 0; asked <= recordings; asked++) {
    expect(install).not.toHaveBeenCalled();
    fireEvent.click(screen.getByText('Discard'));
  }
  expect(install).toHaveBeenCalledOnce();
  endRecording();
});
