/*
 * Checks the tablet around the workspace as rooms open and close: when a recording on it has to
 * end, and who gets the keyboard back. The room store is driven directly, and an element added
 * beside the tablet plays the room's part.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { onPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { RoomTablet } from './RoomTablet';

afterEach(cleanup);

test('what is recorded on the tablet ends wherever the room hides it', () => {
  const end = vi.fn();
  const stopListening = onPageEvent('velmora:talk-begins', end);
  const actions = { onHome() {}, onServers() {}, onSettings() {} };
  render(
    <RoomTablet className="" {...actions}>
      Recording
    </RoomTablet>,
  );
  const { enter, openTablet, closeTablet } = useRoomStore.getState();
  // Forgets earlier events, makes the change and tells whether it sent `velmora:talk-begins`.
  const endsWith = (change: () => void) => {
    end.mockClear();
    act(change);
    return end.mock.calls.length > 0;
  };
  const room = { id: 'room', name: 'Lounge', close() {} };
  // The three run in this order on one store: entering hides the tablet, opening shows it, closing
  // hides it again. Only the two that hide it end a recording.
  expect([() => enter(room), openTablet, closeTablet].map(endsWith)).toEqual([true, false, true]);
  stopListening();
});

test.each([
  ['by itself with the keyboard in its canvas', 'the message begun before'],
  ['by itself under somebody who writes in its input', 'nobody'],
  ['by a press beside its input', 'the message begun before'],
  ['by a shortcut pressed in its input', 'the message begun before'],
])('when a room closes %s, the next letters are for %s', (how, whose) => {
  const { container } = render(
    <RoomTablet className="" onHome={() => {}} onServers={() => {}} onSettings={() => {}}>
      <textarea />
    </RoomTablet>,
  );
  const message = container.querySelector('textarea');
  // The message has the focus before the room opens, which makes it the place to come back to.
  act(() => message?.focus());
  const { enter, exit } = useRoomStore.getState();
  act(() => enter({ id: 'room', name: 'Lounge', close() {} }));
  const inRoom = document.body.appendChild(
    document.createElement(how.endsWith('canvas') ? 'canvas' : 'input'),
  );
  inRoom.tabIndex = 0;
  inRoom.focus();
  // A plain `h` counts as writing in the input; with Ctrl it is a shortcut, after which the
  // message may have the keyboard again.
  fireEvent.keyDown(inRoom, { key: 'h', ctrlKey: how.startsWith('by a shortcut') });
  if (how.startsWith('by a press')) fireEvent.click(document.body);
  // Removing the focused element leaves the focus on the body, and `RoomTablet` gives it back in
  // that case alone.
  inRoom.remove();
  act(() => exit('room'));
  expect(document.activeElement).toBe(whose === 'nobody' ? document.body : message);
});

test.each([
  ['begun', 'is for that message'],
  ['', 'is not'],
])('with “%s” in the message field, what is typed as the tablet opens again %s', async (words) => {
  // Both globals last beyond the unmounting, so the test puts them back itself at the end.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  render(
    <RoomTablet className="" onHome={() => {}} onServers={() => {}} onSettings={() => {}}>
      <div className="composer">
        <textarea defaultValue={words} />
      </div>
    </RoomTablet>,
  );
  const message = screen.getByRole('textbox');
  message.focus();
  const { enter, openTablet, exit } = useRoomStore.getState();
  act(() => enter({ id: 'room', name: 'Lounge', close() {} }));
  // Without this the field could simply have kept the focus, and the tablet would not have to
  // return it.
  message.blur();
  act(openTablet);
  // The bar is loaded lazily, so its button has to be waited for.
  const back = await screen.findByRole('button', { name: 'Back to room' });
  // An empty string is falsy: without a message begun, the button back to the room is expected to
  // have the focus.
  expect(document.activeElement).toBe(words ? message : back);
  act(() => exit('room'));
  vi.unstubAllGlobals();
});
