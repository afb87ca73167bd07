/*
 * Checks where the keyboard goes when windows, rings, call controls or whole fields come and go.
 * Each test focuses something, sends key or pointer events, changes the page by rendering it
 * again, and then looks at the focused element or at the keys that got through. What
 * focusReturn.ts remembers of presses and fields lives in its module and outlasts a test, so the
 * order of events counts, and tests with a clock of their own set it far apart.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { createRef, useRef } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { Dialog } from './Dialog';
import { useFocusTakeover } from './focusReturn';
import { Popover } from './Popover';

afterEach(cleanup);

/**
 * The tabIndex lets code focus the toolbar as a whole, which is where useFocusTakeover() leads
 * whoever works by keyboard.
 */
function Controls() {
  const bar = useRef<HTMLDivElement>(null);
  useFocusTakeover(bar);
  return (
    <div ref={bar} role="toolbar" tabIndex={-1}>
      <button type="button">Work</button>
    </div>
  );
}

interface PageProps {
  rings?: boolean;
  talks?: boolean;
  writesInWindow?: boolean;
}

const close = () => undefined;

/**
 * The ring's mark is the class name by which focusReturn.ts recognises a press as the answer to a
 * call.
 */
function Page({ rings, talks, writesInWindow }: PageProps) {
  return (
    <>
      <input aria-label="message" />
      <input aria-label="another message" />
      {writesInWindow && (
        <Dialog title="Poll" mark="prompt-overlay" onClose={close}>
          <input aria-label="question" />
        </Dialog>
      )}
      {rings && (
        <Dialog title="Ada is calling" mark="call-modal-overlay" onClose={close}>
          <button type="button">Accept</button>
        </Dialog>
      )}
      {talks && <Controls />}
    </>
  );
}

/**
 * The click has to come last: its `detail` of 0 is what makes isWorkedByKeys true, and a keydown
 * after it would reset that.
 */
const pressByKey = (element: HTMLElement) => {
  fireEvent.keyDown(element, { key: 'Enter' });
  fireEvent.click(element, { detail: 0 });
};
/**
 * These events move no focus by themselves, so a test that needs it on the pressed button calls
 * focus() as well.
 */
const pressByMouse = (element: HTMLElement) => {
  fireEvent.pointerDown(element);
  fireEvent.click(element, { detail: 1 });
};
/**
 * Gives the zero-delay timer in orphan() its turn, after which the focus is given back.
 */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 20)));
/**
 * The toolbar has no label and so answers with its role; null means that the focus is on the body,
 * thus nowhere.
 */
const focused = () => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.role;

interface Case extends Pick<PageProps, 'writesInWindow'> {
  answer: (button: HTMLElement) => void;
  /** Happens before the controls are there, whose code may have yet to load. */
  meanwhile?: () => void;
  /** What stands in the field by then. */
  words?: string;
  leadsTo: string;
}

it.each<[string, Case]>([
  ['answered by keyboard leads to the controls', { answer: pressByKey, leadsTo: 'toolbar' }],
  [
    'answered by keyboard leads to controls that load late',
    { answer: pressByKey, meanwhile: () => undefined, leadsTo: 'toolbar' },
  ],
  ['answered by mouse leads back to the words', { answer: pressByMouse, leadsTo: 'message' }],
  [
    'answered by keyboard leads back to half-written words',
    { answer: pressByKey, words: 'It was ', leadsTo: 'message' },
  ],
  [
    'answered over an open window leads back into it',
    { answer: pressByKey, writesInWindow: true, leadsTo: 'question' },
  ],
  [
    'takes nobody away from where they went meanwhile',
    {
      answer: pressByKey,
      // The focusin that this causes clears `untouched`, so the late controls find no lost focus
      // to take over.
      meanwhile: () => screen.getByLabelText('another message').focus(),
      leadsTo: 'another message',
    },
  ],
])('a ring %s', async (_, { answer, meanwhile, words = '', writesInWindow, leadsTo }) => {
  const { rerender } = render(<Page />);
  screen.getByLabelText('message').focus();
  fireEvent.input(screen.getByLabelText('message'), { target: { value: words } });
  rerender(<Page writesInWindow={writesInWindow} />);
  // The ring comes in a step of its own, after the window, so that its way back starts inside that
  // window and not at the message.
  rerender(<Page writesInWindow={writesInWindow} rings />);
  answer(screen.getByRole('button', { name: 'Accept' }));
  if (meanwhile) {
    // With the ring gone and its timer run, `orphaned` is empty, and the controls depend on
    // `untouched`. Without this step, ring and controls change places in one render and `orphaned`
    // is still set.
    rerender(<Page />);
    await settle();
    act(meanwhile);
  }
  rerender(<Page writesInWindow={writesInWindow} talks />);
  await settle();
  expect(focused()).toBe(leadsTo);
});

