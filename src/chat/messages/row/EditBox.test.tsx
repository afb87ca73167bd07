/*
 * Checks who has the keyboard when an edit box appears: the box, or the field in which its writer
 * has gone on. Each test puts an edit into `newEdits`, draws the box beside another field and
 * looks at the focus, mostly a frame later. The clock is mocked where the time since a key or a
 * refusal decides. The last test is about the row staying drawn instead.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { rowsInUse } from '../list/rowsInUse';
import { type MessageEdit, newEdits } from '../useMessageEdits';
import { EditBox } from './EditBox';

const nothing = () => undefined;

beforeEach(() => {
  // Stands in for the browser's observer and never reports a size.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = nothing;
      disconnect = nothing;
    },
  );
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const box = (edit: MessageEdit) => (
  <EditBox edit={edit} onChange={nothing} onSave={nothing} onCancel={nothing} />
);
const show = (edit: MessageEdit) => render(box(edit));
/**
 * Only an edit in `newEdits` may take the focus, and the box removes it soon after it is drawn, so
 * each test needs a new object.
 */
const begun = (edit: MessageEdit) => {
  newEdits.add(edit);
  return edit;
};
/**
 * The box asks for its frame while it is drawn, so its callback has run before this one resolves.
 */
const nextFrame = () => new Promise(requestAnimationFrame);

it.each([
  ['a change refused at once goes on in its box', 100, '', 'Enter', 'Edit message'],
  ['so it does beside words that the next Enter would send', 100, 'Who brings', 'Enter', 'Edit message'],
  ['one refused as the line comes back leaves the keyboard where it is', 4000, '', 'Enter', 'Elsewhere'],
  ['one refused while its writer looks for something takes no letter of that', 100, 'pump', 'p', 'Elsewhere'],
])('%s', async (_, afterMs, written, key, whose) => {
  render(<input aria-label="Elsewhere" defaultValue={written} />);
  const elsewhere = screen.getByLabelText('Elsewhere');
  elsewhere.focus();
  // The key falls at 10,000 ms and the refusal at 10,100 or 14,000, which decides whether it still
  // counts as the answer to that key.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(10_000);
  fireEvent.keyDown(elsewhere, { key });
  clock.mockReturnValue(10_000 + afterMs);
  show(begun({ original: 'Soup', text: 'Soup?', error: 'The connection to the server is lost.' }));
  await nextFrame();
  expect(document.activeElement).toBe(screen.getByLabelText(whose));
});

it.each([
  ['Enter', 'Edit message', 'at once', nothing],
  ['p', 'Message', 'at once', nothing],
  ['Enter', 'Message', 'after a click there', () => fireEvent.pointerDown(screen.getByLabelText('Message'))],
  ['Enter', 'Message', 'a minute later', () => vi.spyOn(performance, 'now').mockReturnValue(80_000)],
])('after a change refused late, “%s” in a half-written message goes to “%s” %s', (key, whose, _, wait) => {
  // No key comes before the box here. The refusal is at 20,000 ms, so the last case, at 80,000, is
  // 60 s later and beyond the 10 s limit.
  vi.spyOn(performance, 'now').mockReturnValue(20_000);
  const onKeyDown = vi.fn();
  render(<textarea aria-label="Message" defaultValue="Who brings" onKeyDown={onKeyDown} />);
  const message = screen.getByLabelText('Message');
  message.focus();
  show(begun({ original: 'Soup', text: 'Soup?', error: 'The connection to the server is lost.' }));
  wait();
  fireEvent.keyDown(message, { key });
  expect(document.activeElement).toBe(screen.getByLabelText(whose));
  // An Enter that leads back is stopped on its way down and never reaches the message, which would
  // send it. Other keys arrive as usual.
  expect(onKeyDown).toHaveBeenCalledTimes(whose === 'Message' ? 1 : 0);
});

it('“Edit” leads to the box, although its menu gives the keyboard back to a half-written message', async () => {
  render(<textarea aria-label="Message" defaultValue="Who brings" />);
  show(begun({ original: 'Soup', text: 'Soup' }));
  // Comes after the box is drawn but before its frame, just as a closing menu returns the focus.
  screen.getByLabelText('Message').focus();
  await nextFrame();
  expect(document.activeElement).toBe(screen.getByLabelText('Edit message'));
});

it('a box that comes back as its row is scrolled to leaves the keyboard to the next message', async () => {
  render(<textarea aria-label="Message" />);
  const edit = begun({ original: 'Soup', text: 'Soup' });
  show(edit).unmount();
  // Gives the box time to take the edit out of `newEdits`, so that the same object no longer
  // counts as new below.
  await nextFrame();
  screen.getByLabelText('Message').focus();
  show(edit);
  await nextFrame();
  expect(document.activeElement).toBe(screen.getByLabelText('Message'));
});

it('a half-changed message stays on the page while its writer looks at something further up', () => {
  // The edit is not in `newEdits`, so the box takes no focus and its `in-use` class alone has to
  // keep the row.
  const { container } = render(<div data-row={7}>{box({ original: 'Soup', text: 'Soup and' })}</div>);
  expect(rowsInUse(container)).toEqual([7]);
});
