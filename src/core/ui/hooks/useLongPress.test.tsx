/*
 * Drives the long press with a fake clock and hand-made pointer events, once on a plain button and
 * once on an element whose menu is rendered through a portal. Time is advanced between press and
 * release, and the click that follows asks `fired()` whether it only ends the hold.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createPortal } from 'react-dom';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Button } from '../Button';
import { useLongPress } from './useLongPress';

beforeEach(() => void vi.useFakeTimers());
// Unmounts while the clock is still fake, so that the hook clears its timeout on the clock that
// set it.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

function Row({ onHold, onPress }: { onHold: (x: number, y: number) => void; onPress: () => void }) {
  const { handlers, fired } = useLongPress(onHold);
  return (
    <button type="button" {...handlers} onClick={() => fired() || onPress()}>
      Row
    </button>
  );
}

// jsdom's pointer events carry no position, which a mouse event of the same name does.
function pointer(type: string, pointerType: string, clientX = 0, on = 'Row') {
  // React listens at its root, so an event that didn't bubble would never reach the handlers.
  const event = new MouseEvent(type, { bubbles: true, clientX });
  Object.defineProperty(event, 'pointerType', { value: pointerType });
  fireEvent(screen.getByText(on), event);
}

test.each([
  { name: 'a touch held still', pointerType: 'touch', moveTo: 0, heldMs: 500, fires: true },
  { name: 'a touch that trembles by 10 px', pointerType: 'touch', moveTo: 10, heldMs: 500, fires: true },
  { name: 'a touch that moves 11 px', pointerType: 'touch', moveTo: 11, heldMs: 500, fires: false },
  { name: 'a short touch', pointerType: 'touch', moveTo: 0, heldMs: 499, fires: false },
  { name: 'a held mouse', pointerType: 'mouse', moveTo: 0, heldMs: 1000, fires: false },
])('$name: fires $fires', ({ pointerType, moveTo, heldMs, fires }) => {
  const onHold = vi.fn();
  const onPress = vi.fn();
  render(<Row onHold={onHold} onPress={onPress} />);
  pointer('pointerdown', pointerType);
  pointer('pointermove', pointerType, moveTo);
  vi.advanceTimersByTime(heldMs);
  pointer('pointerup', pointerType);
  // Goes on past the limit after the release: a timer that `pointerup` had left running would fire
  // here.
  vi.advanceTimersByTime(1000);
  fireEvent.click(screen.getByText('Row'));
  // The hold reports where the press began: the touch that trembled to 10 still gives 0.
  expect(onHold.mock.calls).toEqual(fires ? [[0, 0]] : []);
  expect(onPress).toHaveBeenCalledTimes(fires ? 0 : 1);
});

test('the first tap in a menu that the long press has opened works', () => {
  const onCopy = vi.fn();
  function Message() {
    const { handlers, fired } = useLongPress(() => undefined);
    return (
      <article {...handlers} onClickCapture={(event) => fired() && event.stopPropagation()}>
        Row
        {createPortal(<Button onClick={onCopy}>Copy image</Button>, document.body)}
      </article>
    );
  }
  render(<Message />);
  pointer('pointerdown', 'touch');
  vi.advanceTimersByTime(500);
  pointer('pointerup', 'touch');
  // React passes this press through the portal to the article, where it resets the flag before the
  // check that ignores presses elsewhere. No click has used the flag up since the hold, so it
  // would otherwise stop the tap.
  pointer('pointerdown', 'touch', 0, 'Copy image');
  fireEvent.click(screen.getByText('Copy image'));
  expect(onCopy).toHaveBeenCalledOnce();
});
