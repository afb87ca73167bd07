/*
 * Checks which presses a profile overlay lets through: none on a part that has just moved, none
 * from the second of two taps that opened it, and those on a call's controls beside it without
 * closing. The extras never load here, so size and content change only when a test says so.
 * Missing browser features are replaced by stubs that the tests steer by hand.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import '@/core/ui/passOn';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileOverlay } from './ProfileOverlay';

// No media query matches, so the overlay takes the same layout in each test whatever the window of
// the test DOM is like.
vi.mock('@/core/ui/hooks/useMediaQuery', () => ({ useMediaQuery: () => false }));

// Takes the drawn profile away; the next test would otherwise find two tabs called "Activity".
afterEach(cleanup);

test('a press on a tab of a profile that moves up as it is loaded calls nobody', () => {
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  // Filled by the stub below with the overlay's own callback, so that the test can report a change
  // of size when it wants.
  let resized = () => {};
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(tell: () => void) {
        resized = tell;
      }
      observe() {}
      disconnect() {}
    },
  );
  // The test DOM does no layout and would report a height of 0.
  const height = vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(300);
  const sam = { id: 'sam', userName: 'sam', displayName: 'Sam' } as PersonSummary;
  render(
    <ProfileOverlay
      person={sam}
      isSelf={false}
      anchorRect={new DOMRect(0, 700, 40, 40)}
      onClose={() => {}}
    />,
  );
  // fireEvent returns false once a handler has called preventDefault, so true means that the press
  // got through.
  const isTaken = () => fireEvent.pointerDown(screen.getByRole('tab', { name: 'Activity' }));
  act(resized);
  expect(isTaken()).toBe(true);
  // The card hangs on something at y 700, near the lower edge, so growing from 300 to 400 pushes
  // it up and puts another part under the pointer.
  height.mockReturnValue(400);
  act(resized);
  expect(isTaken()).toBe(false);
});

test('the slow second of two taps on a row presses nothing in the profile that the first has opened', () => {
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  // The browser counts a slow second tap as a new single click, so detail is 1 for both and cannot
  // be used to tell them apart.
  const tap = (button: Element) => fireEvent.click(button, { detail: 1 });
  const row = document.body.appendChild(document.createElement('button'));
  const sam = { id: 'sam', userName: 'sam', displayName: 'Sam' } as PersonSummary;
  render(<ProfileOverlay person={sam} isSelf={false} onClose={() => {}} />);
  const tab = screen.getByRole('tab', { name: 'Activity' });
  // Drawing the profile between the taps may take a busy machine longer than a hand.
  tap(row);
  row.remove();
  // Swallowed, as it follows the tap on the row. The next one on the same tab works, which shows
  // that just one tap is held back.
  tap(tab);
  expect(tab.getAttribute('aria-selected')).toBe('false');
  tap(tab);
  expect(tab.getAttribute('aria-selected')).toBe('true');
});

test('whoever leaves a call beside a profile goes on with what they write in it', async () => {
  vi.spyOn(api, 'profileExtras').mockReturnValue(new Promise(() => {}));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const [leave, disconnect, close] = [vi.fn(), vi.fn(), vi.fn()];
  const sam = { id: 'sam', userName: 'sam', displayName: 'Sam' } as PersonSummary;
  const page = (isInCall: boolean) => (
    <>
      {isInCall && (
        <section data-closable>
          <button type="button" aria-label="Leave direct call" onClick={leave} />
        </section>
      )}
      <button type="button" aria-label="Disconnect" onClick={disconnect} />
      <ProfileOverlay person={sam} isSelf={false} anchorRect={new DOMRect()} onClose={close} />
    </>
  );
  const { rerender } = render(page(true));
  const veil = document.querySelector('.profile-overlay') as Element;
  // Presses the veil with the named button lying beneath it, as a pointer would. Layout is missing
  // in the test DOM, so visibility and the stack of elements at the point are given by hand.
  const press = async (name: string) => {
    const button = screen.getByLabelText(name);
    button.checkVisibility = () => true;
    document.elementsFromPoint = () => [veil, button];
    fireEvent.pointerDown(veil);
    // Elsewhere than the last press of the test before.
    fireEvent.click(veil, { clientX: 500, detail: 1 });
    Reflect.deleteProperty(document, 'elementsFromPoint');
    // Waits for one round of timers inside act, so that work put off by the press is done before
    // anything is checked.
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  };
  await press('Leave direct call');
  expect(leave).toHaveBeenCalledOnce();
  // A slow second press does not leave the voice channel as well, which comes to lie there.
  rerender(page(false));
  // Lands on the same spot as the press before, x 500, though another button lies there now.
  await press('Disconnect');
  expect(disconnect).not.toHaveBeenCalled();
  // Neither press counted as one outside the profile, so what is being written there is kept.
  expect(close).not.toHaveBeenCalled();
});
