/*
 * Renders the toast against the real ping store and holds back the answers it waits for, so that
 * each test can change the state between a press and its reply. Voice joins wait for a server
 * lookup, messages for a conversation id. The stores outlive a single render, so what one step
 * leaves in them is there for the next.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { useGamePingStore } from '@/core/activity/gamePings';
import { onPageEvent, sendPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { GamePingToast } from './GamePingToast';

/**
 * Vitest lifts `vi.mock` above the ordinary declarations, so the holder its factory uses has to be
 * lifted as well.
 */
const slow = vi.hoisted(() => ({ answer: (_serverId: string) => {} }));
vi.mock('@/core/servers/serverLists', async (original) => ({
  ...(await original<object>()),
  findServerOf: () =>
    new Promise((resolve) => {
      // Each lookup overwrites the holder, so a test answers the latest one.
      slow.answer = resolve;
    }),
}));
vi.mock('@/people/SteamStoreButton', () => ({ SteamStoreButton: () => null }));

afterEach(cleanup);

it('joins voice only for somebody who still sees the invitation, and has joined no other channel or call', async () => {
  const go = vi.fn();
  useVoiceInviteStore.setState({ go });
  useVoiceStore.setState({ presence: { lounge: ['ben'] } });
  render(<GamePingToast />);
  const friend = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  // Presses "Join voice", lets `meanwhile` happen while the lookup still hangs, and answers only
  // then.
  const join = async (meanwhile: () => void) => {
    act(() => useGamePingStore.setState({ ping: { friend, game: 'Corner Kart' } }));
    fireEvent.click(screen.getByText('Join voice'));
    act(meanwhile);
    await act(async () => slow.answer('home'));
  };
  await join(() => useGamePingStore.getState().dismiss());
  await join(() => sendPageEvent('velmora:talk-begins', 'call'));
  await join(() => useVoiceStore.setState({ channelId: 'attic' }));
  expect(go).not.toHaveBeenCalled();
  // The channel is still 'attic' from the step before. It is so both at the press and at the
  // answer, hence nothing has changed and the join goes through.
  await join(() => undefined);
  expect(go).toHaveBeenCalledWith('home', 'lounge');
});

// The last column is how many times the event that opens the conversation is expected.
it.each([
  ['leads to it', () => {}, 1],
  [
    'stays away once the tablet is put away',
    () => useRoomStore.setState({ room: { id: 'sofa', name: 'Sofa', close() {} } }),
    0,
  ],
])('a new conversation on a slow line %s', async (_, meanwhile, timesLed) => {
  const go = vi.fn();
  // Registered at once, so the listener goes even when an expectation fails.
  onTestFinished(onPageEvent('velmora:open-target', go));
  onTestFinished(() => useRoomStore.setState({ room: null }));
  let open = (_id: string) => {};
  useSocialStore.setState({ openDm: () => new Promise((resolve) => (open = resolve)) });
  render(<GamePingToast />);
  const friend = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  act(() => useGamePingStore.setState({ ping: { friend, game: 'Corner Kart' } }));
  fireEvent.click(screen.getByText('Message'));
  act(() => void meanwhile());
  await act(async () => open('dm'));
  expect(go).toHaveBeenCalledTimes(timesLed);
  act(() => useGamePingStore.getState().dismiss());
});

it('takes a press that comes just after its time is over, which was no press on what lay below', () => {
  const { container } = render(<GamePingToast />);
  const friend = { id: 'ben', displayName: 'Ben' } as PersonSummary;
  act(() => useGamePingStore.setState({ ping: { friend, game: 'Corner Kart' } }));
  // The clock stands one second after the toast came, for the dismissal and both presses alike.
  const now = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  act(() => useGamePingStore.getState().dismiss());
  // `fireEvent` returns false when a handler has prevented the default, so two false values mean
  // that both events were caught.
  expect([fireEvent.pointerDown(container), fireEvent.click(container)]).toEqual([false, false]);
  now.mockRestore();
});