it('a ring over a field that has gone by itself leads back to what is still there', async () => {
  const { rerender } = render(<Page />);
  screen.getByLabelText('message').focus();
  rerender(<Page writesInWindow />);
  rerender(<Page writesInWindow rings />);
  // The window goes from under the ring, whose way back starts with the question field. Nothing
  // that stood around that field inside its layer is left either, so focusFirst() moves on to the
  // next entry, the message.
  rerender(<Page rings />);
  pressByMouse(screen.getByText('Accept'));
  rerender(<Page />);
  await settle();
  expect(focused()).toBe('message');
});

it('controls that give way to others by mouse leave the keyboard in their view', async () => {
  const view = (step: string) => (
    <section tabIndex={-1} aria-label="voice">
      <Controls key={step} />
    </section>
  );
  const { rerender } = render(view('join'));
  const button = screen.getByRole('button', { name: 'Work' });
  button.focus();
  pressByMouse(button);
  // Another key makes React replace the controls while their section stays. As that view is still
  // connected, giveBack() gets the section alone and not the older path.
  rerender(view('inside'));
  await settle();
  expect(focused()).toBe('voice');
});

it('controls that go lead back to the words also when frames are drawn ahead of timers', async () => {
  let frames = 0;
  // The first two frames run as microtasks, before the timer of orphan(). From the third on they
  // are timers themselves: goOn() asks for another frame as long as `orphaned` is set, and with
  // microtasks alone that timer would never get its turn.
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) =>
    ++frames > 2 ? setTimeout(draw) : queueMicrotask(draw),
  );
  const page = (talks: boolean) => (
    <>
      <input aria-label="message" />
      {talks && (
        <section>
          <button type="button">Dock</button>
          <Controls />
        </section>
      )}
    </>
  );
  const { rerender } = render(page(false));
  screen.getByLabelText('message').focus();
  rerender(page(true));
  // The button is outside the toolbar but in the same section, which counts as the controls' view.
  // If goOn() did not wait for the timer, the container around the removed section would get the
  // focus ahead of the message.
  screen.getByRole('button', { name: 'Dock' }).focus();
  rerender(page(false));
  await settle();
  vi.unstubAllGlobals();
  expect(focused()).toBe('message');
});

it.each([
  ['e', undefined],
  ['Enter', 'message'],
])('a window that closes right after %s in its field leaves the keyboard to %s', async (key, whose) => {
  const { rerender } = render(<Page />);
  screen.getByLabelText('message').focus();
  rerender(<Page writesInWindow />);
  fireEvent.keyDown(screen.getByLabelText('question'), { key });
  rerender(<Page />);
  // Somebody who writes on after a pause may do so before a busy device gives the focus back.
  const next = new KeyboardEvent('keydown', { key: 'n', bubbles: true });
  // An own property hides the event's read-only time. At 1500 ms the key is past WRITING_MS, so it
  // is not swallowed and clears `unfinished`; that somebody was cut off must have been noted as
  // the window closed.
  Object.defineProperty(next, 'timeStamp', { value: next.timeStamp + 1500 });
  fireEvent(document.body, next);
  await settle();
  expect(focused() ?? undefined).toBe(whose);
});

it('letters typed in a window while their field is switched off work no shortcut', async () => {
  const heard: string[] = [];
  const listen = ({ key }: KeyboardEvent) => void heard.push(key);
  // The module's listener sits on the same target and was added first, so its
  // stopImmediatePropagation() keeps a key from being heard here.
  window.addEventListener('keydown', listen, true);
  const form = (isSaving: boolean) => (
    <fieldset data-layer disabled={isSaving}>
      <textarea />
    </fieldset>
  );
  const { rerender } = render(form(false));
  const field = screen.getByRole('textbox');
  field.focus();
  rerender(form(true));
  // Sent to the body, as a field that is switched off gets no keys. "m" is one character long and
  // is held back, while "Escape" is no text and goes through.
  for (const key of ['m', 'Escape']) fireEvent.keyDown(document.body, { key });
  rerender(form(false));
  await settle();
  expect(document.activeElement).toBe(field);
  fireEvent.keyDown(field, { key: 'e' });
  window.removeEventListener('keydown', listen, true);
  expect(heard).toEqual(['Escape', 'e']);
});

