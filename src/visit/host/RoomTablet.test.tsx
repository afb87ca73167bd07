import { act, cleanup, render } from '@testing-library/react';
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
  const endsWith = (change: () => void) => {
    end.mockClear();
    act(change);
    return end.mock.calls.length > 0;
  };
  const room = { id: 'room', name: 'Lounge', close() {} };
  expect([() => enter(room), openTablet, closeTablet].map(endsWith)).toEqual([true, false, true]);
  stopListening();
});

test.each([
  ['canvas', 'the message begun before'],
  ['input', 'nobody'],
])('when a room closes with the keyboard in its %s, the next letters are for %s', (kind, whose) => {
  const { container } = render(
    <RoomTablet className="" onHome={() => {}} onServers={() => {}} onSettings={() => {}}>
      <textarea />
    </RoomTablet>,
  );
  const message = container.querySelector('textarea');
  act(() => message?.focus());
  const { enter, exit } = useRoomStore.getState();
  act(() => enter({ id: 'room', name: 'Lounge', close() {} }));
  const inRoom = document.body.appendChild(document.createElement(kind));
  inRoom.tabIndex = 0;
  inRoom.focus();
  inRoom.remove();
  act(() => exit('room'));
  expect(document.activeElement).toBe(whose === 'nobody' ? document.body : message);
});
