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
  ['opens for whoever waits for it', false, 'sofa'],
  ['stays closed for whoever has gone on to write', true, undefined],
])('once voice is there, the room chosen before %s', (_, writes, opened) => {
  useAuthStore.setState({ user: { id: 'ada' } as never });
  useVoiceStore.setState({ channelId: 'sofa', connecting: true, roomTheme: 'Lounge' });
  useRoomStore.setState({ serverRoom: null, autoEnterChannelId: 'sofa' });
  render(
    <>
      <textarea />
      <ServerRoomHost onRequestLeave={() => {}} usersById={new Map()} />
    </>,
  );
  if (writes) fireEvent.input(screen.getByRole('textbox'), { target: { value: 'Soup' } });
  act(() => useVoiceStore.setState({ connecting: false }));
  expect(useRoomStore.getState().serverRoom?.channelId).toBe(opened);
});
