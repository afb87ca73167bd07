/*
 * Drives one page through a first connect, a late feature and a reconnect, with the SignalR client
 * replaced by a fake. Features write their calls into a shared list, which each check reads and
 * empties. Module state such as the feature set lasts throughout, so the steps depend on their
 * order.
 */
import { expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { fakeHub } from './fakeSignalR';
import { addLiveFeature, type LiveFeature } from './liveFeatures';
import { missedNews, startLive } from './startLive';

vi.mock('@microsoft/signalr', () => import('./fakeSignalR'));

/**
 * A zero timeout fires after the promise callbacks already queued, so joins and loads that wait on
 * nothing else have finished.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

const said: string[] = [];
const feature = (name: string, rejoin?: () => Promise<unknown>): LiveFeature => ({
  attach: () => void said.push(`${name} attaches`),
  rejoin: () => {
    said.push(`${name} joins`);
    return rejoin?.();
  },
  catchUp: () => void said.push(`${name} loads`),
});
const news = () => said.splice(0);

it('lets all features join before any loads, and one that comes late do both', async () => {
  vi.spyOn(api, 'me').mockRejectedValue(new Error('offline'));
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  let joined = () => {};
  addLiveFeature(
    feature(
      'voice',
      () =>
        new Promise<void>((resolve) => {
          // Each rejoin replaces this resolver, so after the reconnect `joined` must be called
          // again to release the second wait.
          joined = resolve;
        }),
    ),
  );
  addLiveFeature({
    catchUp: () => {
      throw new Error('broken');
    },
  });
  addLiveFeature(feature('chat'));
  expect(news()).toEqual([]);

  await startLive();
  expect(news()).toEqual(['voice attaches', 'chat attaches', 'voice joins', 'chat joins']);
  joined();
  await settled();
  expect(news()).toEqual(['voice loads', 'chat loads']);
  // Only the throwing `catchUp` warns, and the chat feature added after it still loads.
  expect(log).toHaveBeenCalledOnce();

  addLiveFeature(feature('rooms'));
  await settled();
  expect(news()).toEqual(['rooms attaches', 'rooms joins', 'rooms loads']);

  fakeHub.lose();
  fakeHub.comeBack();
  expect(missedNews()).toBeDefined();
  joined();
  await settled();
  expect(missedNews()).toBeUndefined();
  expect(news()).toEqual([
    'voice joins',
    'chat joins',
    'rooms joins',
    'voice loads',
    'chat loads',
    'rooms loads',
  ]);
});
