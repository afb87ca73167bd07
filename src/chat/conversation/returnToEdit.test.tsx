/*
 * Checks which field has the focus after Enter is pressed in the message field, when a change to
 * an older message was under way. Each test types into the edit field, brings the view back or
 * stays in it, then presses Enter below. The edit field is expected to get the focus, unless the
 * person has since turned to the new message.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { returnToEdit } from './returnToEdit';

afterEach(cleanup);

/**
 * The same id on each call makes a second drawing count as the same conversation. The last test
 * hands in its own import, as the one above belongs to the old modules.
 */
const show = (handlers = returnToEdit) =>
  render(
    <div {...handlers('kitchen')}>
      <div data-mid="1">
        <textarea aria-label="Edit message" />
      </div>
      <div className="composer">
        <button type="button">Attach files</button>
        <textarea aria-label="Message" />
      </div>
    </div>,
  );

test.each([
  ['as the first thing', 'Edit message', () => {}],
  ['once a file was chosen', 'Message', () => fireEvent.mouseDown(screen.getByRole('button'))],
  ['once words were dictated', 'Message', () => fireEvent.input(screen.getByLabelText('Message'))],
  ['once a file was dropped', 'Message', () => fireEvent.drop(screen.getByLabelText('Message'))],
])('back in the middle of a change, Enter %s is for: %s', (_when, meant, act) => {
  show();
  fireEvent.keyDown(screen.getByLabelText('Edit message'), { key: 'a' });
  // Only the view goes here; the modules keep their state, unlike in the last test.
  cleanup();
  show();
  act();
  const field = screen.getByLabelText('Message');
  field.focus();
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(document.activeElement).toBe(screen.getByLabelText(meant));
});

test('Enter is for the change also where a search has led back into the same view', () => {
  show();
  const at = (name: string) => screen.getByLabelText(name);
  // This comes before the typing in the edit field, so it must not count against the change.
  fireEvent.mouseDown(screen.getByRole('button'));
  fireEvent.keyDown(at('Edit message'), { key: 'a' });
  fireEvent.input(at('Edit message'));
  at('Message').focus();
  fireEvent.keyDown(at('Message'), { key: 'Enter' });
  expect(document.activeElement).toBe(at('Edit message'));
});

test('Enter is for the change also after the page was loaded anew', async () => {
  const openPage = async () => {
    // Sent while the view still stands, as when a real page is left.
    window.dispatchEvent(new Event('pagehide'));
    cleanup();
    vi.resetModules();
    const { useAuthStore } = await import('@/core/auth/authStore');
    // The store is new after the reset as well, so the user has to be set before each drawing.
    useAuthStore.setState({ user: { id: 'ada' } as never });
    show((await import('./returnToEdit')).returnToEdit);
  };
  await openPage();
  fireEvent.keyDown(screen.getByLabelText('Message'), { key: 'a' });
  fireEvent.keyDown(screen.getByLabelText('Edit message'), { key: 'a' });
  await openPage();
  const field = screen.getByLabelText('Message');
  field.focus();
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(document.activeElement).toBe(screen.getByLabelText('Edit message'));
});
