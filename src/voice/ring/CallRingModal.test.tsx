/*
 * Exercises the ring window with the real call store, dialogs and popovers: what it gets in front
 * of, which presses and keys count as answers, and what it closes or leaves when the ring ends.
 * The tests set a call state, render the modal, then change the state or remove the modal to play
 * the end of the ring. Some results depend on time, so performance.now is replaced there. The call
 * store is not reset between tests, so a test has to set the fields that it relies on.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Dialog } from '@/core/ui/Dialog';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { Popover } from '@/core/ui/Popover';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { CallRingModal } from './CallRingModal';

/**
 * Defined on the document itself and configurable, so that the cleanup can delete it. Otherwise
 * later tests would still find an element in full screen.
 */
const fill = (element: Element) =>
  Object.defineProperty(document, 'fullscreenElement', { value: element, configurable: true });

afterEach(cleanup);
afterEach(() => void Reflect.deleteProperty(document, 'fullscreenElement'));

const other = { id: 'ben', displayName: 'Ben' } as PersonSummary;

it.each([
  ['a video, which would hide it', () => document.createElement('video'), 1],
  ['no page, on which it is seen', () => document.documentElement, 0],
])('a ring ends the full screen of %s', async (_, shown, times) => {
  document.exitFullscreen = vi.fn(async () => undefined);
  fill(shown());
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const { unmount } = render(<CallRingModal />);
  expect(await screen.findByRole('dialog', { name: 'Ben is calling' })).toBeTruthy();
  expect(document.exitFullscreen).toHaveBeenCalledTimes(times);
  unmount();
});

it('calls off a window that is still loading, which would open over the answers', () => {
  // A promise that never settles keeps the panel loading for the whole test.
  const Board = lazyPanel<{ onClose: () => void }>(() => new Promise(() => undefined));
  const onClose = vi.fn();
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const page = (isRinging: boolean) => (
    <>
      <Board onClose={onClose} />
      {isRinging && <CallRingModal />}
    </>
  );
  // The panel is already loading when the ring arrives, so the one call of onClose comes from the
  // ring.
  render(page(false)).rerender(page(true));
  expect(onClose).toHaveBeenCalledOnce();
});

it.each([
  ['lies over a window that a notice opens meanwhile', 'button', 'Ben is calling'],
  ['leaves the quick switcher to whoever writes in it', 'input', 'Window'],
] as const)('%s', async (_, Control, name) => {
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  render(<CallRingModal />);
  render(
    <Dialog title="Window" mark="prompt-overlay" onClose={vi.fn()}>
      <Control />
    </Dialog>,
  );
  // Lets pending promises and the updates that they cause finish before the test looks at which
  // dialog is on top.
  await act(async () => undefined);
  // Of what lies below another one, nothing can be reached.
  expect(screen.getByRole('dialog')).toBe(screen.getByRole('dialog', { name }));
});

it('takes no answer from the keys of somebody who goes on writing', () => {
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  render(<CallRingModal />);
  // The result is false when the key was refused, and true when it was let through.
  const press = (key: string) => fireEvent.keyDown(screen.getByRole('button', { name: 'Video' }), { key });
  // Enter alone is let through. After a typed letter, the space and the Enter that follow are
  // refused, since they may belong to the sentence.
  expect(press('Enter')).toBe(true);
  press('A');
  expect([press(' '), press('Enter')]).toEqual([false, false]);
});

it('takes a press that comes just after the caller has given up, which was no press on what lay below', () => {
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const { container } = render(<CallRingModal />);
  // Stands beside the modal in the same container, so it is still there to receive events once the
  // ring has gone.
  const field = container.appendChild(document.createElement('textarea'));
  screen.getByRole('button', { name: 'Accept' }).focus();
  // The ring has been up for a second by now, so what is refused below is due to its end and not
  // to its appearance.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  act(() => useCallStore.setState({ status: 'idle' }));
  // Enter could have been meant for the focused "Accept" and is swallowed, while the letter "a"
  // reaches the field.
  expect([fireEvent.keyDown(field, { key: 'Enter' }), fireEvent.keyDown(field, { key: 'a' })]).toEqual([
    false,
    true,
  ]);
  // The press and the click that belongs to it are swallowed as a pair. The next click has no
  // press of its own before it and goes through.
  expect([fireEvent.pointerDown(field), fireEvent.click(field)]).toEqual([false, false]);
  // Such as for a download.
  expect(fireEvent.click(field)).toBe(true);
  // A right click, which has no click of its own, and then a key.
  fireEvent.pointerDown(field, { button: 2 });
  // The right press leaves a click outstanding that never comes. The key ends that wait, so the
  // click after it is not swallowed by mistake.
  fireEvent.keyDown(field, { key: 'ArrowDown' });
  expect(fireEvent.click(field)).toBe(true);
  // Another second later the guard has run out, and both press and click go through.
  now.mockReturnValue(performance.now() + 1000);
  expect([fireEvent.pointerDown(field), fireEvent.click(field)]).toEqual([true, true]);
  now.mockRestore();
});

it('does nothing to what lay below by the slow second click on an answer', () => {
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other });
  const hangUp = vi.fn();
  render(
    <>
      <button type="button" onClick={hangUp}>
        Disconnect
      </button>
      <CallRingModal />
    </>,
  );
  // A detail of 1 marks a click made with a pointer; clicks from the keyboard or from a script
  // carry 0.
  const click = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1 });
  click('Accept');
  act(() => useCallStore.setState({ status: 'active' }));
  // This click counts as the tail of the one on "Accept", though it lands on another button, and
  // is dropped. Only the next one hangs up.
  click('Disconnect');
  expect(hangUp).not.toHaveBeenCalled();
  click('Disconnect');
  expect(hangUp).toHaveBeenCalledOnce();
});

