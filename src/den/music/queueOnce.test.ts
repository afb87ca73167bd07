/*
 * Breaks the line while `queueOnce` is adding and checks how it settles: it resolves when the
 * state fetched afterwards holds one more song of ben's, and rejects with the add's own error when
 * it does not.
 */
import { expect, test, vi } from 'vitest';
import { useAuthStore } from '@/core/auth/authStore';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startLive } from '@/core/hub/startLive';
import type { CurrentUser } from '@/core/wire/people';
import type { MusicTrack } from '@/core/wire/voice';
import { queueOnce } from './queueOnce';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const song = { title: 'Tide', requestedBy: 'ben' } as MusicTrack;

test.each([
  ['has been queued', [song, song], undefined],
  ['has been queued as another one ended', [{ ...song, title: 'Ferry' }], undefined],
  ['has not been queued', [song], 'Broken.'],
])('a song that %s as the line broke is known once it is back', async (_, found, failure) => {
  useAuthStore.setState({ user: { id: 'ben' } as CurrentUser });
  await startLive();
  const tell = (queue: MusicTrack[]) => {
    const state = { channelId: 'den', active: true, botUserId: 'dj', current: null, paused: false };
    fakeHub.push('MusicStateChanged', { ...state, queue });
  };
  // The count before the break is one Tide. Two Tides or a first Ferry are more than that; a
  // single Tide is not.
  tell([song]);
  fakeHub.answer = (method) => void (method === 'RequestMusicState' && tell(found));
  const queueing = queueOnce('den', async () => {
    fakeHub.lose();
    throw new Error('Broken.');
  });
  // Lets the catch in `queueOnce` run while the line is still down.
  await Promise.resolve();
  fakeHub.comeBack();
  expect(await queueing.catch(({ message }) => message)).toBe(failure);
});
