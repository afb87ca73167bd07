/*
 * Checks which presses beside an open popover close it, by firing bare pointer and click events
 * and counting calls to a mocked `onClose`. Presses and clicks are sent separately because the
 * popover handles them in different places, the backdrop's own handlers and the listener for
 * presses outside. Timers are awaited in between, so that work put off by a tick has run before
 * anything is counted.
 */
import { cleanup, fireEvent, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import './passOn';
import { Popover } from './Popover';

beforeEach(() => {
  document.elementsFromPoint = () => [];
});
// The second test never unmounts its sheet, and a leftover backdrop would be the first that
// `querySelector` finds.
afterEach(cleanup);

test('a finger that opened a sheet by resting does not close it as it lifts, and a tap on "Leave call" above also leaves', async () => {
  const leave = vi.fn();
  const call = render(<button type="button" aria-label="Leave call" onClick={leave} />);
  // Unmounts as a real owner would, since the popover stays open for as long as it is rendered.
  const close = vi.fn(() => sheet.unmount());
  const sheet = render(
    <Popover anchor={{ x: 10, y: 10 }} label="Ada" className="phone-sheet" onClose={close}>
      User Volume
    </Popover>,
  );
  const backdrop = document.querySelector('.sheet-backdrop') as Element;
  document.elementsFromPoint = () => [backdrop, call.getByLabelText('Leave call')];
  const passedOn = () => new Promise((resolve) => setTimeout(resolve));
  // A click with no press before it, as when the finger went down before the backdrop existed:
  // `isPressedBeside` is still false.
  fireEvent.click(backdrop);
  await passedOn();
  expect(close).not.toHaveBeenCalled();
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop);
  await passedOn();
  expect(close).toHaveBeenCalledOnce();
  expect(leave).toHaveBeenCalledOnce();
});

test('a right press beside a sheet closes it at once, for the menu of whoever is below', async () => {
  const close = vi.fn();
  render(
    <Popover anchor={{ x: 10, y: 10 }} label="Ada" className="phone-sheet" onClose={close}>
      User Volume
    </Popover>,
  );
  // By then, it listens for presses outside.
  await new Promise((resolve) => setTimeout(resolve));
  const backdrop = document.querySelector('.sheet-backdrop') as Element;
  // The main button is left to the click that follows, so the press alone must not close.
  fireEvent.pointerDown(backdrop, { button: 0 });
  expect(close).not.toHaveBeenCalled();
  fireEvent.pointerDown(backdrop, { button: 2 });
  expect(close).toHaveBeenCalledOnce();
});

test('whoever mutes in the middle of a word goes on with it, and any other press beside closes', async () => {
  const close = vi.fn();
  const { getByLabelText } = render(
    <>
      <button type="button" aria-label="Mute (Ctrl+Shift+M)" />
      <button
        type="button"
        aria-label="Mute in Lounge"
        onClick={({ currentTarget }) => currentTarget.setAttribute('aria-label', 'Unmute in Lounge')}
      />
      <button type="button" aria-label="Mute channel" />
      <Popover anchor={{ x: 10, y: 10 }} label="Soundboard" onClose={close}>
        <input aria-label="Sound name" defaultValue="Ket" />
      </Popover>
    </>,
  );
  const press = async (name: string) => {
    // Looked up before the press, as the click may rename it.
    const button = getByLabelText(name);
    // By then, it listens for presses outside.
    await new Promise((resolve) => setTimeout(resolve));
    fireEvent.pointerDown(button, { button: 0 });
    fireEvent.click(button);
    await new Promise((resolve) => setTimeout(resolve));
  };
  getByLabelText('Sound name').focus();
  await press('Mute (Ctrl+Shift+M)');
  await press('Mute in Lounge');
  expect(close).not.toHaveBeenCalled();
  await press('Mute channel');
  expect(close).toHaveBeenCalledOnce();
});
