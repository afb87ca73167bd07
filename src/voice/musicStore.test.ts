/*
 * Pushes bot states through a fake hub and reads what becomes of them in the music store and in
 * the play time kept beside it. The handlers hang on the hub only after startLive has run, so each
 * test waits for it before its first push. Store and play times belong to their modules and are
 * not reset between tests.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { getHubConnection } from '@/core/hub/hub';
import { startLive } from '@/core/hub/startLive';
import type { MusicState, MusicTrack } from '@/core/wire/voice';
import { musicElapsedSeconds } from './musicPlayTime';
import { useMusicStore } from './musicStore';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const SONG: MusicTrack = {
  title: 'Slow Ferry',
  webpageUrl: null,
  requestedBy: 'ada',
  requestedByName: 'Ada',
  thumbnailUrl: null,
  durationSeconds: 90,
};
const play = (change: Partial<MusicState>) =>
  fakeHub.push('MusicStateChanged', {
    channelId: 'lounge',
    active: true,
    botUserId: 'dj',
    current: SONG,
    queue: [],
    paused: false,
    ...change,
  });

beforeEach(async () => {
  // Date.now is faked along with the timers, so advancing them also moves the clock that play time
  // is measured by.
  vi.useFakeTimers();
  await startLive();
});
afterEach(() => void vi.useRealTimers());

// The second paused state must not restart the pause. Of 17 s in all, 10 s are paused, which
// leaves 7. A different requester makes a different track key, so the count starts again at 0.
test('counts how long a song has played, pauses left out', () => {
  play({});
  vi.advanceTimersByTime(5000);
  play({ paused: true });
  vi.advanceTimersByTime(10_000);
  // Something else of the bot changed.
  play({ paused: true, queue: [SONG] });
  play({});
  vi.advanceTimersByTime(2000);
  expect(musicElapsedSeconds('lounge')).toBe(7);
  play({ current: { ...SONG, requestedBy: 'ben' } });
  expect(musicElapsedSeconds('lounge')).toBe(0);
  play({ current: null });
  expect(musicElapsedSeconds('lounge')).toBeNull();
});

test('a song without a queue is one that nothing waits behind', () => {
  play({ queue: undefined });
  expect(useMusicStore.getState().byChannel.lounge).toMatchObject({ current: SONG, queue: [] });
});

test('forgets a bot only once it is gone', () => {
  const channels = () => Object.keys(useMusicStore.getState().byChannel);
  play({ current: null });
  expect(channels()).toEqual(['lounge']);
  play({ current: null, active: false });
  expect(channels()).toEqual([]);
});

test('skips one song when "Skip" is pressed again on a slow line', async () => {
  let answer = () => {};
  // The promise stays open until the test calls answer, which keeps the first skip under way while
  // the second one is pressed.
  const invoke = vi
    .spyOn(getHubConnection(), 'invoke')
    .mockImplementation(() => new Promise<never>((resolve) => (answer = resolve as () => void)));
  const skip = () => useMusicStore.getState().control('lounge', 'skip');
  skip();
  skip();
  expect(invoke).toHaveBeenCalledOnce();
  answer();
  // Lets the promise callbacks run, without which the next skip would still count as a repeat.
  await vi.advanceTimersByTimeAsync(0);
  skip();
  expect(invoke).toHaveBeenCalledTimes(2);
});
