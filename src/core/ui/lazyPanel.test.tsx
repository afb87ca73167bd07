/*
 * Shows windows whose code never arrives, or only when the test lets it, and checks where keys and
 * letters go meanwhile. The placeholder draws nothing but listens on the window and, for a window
 * to type in, on what has the focus. Its listeners go when the panel arrives or is unmounted.
 */
import { cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { returnPaths } from './keepFocus';
import { lazyReading, lazyWindow } from './lazyPanel';

afterEach(cleanup);

test('what is typed for a window that is still loading does not go out from the field behind it', async () => {
  let arrive = (_: () => string) => {};
  const Window = lazyWindow(
    () =>
      new Promise<() => string>((resolve) => {
        // Kept, so that the test picks the moment at which the code arrives.
        arrive = resolve;
      }),
  );
  const onEnter = vi.fn();
  const page = (isOpen: boolean) => (
    <>
      <textarea onKeyDown={onEnter} />
      {isOpen && <Window />}
    </>
  );
  const { rerender } = render(page(false));
  const field = screen.getByRole('textbox');
  field.focus();
  // False when the letter was held back, which only a cancelable event can report.
  const letter = () => fireEvent(field, createEvent('beforeinput', field, { cancelable: true }));
  rerender(page(true));
  expect(letter()).toBe(false);
  fireEvent.keyDown(field, { key: 'Enter' });
  expect(onEnter).not.toHaveBeenCalled();

  // Whoever presses the field goes on there.
  fireEvent.pointerDown(field);
  expect(letter()).toBe(true);

  rerender(page(false));
  // Chosen from a menu, which gives the keyboard back when it closes.
  const menu = document.body.appendChild(document.createElement('div'));
  menu.dataset.layer = '';
  menu.tabIndex = -1;
  menu.focus();
  // The effect looks up the field once, on mounting, while the menu still has the focus. The path
  // must therefore be there before the window is drawn.
  returnPaths.set(menu, [field]);
  rerender(page(true));
  menu.remove();
  field.focus();
  expect(letter()).toBe(false);
  // The second mount waits for the same promise as the first, as a pending load is shared, so this
  // answer serves it.
  arrive(() => 'Here');
  await screen.findByText('Here');
  expect(letter()).toBe(true);
});

test('what is typed for a window that is still loading works no shortcut of the call around its button', () => {
  const Window = lazyWindow<{ onClose: () => void }>(() => new Promise(() => undefined));
  const onKeyDown = vi.fn();
  document.addEventListener('keydown', onKeyDown);
  const button = document.body.appendChild(document.createElement('button'));
  button.focus();
  // Must come before `render`, whose effect sets the timeout that gives the button its keys back.
  vi.useFakeTimers();
  const { unmount } = render(<Window onClose={() => {}} />);
  fireEvent.keyDown(button, { key: 'v' });
  expect(onKeyDown).not.toHaveBeenCalled();
  // Tab types nothing and passes at once. It is the first of the two calls counted below, and "m"
  // after the timeout is the second.
  fireEvent.keyDown(button, { key: 'Tab' });
  // One that does not come keeps nobody from muting themselves.
  vi.runAllTimers();
  vi.useRealTimers();
  fireEvent.keyDown(button, { key: 'm' });
  expect(onKeyDown).toHaveBeenCalledTimes(2);
  unmount();
  document.removeEventListener('keydown', onKeyDown);
  button.remove();
});

test.each([
  ['to type in', lazyWindow, false],
  ['to read, on a phone', lazyReading, true],
])(
  'a window %s that is still loading does not open any more once somebody writes elsewhere',
  (_name, lazy, isComposing) => {
    const Window = lazy<{ onClose: () => void }>(() => new Promise(() => undefined));
    const order: string[] = [];
    render(
      <>
        <textarea onInput={() => order.push('written')} />
        <input type="range" />
        <Window onClose={() => order.push('called off')} />
      </>,
    );
    // Whoever turns the sound down meanwhile still wants it.
    fireEvent(screen.getByRole('slider'), new Event('input', { bubbles: true }));
    // The field's handler runs first, as the call-off listens further out, on `window`. Composed
    // text counts only for `lazyReading`, hence `isComposing` in its row.
    fireEvent.input(screen.getByRole('textbox'), { target: { value: 'S' }, isComposing });
    expect(order).toEqual(['written', 'called off']);
  },
);

test('Escape calls off a window that is still loading, and does nothing else', () => {
  const Window = lazyWindow<{ onClose: () => void }>(() => new Promise(() => undefined));
  const [onClose, onKeyDown] = [vi.fn(), vi.fn()];
  const page = (isOpen: boolean) => (
    <>
      <textarea onKeyDown={onKeyDown} />
      {isOpen && <Window onClose={onClose} />}
    </>
  );
  const { rerender } = render(page(true));
  const pressEscape = () => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Escape' });
  pressEscape();
  expect(onClose).toHaveBeenCalledOnce();
  expect(onKeyDown).not.toHaveBeenCalled();
  rerender(page(false));
  // The listener went with the placeholder, so this Escape reaches the field, and both mocks end
  // at one call.
  pressEscape();
  expect(onClose).toHaveBeenCalledOnce();
  expect(onKeyDown).toHaveBeenCalledOnce();
});
