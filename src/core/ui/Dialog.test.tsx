/*
 * Opens dialogs alone, in pairs, from a menu and over a video, and checks what closes them, when
 * they ask first and where the keyboard goes afterwards. Most onClose functions here are mocks
 * that leave the dialog standing, so one dialog can take several attempts in a row, and tests take
 * a window away by rendering without it. Counts of calls add up within a test, so the order of its
 * steps matters. The last tests are about presses and keys that arrive just as a dialog or the
 * focus changes, and one of them runs on a clock of its own.
 */
import { act, cleanup, createEvent, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { sendPageEvent } from '../pageEvents';
import { ContextMenu, MenuItem } from './ContextMenu';
import { Dialog } from './Dialog';
import { useHoldsUnsaved } from './leaveDialog';
import { leaveWindows } from './leaveWindows';
import { PromptDialog } from './PromptDialog';

beforeAll(() => {
  // jsdom lays nothing out, so it has no observer of sizes.
  globalThis.ResizeObserver ??= class {
    observe() {}
    unobserve() {}
    disconnect() {}
  };
});
// Dialogs left open would count as windows of the next test, on top of its own or below them.
afterEach(cleanup);

/**
 * A browser sends keys to whatever has focus, or to the body if nothing has. Sending Escape there
 * also tests that focus is where the dialog needs it.
 */
function pressEscape() {
  fireEvent.keyDown(document.activeElement ?? document.body, { key: 'Escape' });
}

test('Escape closes only the top dialog, and none that is busy', () => {
  const closeLower = vi.fn();
  const closeUpper = vi.fn();
  function Pair({ upper, busy }: { upper: boolean; busy?: boolean }) {
    return (
      <Dialog title="Lower" mark="settings-overlay" onClose={closeLower} busy={busy}>
        <button type="button">In lower</button>
        {upper && (
          <Dialog title="Upper" mark="prompt-overlay" onClose={closeUpper}>
            <button type="button">In upper</button>
          </Dialog>
        )}
      </Dialog>
    );
  }
  const { rerender } = render(<Pair upper />);
  // Of two that open at once, the page shows the later one on top.
  expect([...document.querySelectorAll('.scrim')].map(({ classList }) => classList[1])).toEqual([
    'settings-overlay',
    'prompt-overlay',
  ]);
  pressEscape();
  // Only the upper one was asked to close. It still stands, as its onClose is a mock, and the next
  // render takes it away.
  expect([closeLower.mock.calls.length, closeUpper.mock.calls.length]).toEqual([0, 1]);

  rerender(<Pair upper={false} busy />);
  pressEscape();
  // The count covers both presses so far: the first went to the upper dialog, the second met a
  // busy one.
  expect(closeLower).not.toHaveBeenCalled();

  // The same dialog closes once it is no longer busy, so nothing of the ignored press remains.
  rerender(<Pair upper={false} />);
  pressEscape();
  expect(closeLower).toHaveBeenCalledOnce();
});

test('of two dialogs that open at once, the upper one gives the keyboard to the lower one', async () => {
  const Windows = ({ upper }: { upper: boolean }) => (
    <Dialog title="Lower" mark="settings-overlay" onClose={() => undefined}>
      {upper && (
        <Dialog title="Upper" mark="prompt-overlay" onClose={() => undefined}>
          <button type="button">In upper</button>
        </Dialog>
      )}
    </Dialog>
  );
  const page = (windows?: ReactNode) => (
    <>
      <textarea aria-label="message" />
      {windows}
    </>
  );
  const { rerender } = render(page());
  screen.getByLabelText('message').focus();
  // Both dialogs mount in one render, so the lower one does not hold focus for a time before the
  // upper one takes it.
  rerender(page(<Windows upper />));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByText('In upper')));
  rerender(page(<Windows upper={false} />));
  // The field had focus before both, but it lies below a dialog that is still open. Focus must go
  // to the lower dialog and not back to the field.
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('dialog', { name: 'Lower' })));
});

