/*
 * Mounts the host beside a textarea and a range slider while voice is still connecting, sends an
 * input event to one of them or to neither, then lets voice finish and reads which room the store
 * has launched. The cases hold the rule that writing text ends the wait for a room, while moving a
 * slider does not.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { ServerRoomHost } from './ServerRoomHost';

vi.mock('../Visit', () => ({ Visit: () => null }));
vi.mock('@/rooms/fetchRoom', () => ({ fetchRoom: () => undefined }));

afterEach(cleanup);

test.each([
  ['opens for whoever waits for it', undefined, 'sofa'],
  ['opens for whoever turns the sound down meanwhile', 'slider', 'sofa'],
  ['stays closed for whoever has gone on to write', 'textbox', undefined],
])('once voice is there, the room chosen before %s', (_, field, opened) => {
  useAuthStore.setState({ user: { id: 'ada' } as never });
  // The channel already matches the wanted one, so `connecting` alone holds the room back until it
  // turns false.
  useVoiceStore.setState({ channelId: 'sofa', connecting: true, roomTheme: 'Lounge' });
  useRoomStore.setState({ serverRoom: null, autoEnterChannelId: 'sofa' });
  render(
    <>
      <textarea />
      <input type="range" />
      <ServerRoomHost onRequestLeave={() => {}} usersById={new Map()} />
    </>,
  );
  // Browsers tell of letters alone by an event of their own.
  const input =
    field === 'slider' ? new Event('input', { bubbles: true }) : new InputEvent('input', { bubbles: true });
  if (field) fireEvent(screen.getByRole(field), input);
  act(() => useVoiceStore.setState({ connecting: false }));
  expect(useRoomStore.getState().serverRoom?.channelId).toBe(opened);
});