it.each([
  ['no frame for whoever leaves their words by mouse', pressByMouse, 'none'],
  ['a frame for whoever works by keyboard', pressByKey, ''],
])('a page that takes over the focus has %s', async (_, press, outline) => {
  // When the text area goes, `main` is the nearest thing around it that is left, and letFocus()
  // makes it focusable for as long as it has the focus.
  const page = (writes: boolean) => (
    <main>
      <button type="button">Friends</button>
      {writes && <textarea />}
    </main>
  );
  const { rerender } = render(page(true));
  screen.getByRole('textbox').focus();
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
  press(screen.getByRole('button'));
  rerender(page(false));
  const main = screen.getByRole('main');
  await waitFor(() => expect(document.activeElement).toBe(main));
  // Another window comes to the front, and goes again.
  fireEvent.focusOut(main);
  // The event was only sent, and `main` still has the focus, so letFocus() has not yet cleaned up
  // and the outline is as it was set.
  expect(main.style.outline).toBe(outline);
  // A dialog leads back there as well.
  const dialog = render(
    <Dialog title="Find" mark="prompt-overlay" onClose={close}>
      <input />
    </Dialog>,
  );
  await settle();
  expect(document.activeElement).not.toBe(main);
  dialog.unmount();
  await waitFor(() => expect(document.activeElement).toBe(main));
  // This time `main` is itself the element to return to, not what stood around a lost one, so it
  // gets no frame in either case.
  expect(main.style.outline).toBe('none');
});

it('whoever sends a form and touches Shift works what comes next', () => {
  const { rerender } = render(<textarea />);
  // Enter clears both `letter` and `unfinished`, and Shift leaves them so. Otherwise the Enter on
  // the next button, less than a second after the "a", would be prevented.
  for (const key of ['a', 'Enter', 'Shift']) fireEvent.keyDown(screen.getByRole('textbox'), { key });
  rerender(<button type="button">Next</button>);
  expect(fireEvent.keyDown(screen.getByRole('button'), { key: 'Enter' })).toBe(true);
});

it('whoever opens a window by mouse in mid-sentence and writes on presses nothing in it, until they mean to', () => {
  const { rerender } = render(<textarea />);
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
  // Pressed this soon after a letter, the pointer itself becomes `letter`, which is what
  // isInMidSentence() looks for.
  pressByMouse(document.body);
  rerender(
    <div role="dialog">
      <button type="button">Cancel</button>
    </div>,
  );
  const isPressed = (after: number, key = ' ') => {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true });
    Object.defineProperty(event, 'timeStamp', { value: event.timeStamp + after });
    return fireEvent(screen.getByRole('button'), event);
  };
  // Both times count from the pointer press, as a prevented key does not replace `letter`: 1500 ms
  // is within HAND_BACK_MS, though past WRITING_MS, and 2500 ms is beyond both.
  expect([isPressed(1500), isPressed(2500)]).toEqual([false, true]);
  isPressed(0, 'Tab');
  expect(isPressed(0)).toBe(true);

  // A button that was there before, such as one that moves a photo on, is meant.
  rerender(
    <>
      <textarea />
      <button type="button">Move on</button>
    </>,
  );
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
  pressByMouse(document.body);
  // Outside a dialog or panel, the span after a pointer press is 0, so even an immediate space
  // counts.
  expect(isPressed(0)).toBe(true);

  // A panel of a 3D room is no dialog, and leads to its "Close" all the same.
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
  pressByMouse(document.body);
  rerender(
    <aside data-keeps-keys>
      <button type="button">Close</button>
    </aside>,
  );
  // The body that was pressed is not inside the panel, so the span of HAND_BACK_MS applies as in a
  // dialog.
  expect(isPressed(0)).toBe(false);
});

it('the rest of a sentence whose field others take away presses and works nothing, until a pause', async () => {
  const heard: string[] = [];
  const listen = ({ key }: KeyboardEvent) => void heard.push(key);
  const { rerender } = render(<textarea />);
  fireEvent.keyDown(screen.getByRole('textbox'), { key: 'a' });
  rerender(<button type="button">Get up</button>);
  // Added after the "a" in the field, so that only what follows the loss is recorded.
  window.addEventListener('keydown', listen, true);
  const type = (key: string) => fireEvent.keyDown(screen.getByRole('button'), { key });
  const hold = (key: string, after: number) => {
    const event = new KeyboardEvent('keydown', { key, repeat: true, bubbles: true });
    Object.defineProperty(event, 'timeStamp', { value: event.timeStamp + after });
    fireEvent(screen.getByRole('button'), event);
  };
  // Each of these comes within a second of the one before, is swallowed, and moves `writtenAt` on.
  // Shift and Enter belong to the sentence as much as letters do.
  const isPressed = [' ', 'Shift', 'E', 'Enter'].map(type);
  // Whoever holds a key means to walk.
  hold('a', 600);
  // A held key does not move `writtenAt`. Had the "a" at 600 ms done so, only 600 ms would have
  // passed by now and "d" would be swallowed too; as it is, 1200 ms have.
  hold('d', 1200);
  fireEvent.pointerDown(screen.getByRole('button'));
  type('w');
  window.removeEventListener('keydown', listen, true);
  expect(isPressed).toEqual([false, false, false, false]);
  expect(heard).toEqual(['d', 'w']);
});

