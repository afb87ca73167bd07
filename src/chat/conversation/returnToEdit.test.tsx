import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { resumeEdit, returnToEdit } from './returnToEdit';

afterEach(cleanup);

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
  fireEvent.mouseDown(screen.getByRole('button'));
  fireEvent.keyDown(at('Edit message'), { key: 'a' });
  fireEvent.input(at('Edit message'));
  at('Message').focus();
  fireEvent.keyDown(at('Message'), { key: 'Enter' });
  expect(document.activeElement).toBe(at('Edit message'));
});

test('Enter is for the change also after the page was loaded anew', async () => {
  const openPage = async () => {
    window.dispatchEvent(new Event('pagehide'));
    cleanup();
    vi.resetModules();
    const { useAuthStore } = await import('@/core/auth/authStore');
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

const write = (name: string) => fireEvent.keyDown(screen.getByLabelText(name), { key: 'a' });
const pressButton = () => fireEvent.mouseDown(screen.getByRole('button'));
test.each([
  ['in the middle of a change writes on in it', 'Edit message', () => {}],
  ['to a change after a press beside it writes on in it', 'Edit message', pressButton],
  ['in the middle of a new message writes on in that', 'Message', () => write('Message')],
  [
    'to a file chosen in the middle of a change writes on below it',
    'Message',
    () => {
      pressButton();
      screen.getByLabelText('Message').focus();
    },
  ],
])('whoever comes back %s', (_what, meant, act) => {
  show();
  write('Message');
  write('Edit message');
  act();
  cleanup();
  const view = show().container.firstElementChild as Element;
  // Nothing is laid out here.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 9, 9));
  document.elementFromPoint = () => screen.getByLabelText('Edit message');
  screen.getByLabelText('Message').focus();
  resumeEdit('kitchen', view);
  expect(document.activeElement).toBe(screen.getByLabelText(meant));
});