it('is not answered by somebody who still presses what it has covered', () => {
  const acceptIncoming = vi.fn();
  // The modal is mounted while nothing rings, so that the click on "Rimshot" comes before the ring
  // that covers it.
  useCallStore.setState({ status: 'idle', acceptIncoming });
  render(
    <>
      <button type="button">Rimshot</button>
      <CallRingModal />
    </>,
  );
  const click = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1 });
  click('Rimshot');
  act(() => useCallStore.setState({ status: 'incoming', conversationId: 'c', other }));
  // The answers take nothing yet.
  click('Incoming voice call');
  // Still counts as part of the clicking on "Rimshot", so it is dropped. The click after it is the
  // first that answers.
  click('Accept');
  expect(acceptIncoming).not.toHaveBeenCalled();
  click('Accept');
  expect(acceptIncoming).toHaveBeenCalledOnce();
});

it('leaves what comes in the place of a ring to whoever has answered it on a slow line', () => {
  // The mocked acceptIncoming changes no state, so the ring stays up after the answer, as it would
  // on a slow line.
  useCallStore.setState({ status: 'incoming', conversationId: 'c', other, acceptIncoming: vi.fn() });
  const { container } = render(<CallRingModal />);
  fireEvent.click(screen.getByRole('button', { name: 'Accept' }));
  // Five seconds lie between the answer and the active call. The person has long finished
  // pressing, so the end of this ring must not swallow what they press next.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 5000);
  act(() => useCallStore.setState({ status: 'active' }));
  expect([fireEvent.pointerDown(container), fireEvent.click(container)]).toEqual([true, true]);
  now.mockRestore();
});

// The columns are the name, the conversation that is active afterwards, whether the dialog holds
// something unsaved, and how often it is closed.
it.each([
  ['closes what would hide the call that it becomes', 'ben-call', false, 1],
  ['leaves what holds something unsaved', 'ben-call', true, 0],
  ['leaves all as it is for whoever goes on with another call', 'eve-call', false, 0],
])('%s', (_, taken, unsaved, times) => {
  useCallStore.setState({ status: 'incoming', conversationId: 'ben-call', other });
  const close = vi.fn();
  const page = (isRinging: boolean) => (
    <>
      <Dialog title="Settings" mark="settings-overlay" unsaved={unsaved} onClose={close}>
        <button type="button">Theme</button>
      </Dialog>
      {isRinging && <CallRingModal />}
    </>
  );
  const { rerender } = render(page(true));
  // Set before the modal is removed, because the state at that moment decides: 'ben-call' is the
  // conversation that rang, while 'eve-call' is another one and leaves the dialog alone.
  useCallStore.setState({ status: 'active', conversationId: taken });
  rerender(page(false));
  expect(close).toHaveBeenCalledTimes(times);
});

it('leaves the window in which the caller writes when the other answers', () => {
  // Here the person is the caller, and the dialog opens after the ring window and not before it.
  useCallStore.setState({ status: 'outgoing', conversationId: 'ben-call', other });
  const close = vi.fn();
  const { unmount } = render(<CallRingModal />);
  render(
    <Dialog title="Quick switcher" mark="prompt-overlay" onClose={close}>
      <input />
    </Dialog>,
  );
  // The focus in the field plays the caller who is writing at the moment of the answer.
  screen.getByRole('textbox').focus();
  useCallStore.setState({ status: 'active' });
  unmount();
  expect(close).not.toHaveBeenCalled();
});

it.each([
  ['profile', 'profile-overlay', 'input'],
  ['thread', 'pins-overlay', 'textarea'],
  ['picker', 'media-picker', 'input'],
  ['new idea', 'ideas-overlay', 'textarea'],
  ['quick switcher', 'prompt-overlay', 'input'],
] as const)(
  'leaves the %s in which somebody writes, whose next words would go to the chat below',
  (_, mark, Field) => {
    // None of these dialogs is marked as unsaved, so the text field with its content has to be
    // what keeps them open.
    useCallStore.setState({ status: 'incoming', conversationId: 'ben-call', other });
    const close = vi.fn();
    const page = (isRinging: boolean) => (
      <>
        <Dialog title="Window" mark={mark} onClose={close}>
          <form>
            <Field placeholder="To Eve" defaultValue="Only between us" />
          </form>
        </Dialog>
        {isRinging && <CallRingModal />}
      </>
    );
    const { rerender } = render(page(true));
    useCallStore.setState({ status: 'active' });
    rerender(page(false));
    expect(close).not.toHaveBeenCalled();
  },
);

// Both panels hold an input with the value 50. The text field counts as writing and keeps the
// panel, with 0 closings; the slider does not, and the panel is closed once.
it.each([
  ['stays for a call while somebody names a sound in it', 'text', 0],
  ['makes way for one when it holds only a volume', 'range', 1],
])('a small panel %s', (_, type, times) => {
  useCallStore.setState({ status: 'incoming', conversationId: 'ben-call', other });
  const close = vi.fn();
  const page = (isRinging: boolean) => (
    <>
      <Popover anchor={{ x: 0, y: 0 }} label="Soundboard" onClose={close}>
        <input type={type} placeholder={type === 'text' ? 'Sound name' : undefined} defaultValue="50" />
      </Popover>
      {isRinging && <CallRingModal />}
    </>
  );
  const { rerender } = render(page(true));
  // The call becomes active while the modal is still mounted, so its removal in the next step is
  // seen as an answered ring.
  useCallStore.setState({ status: 'active' });
  rerender(page(false));
  expect(close).toHaveBeenCalledTimes(times);
});
