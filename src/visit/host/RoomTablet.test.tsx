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