it.each([
  ['Enter for a window that others have just closed sends nothing half-written below', true],
  ['whoever sends the words of a window by Enter writes on as soon as it closes, however late', false],
])('%s', async (_, byOthers) => {
  // Far enough from each other.
  let time = performance.now() + (byOthers ? 400_000 : 500_000);
  // The clock stands still unless the test moves `time`, so the waits of 2000 and 600 ms take no
  // real time.
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const { rerender } = render(<Page />);
  screen.getByLabelText('message').focus();
  rerender(<Page rings={byOthers} writesInWindow={!byOthers} />);
  // This decides what had the focus last: the ring's button, after which giveBack() calls
  // settleKeys(), or a text field, after which it does not.
  if (byOthers) screen.getByText('Accept').focus();
  else fireEvent.keyDown(screen.getByLabelText('question'), { key: 'Enter' });
  time += 2000;
  rerender(<Page />);
  await settle();
  expect(focused()).toBe('message');
  const isHeard = (key: string) => fireEvent.keyDown(screen.getByLabelText('message'), { key });
  // Only Enter is held back, and only where others closed the window. A space goes on being part
  // of the message.
  expect(isHeard('Enter')).toBe(!byOthers);
  expect(isHeard(' ')).toBe(true);
  time += 600;
  expect(isHeard('Enter')).toBe(true);
  now.mockRestore();
});

it.each([
  ['went on', pressByMouse, null],
  ['was about to begin', pressByMouse, null],
  ['was about to begin', pressByKey, 'toolbar'],
])(
  'what somebody %s to write in a window that an accepted call closes is no message',
  async (when, answer, leadsTo) => {
    const { rerender } = render(<Page />);
    screen.getByLabelText('message').focus();
    rerender(<Page writesInWindow />);
    // Makes the question the `unfinished` field. In the other cases nothing has been typed, and
    // the empty field counts only as the one that the ring interrupted.
    if (when === 'went on') fireEvent.keyDown(screen.getByLabelText('question'), { key: 'a' });
    rerender(<Page writesInWindow rings />);
    answer(screen.getByText('Accept'));
    rerender(<Page />);
    await settle();
    // The interrupted field has gone with its window, so giveBack() focuses nothing, but it keeps
    // the path in `untouched` for controls that come later.
    expect(focused()).toBeNull();
    rerender(<Page talks />);
    await settle();
    // The controls take that path up only after an answer by keyboard. The question was empty, so
    // it does not count as half-written and does not stop them.
    expect(focused()).toBe(leadsTo);
  },
);

it.each([
  ['that is empty as others close it with its button leads back to the message', true, '', 'message'],
  ['that others close together with its button leads to no half-written message', true, 'Kettle', null],
  ['that an answer closes late leads back to the message', false, 'Kettle', 'message'],
])('a panel with a field %s', async (_, isOwnerGone, words, leadsTo) => {
  // Far enough from each other, and from those above.
  let time = performance.now() + (isOwnerGone ? 600_000 : 700_000) + words.length * 10_000;
  const now = vi.spyOn(performance, 'now').mockImplementation(() => time);
  const anchor = createRef<HTMLButtonElement>();
  const page = (hasButton: boolean, isOpen: boolean) => (
    <>
      <input aria-label="message" />
      {hasButton && <button ref={anchor} type="button" />}
      {isOpen && (
        <Popover anchor={anchor} label="Sounds" onClose={close}>
          <input aria-label="name" defaultValue={words} />
        </Popover>
      )}
    </>
  );
  const { rerender } = render(page(true, false));
  screen.getByLabelText('message').focus();
  // Opened only once the message has the focus, so that the way back begins there. As that is a
  // text field, it comes before the panel's own button.
  rerender(page(true, true));
  await settle();
  // Whoever looks for their place by mouse is about to write on.
  pressByMouse(screen.getByLabelText('name'));
  // By now the press no longer explains the closing. Since it also cleared `unfinished`, the
  // panel's words are protected by isUnasked alone, which needs a filled field and a button that
  // went too.
  time += 2000;
  rerender(page(!isOwnerGone, false));
  await settle();
  expect(focused()).toBe(leadsTo);
  now.mockRestore();
});