test('what was typed or chosen is not lost without a question', () => {
  const onClose = vi.fn();
  // Something inside a dialog can report that it holds unsaved work, beside the dialog's own
  // unsaved function. A second press takes the choice back, and with it the report.
  function Choice() {
    const [chosen, setChosen] = useState(false);
    useHoldsUnsaved(chosen);
    return (
      <button type="button" onClick={() => setChosen(!chosen)}>
        Choose
      </button>
    );
  }
  render(
    <Dialog
      title="Form"
      mark="ev-overlay"
      closeLabel="Close"
      unsaved={() => screen.getByLabelText<HTMLInputElement>('Name').value !== ''}
      onClose={onClose}
    >
      <input aria-label="Name" />
      <Choice />
    </Dialog>,
  );
  const field = screen.getByLabelText('Name');
  // dispatchEvent returns false when a listener cancels the event, which makes a browser ask
  // before it leaves the page. True here thus means that it would ask.
  const leavePage = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  // Nothing is typed or chosen yet, so the page can be left without a question.
  expect(leavePage()).toBe(false);
  fireEvent.input(field, { target: { value: 'Half a na' } });
  expect(leavePage()).toBe(true);

  // With text in the field, neither Escape nor a click beside the card closes the dialog, and
  // neither brings up the question. Only the close button asks.
  field.focus();
  pressEscape();
  fireEvent.click(document.querySelector('.ev-overlay') as Element);
  expect(screen.queryByRole('alertdialog')).toBeNull();
  const close = () => fireEvent.click(screen.getByLabelText('Close'));
  close();
  fireEvent.click(screen.getByText('Keep editing'));
  // The field is emptied and the choice made instead, so the next question comes from the choice
  // alone.
  fireEvent.input(field, { target: { value: '' } });
  fireEvent.click(screen.getByText('Choose'));
  close();
  // Up to here the close button has only asked: the first question was declined and the second is
  // still open.
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Discard'));
  expect(onClose).toHaveBeenCalledOnce();
  // The mock left the dialog open with its choice made. This press takes the choice back, so
  // nothing is held and the close button works at once, for the second call.
  fireEvent.click(screen.getByText('Choose'));
  close();
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('whoever goes elsewhere is asked about each window that holds something, before any of them closes', () => {
  const [closeForm, closeNotes, go] = [vi.fn(), vi.fn(), vi.fn()];
  render(
    <>
      <Dialog title="Form" mark="ev-overlay" unsaved onClose={closeForm}>
        Half a form
      </Dialog>
      <Dialog title="Notes" mark="prompt-overlay" unsaved onClose={closeNotes}>
        Half a note
      </Dialog>
    </>,
  );
  // The function given here is to run only when every window has agreed to close.
  const leave = () => act(() => leaveWindows(go));
  leave();
  // Whoever takes a call meanwhile is led away by no earlier request.
  act(() => sendPageEvent('velmora:talk-begins', 'call'));
  // The beginning of a call withdrew the question, so no button is left that could still lead
  // away.
  expect(screen.queryByText('Discard')).toBeNull();
  leave();
  fireEvent.click(screen.getByText('Discard'));
  // One window agreed and the other did not, which ends the whole request. The first answer does
  // not carry over to the next one.
  fireEvent.click(screen.getByText('Keep editing'));
  leave();
  fireEvent.click(screen.getByText('Discard'));
  // After one Discard of the two needed, nothing has closed and nobody has gone. Otherwise a
  // refusal at the second window would come too late for the first.
  expect([closeForm, closeNotes, go].map((call) => call.mock.calls.length)).toEqual([0, 0, 0]);
  // The last answer sets off everything: both windows close and the way on is taken, once each.
  fireEvent.click(screen.getByText('Discard'));
  expect([closeForm, closeNotes, go].map((call) => call.mock.calls.length)).toEqual([1, 1, 1]);
});

test('a press beside the card closes it, what began elsewhere and ends there does not', () => {
  const onClose = vi.fn();
  render(
    <>
      <button type="button">Disconnect</button>
      <Dialog title="Card" mark="prompt-overlay" onClose={onClose}>
        <p>Some text</p>
      </Dialog>
    </>,
  );
  const scrim = document.querySelector('.prompt-overlay') as Element;
  // This press begins inside the card and ends beside it, as when text is marked with the mouse
  // and the pointer slips out.
  fireEvent.pointerDown(screen.getByText('Some text'));
  fireEvent.click(scrim);
  fireEvent.pointerDown(scrim);
  // The second half of the double click that opened it.
  fireEvent.click(scrim, { detail: 2 });
  // The same by two slow clicks.
  fireEvent.click(screen.getByText('Disconnect'), { detail: 1 });
  // Begin and end both lie on the scrim, but this is a single click straight after another one on
  // the page below, so it still counts as part of opening the card.
  fireEvent.pointerDown(scrim);
  fireEvent.click(scrim, { detail: 1 });
  expect(onClose).not.toHaveBeenCalled();
  // This time the click carries no count of clicks, so its detail is zero, and the press begins
  // and ends on the scrim. It is the one that closes.
  fireEvent.pointerDown(scrim);
  fireEvent.click(scrim);
  expect(onClose).toHaveBeenCalledOnce();
});

test.each([
  ['mouse', false],
  ['touch', true],
])('a press beside the card by %s takes the keyboard out of its field: %s', (pointerType, goes) => {
  render(
    <Dialog title="Card" mark="prompt-overlay" onClose={() => {}}>
      <input />
    </Dialog>,
  );
  const scrim = document.querySelector('.prompt-overlay') as Element;
  const press = createEvent.pointerDown(scrim);
  // pointerType can only be read, so it is set as a property of this one event.
  Object.defineProperty(press, 'pointerType', { value: pointerType });
  fireEvent(scrim, press);
  // Moving focus is what a browser does by default on mousedown. False means that this was
  // prevented and the field keeps the keyboard, as for a mouse; after a touch it goes ahead.
  expect(fireEvent.mouseDown(scrim)).toBe(goes);
});

test('a dialog opened from a menu gives focus back to what had it before the menu', async () => {
  function Page() {
    // One state stands for both, so menu and dialog are not shown together. The menu's onClose
    // clears it only while it says 'menu', so the dialog stays whether the item's choice or the
    // closing comes first.
    const [shown, setShown] = useState<'menu' | 'dialog'>();
    return (
      <>
        <button type="button" onClick={() => setShown('menu')}>
          Row
        </button>
        {shown === 'menu' && (
          <ContextMenu
            x={0}
            y={0}
            label="Row"
            onClose={() => setShown((now) => (now === 'menu' ? undefined : now))}
          >
            <MenuItem onSelect={() => setShown('dialog')}>Rename</MenuItem>
          </ContextMenu>
        )}
        {shown === 'dialog' && (
          <Dialog title="Rename" mark="prompt-overlay" onClose={() => setShown(undefined)}>
            <input aria-label="Name" />
          </Dialog>
        )}
      </>
    );
  }
  render(<Page />);
  const row = screen.getByText('Row');
  // Focus has to be on the row before the menu opens, as this is the place to return to.
  row.focus();
  fireEvent.click(row);
  const item = await screen.findByRole('menuitem', { name: 'Rename' });
  act(() => item.focus());
  fireEvent.click(item);
  await waitFor(() => expect(document.activeElement).toBe(screen.getByLabelText('Name')));
  pressEscape();
  // The menu item that opened the dialog is gone by now, so focus must go back one step further,
  // to the row.
  await waitFor(() => expect(document.activeElement).toBe(row));
});

test('a refused prompt keeps the text and says why; while it runs it stays open', async () => {
  // Holds the reject function of the running submission, so that the test decides when it fails.
  let refuse = (_reason: Error) => {};
  const onSubmit = vi.fn(() => new Promise((_, reject) => (refuse = reject)));
  const onClose = vi.fn();
  render(
    <PromptDialog
      title="Create"
      placeholder="Name"
      submitLabel="Create"
      onSubmit={onSubmit}
      onClose={onClose}
    />,
  );
  const field = screen.getByLabelText<HTMLInputElement>('Name');
  expect(document.activeElement).toBe(field);
  fireEvent.change(field, { target: { value: ' Supper ' } });
  const form = field.form as HTMLFormElement;
  fireEvent.submit(form);
  // Sent while the first is still running, so it must not submit again. Escape below meets the
  // same state.
  fireEvent.submit(form);
  pressEscape();
  // One call, with its spaces: the prompt hands the text on as it was typed.
  expect(onSubmit.mock.calls).toEqual([[' Supper ']]);
  expect(onClose).not.toHaveBeenCalled();

  // The rejection runs inside act, so the message is on the page before the next line looks for
  // it.
  await act(async () => refuse(new Error('That name is taken.')));
  expect(screen.getByRole('alert').textContent).toBe('That name is taken.');
  expect(field.value).toBe(' Supper ');
  // Nothing is running any more, but the field still holds text, so Escape does not throw it away.
  // Cancel does so without a question.
  pressEscape();
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Cancel'));
  expect(onClose).toHaveBeenCalledOnce();
});

test('a video in full screen makes room for a dialog, which would open unseen and without the keyboard', async () => {
  document.exitFullscreen = vi.fn(async () => undefined);
  const value = document.createElement('video');
  // Set on the document itself and configurable, so that the last line of the test can delete it
  // again. Left in place, it would tell every later dialog of a video in full screen.
  Object.defineProperty(document, 'fullscreenElement', { value, configurable: true });
  render(
    <Dialog title="Question" mark="prompt-overlay" onClose={() => undefined}>
      Which?
    </Dialog>,
  );
  expect(document.exitFullscreen).toHaveBeenCalledOnce();
  // The dialog waits until full screen has been left, so right after the render there is none yet.
  expect(screen.queryByRole('dialog')).toBeNull();
  await screen.findByRole('dialog');
  Reflect.deleteProperty(document, 'fullscreenElement');
});

test('nobody who writes on as the focus is led to a button presses it', () => {
  render(
    <>
      <input />
      <select />
      <button
        type="button"
        onKeyDown={(event) => event.key === '+' && !event.repeat && event.preventDefault()}
      >
        Back to room
      </button>
    </>,
  );
  const button = screen.getByRole('button');
  const [field, list] = [screen.getByRole('textbox'), screen.getByRole('combobox')];
  // Sends the given keys and then a space to the button. True means that the space went through
  // and would press it, false that it was taken for more of the text.
  const pressesAfter = (...keys: [Element, string, repeat?: boolean][]) => {
    for (const [place, key, repeat] of keys) fireEvent.keyDown(place, { key, repeat });
    return fireEvent.keyDown(button, { key: ' ' });
  };
  expect(pressesAfter([field, 'a'])).toBe(false);
  // The letter already went to the button, as when focus moved in the middle of a word. Shift is
  // part of writing and does not end it.
  expect(pressesAfter([button, 'a'], [button, 'Shift'])).toBe(false);
  // With Tab people move to the button themselves, so the space after it is meant as a press.
  expect(pressesAfter([field, 'a'], [field, 'Tab'])).toBe(true);
  expect(pressesAfter([list, 'a'], [list, 'Tab'])).toBe(true);
  // The button handles this key itself and prevents its default, so it does not count as writing.
  expect(pressesAfter([button, '+'])).toBe(true);
  // The handler leaves a repeated key alone, yet holding down a key that the button handled does
  // not turn into writing either.
  expect(pressesAfter([button, '+'], [button, '+', true])).toBe(true);
});

test('a second press on what closes a dialog late goes to nothing below', () => {
  // Starts five seconds ahead of the real clock, so presses of earlier tests lie well in the past.
  let time = performance.now() + 5000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const press = () => fireEvent.pointerDown(document.body, { clientX: 50, clientY: 50 });
  // In the first row Join is pressed, 1300 ms pass, Tab is pressed and the dialog goes: the press
  // that follows is held back. It is heard if only 100 ms passed, if Escape came in between, or if
  // the click was on plain text instead of a button.
  for (const [pressed, answerMs, key, isHeard] of [
    ['Join', 1300, 'Tab', false],
    ['Join', 100, 'Tab', true],
    ['Join', 1300, 'Escape', true],
    ['By its code', 1300, 'Tab', true],
  ] as const) {
    const { unmount } = render(
      <Dialog title="Join a server" mark="settings-overlay" onClose={vi.fn()}>
        <p>By its code</p>
        <button type="button">Join</button>
      </Dialog>,
    );
    const part = screen.getByText(pressed);
    // Without layout each box would be empty. This one contains the point 50, 50, where the later
    // press lands.
    part.getBoundingClientRect = () => new DOMRect(0, 0, 100, 100);
    fireEvent.click(part);
    time += answerMs;
    fireEvent.keyDown(part, { key });
    // Stands for an answer that arrives and closes the dialog, while the finger may already be on
    // its way down again.
    unmount();
    expect(press()).toBe(isHeard);
    // Another 600 ms later the same press is heard in every row, so it is held back for a short
    // time only.
    time += 600;
    expect(press()).toBe(true);
  }
  now.mockRestore();
});

test('a slow second tap on what opens a dialog presses nothing in it', () => {
  const remove = vi.fn();
  function Entry() {
    const [isAsking, setAsking] = useState(false);
    return (
      <>
        <button type="button" onClick={() => setAsking(true)}>
          Delete
        </button>
        {isAsking && (
          <Dialog title="Delete entry?" mark="prompt-overlay" onClose={() => setAsking(false)}>
            <button type="button" onClick={remove}>
              Delete entry
            </button>
          </Dialog>
        )}
      </>
    );
  }
  render(<Entry />);
  // Where no test before has pressed.
  const tap = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1, clientX: 300 });
  tap('Delete');
  // The dialog is there as soon as the first tap is handled, and this tap lands at the same point
  // with a click count of one. It is not marked as a double click, so it has to be recognised in
  // another way.
  tap('Delete entry');
  expect(remove).not.toHaveBeenCalled();
  // The same tap again goes through with no wait between, so just one tap is swallowed and the
  // button is not blocked for longer.
  tap('Delete entry');
  expect(remove).toHaveBeenCalledOnce();
});
