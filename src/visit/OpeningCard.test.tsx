/*
 * Checks what the card shown while a room opens does to a field that already has the focus. A
 * field behind it must not receive Enter until the card is gone, while one in a window marked with
 * the scrim class goes on as before.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { OpeningCard } from './OpeningCard';

afterEach(cleanup);

/** Gives the focus to a field, and then opens a room behind or over it. */
function openRoomBeside(beside: ReactNode) {
  // The field keeps its place in the tree with or without the card, so it stays the same element
  // throughout.
  const page = (isOpening: boolean) => (
    <>
      {beside}
      {isOpening && <OpeningCard icon={null} title="Opening My Room…" note="" />}
    </>
  );
  const { rerender } = render(page(false));
  const field = screen.getByRole('textbox');
  field.focus();
  rerender(page(true));
  return { field, open: () => rerender(page(false)) };
}

test('a half-written message is not sent by Enter while a room opens over it', () => {
  const send = vi.fn();
  const { field, open } = openRoomBeside(<textarea onKeyDown={send} />);
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(send).not.toHaveBeenCalled();
  open();
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(send).toHaveBeenCalledOnce();
});

test('whoever writes in a window above a room that opens goes on there', () => {
  const { field } = openRoomBeside(
    <div className="scrim">
      <input />
    </div>,
  );
  // fireEvent returns false once a handler has prevented the default; true means the key was left
  // to the field.
  expect(fireEvent.keyDown(field, { key: 'Enter' })).toBe(true);
});
