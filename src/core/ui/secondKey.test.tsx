/*
 * Sends keys through the `keydown` listener that `secondKey` puts on the window as it is imported,
 * and checks which of them get through. `fireEvent` returns false for a press that was prevented,
 * and handlers on the fields tell whether React heard it. The last key is kept in that module and
 * outlasts a test, so an input or a pointer press clears it where a fresh start is needed. The
 * slow cases set the `timeStamp` of their events by hand.
 */
import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import './secondKey';

afterEach(cleanup);

it('keeps an Enter that is pressed twice on a button from the field that has the focus by then', () => {
  const send = vi.fn();
  render(
    <>
      <button type="button">Disconnect</button>
      <textarea onKeyDown={send} />
    </>,
  );
  const field = screen.getByRole('textbox');
  const enter = { key: 'Enter' };
  fireEvent.keyDown(screen.getByRole('button'), enter);
  expect(fireEvent.keyDown(field, enter)).toBe(false);
  // The dropped press wasn't kept as the last one, so the button is still its target, and this
  // repeat counts as having moved.
  fireEvent.keyDown(field, { ...enter, repeat: true });
  expect(send).not.toHaveBeenCalled();

  // Pasted, for example, or dictated.
  fireEvent.input(field, { target: { value: 'soup' } });
  // The input has emptied the last key, so the first Enter is new. The second is quick, but in the
  // same field, where no button can have changed its meaning, so both are heard.
  for (let press = 0; press < 2; press++) fireEvent.keyDown(field, enter);
  expect(send).toHaveBeenCalledTimes(2);
});

it('closes one thing by an Escape that is pressed twice, held down, or meant for letters being composed', () => {
  const discard = vi.fn();
  render(
    <>
      <button type="button">Menu</button>
      <textarea onKeyDown={({ key }) => key === 'Escape' && discard()} />
    </>,
  );
  const field = screen.getByRole('textbox');
  const press = (element: Element, init?: KeyboardEventInit) =>
    fireEvent.keyDown(element, { key: 'Escape', ...init });
  press(screen.getByRole('button'));
  press(field);
  press(field, { repeat: true });
  fireEvent.input(field);
  // Stopped before the field's handler, but still kept as the last key. Input during composing
  // doesn't clear it, so the Escape after that counts as a second one.
  press(field, { isComposing: true });
  fireEvent.input(field, { isComposing: true });
  press(field);
  expect(discard).not.toHaveBeenCalled();

  fireEvent.input(field);
  press(field);
  expect(discard).toHaveBeenCalledOnce();
});

it.each(['Enter', 'Escape'])('takes an %s that ends the composing of letters for nothing else', (key) => {
  const hear = vi.fn();
  render(<input onKeyDown={hear} />);
  const field = screen.getByRole('textbox');
  for (const init of [{ isComposing: true }, { keyCode: 229 }]) {
    // What composes them still gets it.
    expect(fireEvent.keyDown(field, { key, ...init })).toBe(true);
  }
  expect(hear).not.toHaveBeenCalled();
  fireEvent.input(field);
  fireEvent.keyDown(field, { key });
  expect(hear).toHaveBeenCalledOnce();
});

it.each(['Backspace', ' '])('takes a held %j only where it was pressed', (key) => {
  render(
    <>
      <textarea />
      <button type="button">Board</button>
    </>,
  );
  const field = screen.getByRole('textbox');
  fireEvent.keyDown(field, { key });
  // Clears the key but keeps its target, which is what a repeat is compared with.
  fireEvent.input(field);
  expect(fireEvent.keyDown(field, { key, repeat: true })).toBe(true);
  expect(fireEvent.keyDown(screen.getByRole('button'), { key, repeat: true })).toBe(false);
  expect(fireEvent.keyDown(screen.getByRole('button'), { key })).toBe(true);
});

it('writes nothing by a key that is held down to walk as a field comes up', () => {
  render(<textarea />);
  const field = screen.getByRole('textbox');
  fireEvent.keyDown(document.body, { key: 'w' });
  expect(fireEvent.keyDown(field, { key: 'w', repeat: true })).toBe(false);
  // A new press is meant for the field, and makes it the target for the repeat that follows.
  expect(fireEvent.keyDown(field, { key: 'w' })).toBe(true);
  expect(fireEvent.keyDown(field, { key: 'w', repeat: true })).toBe(true);
});

it.each(['Enter', ' '])('deletes nothing by a %j that is pressed twice to open a menu', (key) => {
  render(
    <>
      <button type="button">More</button>
      <div role="menuitem" tabIndex={-1}>
        Edit
      </div>
      <div role="menuitem" tabIndex={-1} className="danger">
        Remove friend
      </div>
    </>,
  );
  const isHeard = (name: string) => {
    // Empties the last key, so the press on the button counts as a first one in both rounds.
    fireEvent.pointerDown(document.body);
    fireEvent.keyDown(screen.getByRole('button'), { key });
    return fireEvent.keyDown(screen.getByRole('menuitem', { name }), { key });
  };
  expect([isHeard('Edit'), isHeard('Remove friend')]).toEqual([true, false]);
});

it('takes an Enter that is pressed twice for no button that has the focus back from what the first one closed', () => {
  const { rerender } = render(<button type="button">Decline</button>);
  fireEvent.keyDown(screen.getByRole('button'), { key: 'Enter' });
  rerender(<a href="/">Confirm resign</a>);
  const resign = screen.getByRole('link');
  expect(fireEvent.keyDown(resign, { key: 'Enter' })).toBe(false);
  // Tab takes the place of Enter as the last key, so the next Enter is a first press, however soon
  // it comes.
  fireEvent.keyDown(resign, { key: 'Tab' });
  expect(fireEvent.keyDown(resign, { key: 'Enter' })).toBe(true);
});

it.each([
  ['button', <button key="cancel" type="button" />],
  ['textbox', <input key="name" />],
])('sends nothing by a slow second Enter behind a %s that the first took away', (role, pressed) => {
  const { rerender } = render(pressed);
  fireEvent.pointerDown(document.body);
  const now = performance.now();
  const pressAt = (element: Element, timeStamp: number) =>
    fireEvent(
      element,
      Object.defineProperty(createEvent.keyDown(element, { key: 'Enter' }), 'timeStamp', {
        value: timeStamp,
      }),
    );
  pressAt(screen.getByRole(role), now);
  rerender(<textarea />);
  const field = screen.getByRole('textbox');
  // With the pressed element gone and a text field in focus, the limit is 1000 ms instead of 500,
  // so 700 is dropped and 1100 is not. The dropped press doesn't become the last one, so both are
  // measured from `now`.
  expect(pressAt(field, now + 700)).toBe(false);
  expect(pressAt(field, now + 1100)).toBe(true);
});

it('takes Enter at once on a button that has the focus back after a slow save', () => {
  const { rerender } = render(
    <button key="save" type="button">
      Save entry
    </button>,
  );
  const pressAt = (timeStamp: number) => {
    const enter = createEvent.keyDown(screen.getByRole('button'), { key: 'Enter' });
    return fireEvent(
      screen.getByRole('button'),
      Object.defineProperty(enter, 'timeStamp', { value: timeStamp }),
    );
  };
  fireEvent.pointerDown(document.body);
  const now = performance.now();
  pressAt(now - 800);
  rerender(
    <button key="add" type="button">
      Add entry
    </button>,
  );
  screen.getByRole('button').focus();
  // This is 1000 ms after the first press, and on a button the limit is 500. If the focus had
  // moved the time of that press to about `now`, 200 ms would be left, and Enter would be dropped.
  expect(pressAt(now + 200)).toBe(true);
});
