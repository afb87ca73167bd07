/*
 * Drops files on an element with the handlers and on a dialog that it renders elsewhere, and
 * checks that only the former are taken.
 */
import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { createPortal } from 'react-dom';
import { afterEach, expect, test, vi } from 'vitest';
import { useFileDrop } from './useFileDrop';

afterEach(cleanup);

const onFiles = vi.fn();

function Chat() {
  return (
    <div {...useFileDrop(onFiles).dropHandlers}>
      <p>A message</p>
      {createPortal(<p>A dialog over it</p>, document.body)}
    </div>
  );
}

test.each([
  ['A message', true],
  ['A dialog over it', false],
])('files dropped on: %s', (place, taken) => {
  onFiles.mockClear();
  render(<Chat />);
  // Created apart from being fired, so that it can be asked afterwards whether its default was
  // prevented.
  const drop = createEvent.drop(screen.getByText(place), { dataTransfer: { types: ['Files'], files: [] } });
  fireEvent(screen.getByText(place), drop);
  expect(onFiles).toHaveBeenCalledTimes(taken ? 1 : 0);
  // Else the browser would be kept from refusing them.
  expect(drop.defaultPrevented).toBe(taken);
});
