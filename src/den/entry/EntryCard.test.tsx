/*
 * Renders EntryCard with its requests and callbacks given as props, so no hub takes part. The
 * tests are about how the card gets on with the rest of the page: moving focus to and from a room,
 * holding back presses on a panel that it shifts, and rising above a window. They build those
 * neighbours by hand, with the class names and data attributes by which the code finds them.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { DenEntryRequest } from '@/core/wire/dens';
import { useOverlayKeys } from '@/visit/stage/useOverlayKeys';
import { EntryCard } from './EntryCard';

afterEach(cleanup);

function Room() {
  const { ref, ...hearing } = useOverlayKeys(() => undefined);
  return (
    <div ref={ref} className="lounge-overlay" {...hearing}>
      <button type="button">Picture</button>
      <button type="button">Leave</button>
    </div>
  );
}

test('Tab leads from a 3D room to who knocks, and back', () => {
  const requests = [{ id: '1', visitorId: 'ben', visitorName: 'Ben' } as DenEntryRequest];
  const answer = async () => undefined;
  render(<Room />);
  const card = (answering: boolean) => (
    <EntryCard {...{ requests, answer, answering }} isShown error="" retry={() => undefined} />
  );
  const { rerender } = render(card(false));
  // A fired Tab does not move the focus by itself in the test DOM, so wherever it is afterwards, a
  // key handler has put it.
  const press = (from: string, shiftKey = false) => {
    screen.getByText(from).focus();
    fireEvent.keyDown(screen.getByText(from), { key: 'Tab', shiftKey });
    return document.activeElement?.textContent;
  };
  // From the last button of one to the first of the other, in both directions; with Shift it is
  // the reverse.
  expect([press('Leave'), press('Approve visit')]).toEqual(['Deny', 'Picture']);
  expect([press('Picture', true), press('Deny', true)]).toEqual(['Approve visit', 'Leave']);
  // While an answer is on its way, nothing there can be pressed.
  rerender(card(true));
  // Disabled buttons cannot take the focus, so Tab goes round within the room.
  expect([press('Leave'), press('Picture', true)]).toEqual(['Picture', 'Leave']);
});

test('a press on a panel goes nowhere as who knocks moves it', () => {
  const panel = document.body.appendChild(document.createElement('aside'));
  // The marker by which the card finds the panel. The test DOM has no layout, so the rectangle is
  // made up; the press at 120, 220 lies inside it.
  panel.dataset.belowKnocks = '';
  panel.getBoundingClientRect = () => new DOMRect(100, 200, 50, 50);
  // fireEvent returns false once a handler has called preventDefault, so true means that the press
  // got through.
  const isTaken = (by: Element = panel) => fireEvent.pointerDown(by, { clientX: 120, clientY: 220 });
  // The clock stands still until the test moves it, so the time during which presses are held back
  // cannot run out by itself.
  const now = vi.spyOn(performance, 'now').mockReturnValue(1e6);
  const answer = async () => undefined;
  const { unmount } = render(
    <EntryCard {...{ requests: [], answer, answering: false }} isShown error="" retry={() => undefined} />,
  );
  expect(isTaken()).toBe(false);
  // A call or the tablet may lie over it.
  expect(isTaken(document.body)).toBe(true);
  now.mockReturnValue(2e6);
  expect(isTaken()).toBe(true);
  // The panel moves back up as the card goes, so the effect's cleanup holds presses back once
  // more.
  unmount();
  expect(isTaken()).toBe(false);
  now.mockRestore();
  panel.remove();
});

test('who knocks is not hidden by a photo that fills the window', async () => {
  render(
    <EntryCard
      requests={[]}
      answer={async () => undefined}
      answering={false}
      isShown
      error=""
      retry={() => undefined}
    />,
  );
  // It must be a direct child of the body: the card watches and searches only those. The observer
  // reports later, hence the waiting.
  const photo = document.body.appendChild(document.createElement('div'));
  photo.className = 'lightbox-overlay';
  await waitFor(() => expect(screen.getByLabelText('Room entry requests').className).toMatch(/raised/));
  photo.remove();
});
