/*
 * Runs activity sharing from start to stop against a fake hub and a fake desktop shell, with fake
 * timers. Tests act as the shell through report and running, or as the server through fakeHub.push
 * and fakeHub.answer, let the promises settle, and then read which calls reached the hub. Settling
 * after a step matters, because sends are queued and run asynchronously.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeHub } from '@/core/hub/fakeSignalR';
import { startLive } from '@/core/hub/startLive';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { ActivitySharing } from '@/core/wire/activity';
import { useActivitySharingStore } from './activity/activitySharingStore';
import { startActivitySharing } from './startActivitySharing';

vi.mock('@microsoft/signalr', () => import('@/core/hub/fakeSignalR'));

const FRIENDS: ActivitySharing = { enabled: true, friends: true, serverIds: [] };
/**
 * The listener that sharing hands to the shell; calling it plays a detected change.
 */
let report: (game: string | null) => void;
/** What the shell answers when it is asked. */
let running: string | null;
let stop: () => void;

/**
 * The games sent so far, in order; null stands for a send that says no game is shared.
 */
const told = () => fakeHub.calls.filter(([method]) => method === 'SetActivity').map(([, game]) => game);
/**
 * Advancing by 0 ms lets pending promises run without bringing the resend timer closer.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  running = null;
  window.velmora = {
    activity: {
      onChanged: (listener) => {
        report = listener;
        return () => {};
      },
      current: async () => running,
    },
  };
  fakeHub.answer = (method) => (method === 'GetActivitySharing' ? { ...FRIENDS } : null);
  await startLive();
  stop = startActivitySharing();
  // Detection is imported on demand, so report is not set until that import is done. The calls
  // made during the start are then dropped, and tests count from zero.
  await vi.dynamicImportSettled();
  await settle();
  fakeHub.calls = [];
});
afterEach(() => {
  // Stopped while the timers are still fake, so that the ones it clears belong to the same clock.
  stop();
  vi.useRealTimers();
});

test('games are told once, launchers and hidden ones never, and all of it again after a while', async () => {
  report('Loop 7');
  // A launcher in between leaves no trace: by the time the first send runs, the game is "Loop 7"
  // again.
  report(' Steam ');
  report('Loop 7');
  await settle();
  report('Loop 7');
  await settle();
  expect(told()).toEqual(['Loop 7']);
  useSettingsStore.getState().toggleHiddenActivity('Loop 7');
  await settle();
  expect(told()).toEqual(['Loop 7', null]);
  await vi.advanceTimersByTimeAsync(90_000);
  expect(told()).toEqual(['Loop 7', null, null]);
  // With friends off and no servers there is no audience. Showing the game again therefore still
  // gives null, which equals the last send, and nothing goes out.
  fakeHub.push('ActivitySharingChanged', { ...FRIENDS, friends: false });
  useSettingsStore.getState().toggleHiddenActivity('Loop 7');
  await settle();
  expect(told()).toEqual(['Loop 7', null, null]);
});

test('with detection turned off, friends no longer see the last game that was found', async () => {
  report('Loop 7');
  await settle();
  useSettingsStore.getState().update({ activityScanSeconds: 0 });
  await settle();
  expect(told()).toEqual(['Loop 7', null]);
  // No report follows this time: the game has to come from the question asked when detection is
  // turned on again.
  running = 'Loop 7';
  useSettingsStore.getState().update({ activityScanSeconds: 8 });
  await settle();
  expect(told()).toEqual(['Loop 7', null, 'Loop 7']);
});

test('a failure is said, and sent again by a retry', async () => {
  const answer = fakeHub.answer;
  fakeHub.answer = () => {
    throw new Error('no');
  };
  report('Loop 7');
  await settle();
  expect(useActivitySharingStore.getState().error).toContain('Could not update your shared activity');
  expect(told()).toHaveLength(1);
  fakeHub.answer = answer;
  // Loading renews the sharing settings, which wakes the publisher; the failed game was not noted
  // as sent, so it goes out again.
  await useActivitySharingStore.getState().load();
  await settle();
  expect(told()).toEqual(['Loop 7', 'Loop 7']);
  expect(useActivitySharingStore.getState().error).toBeNull();
});

test('who may see whom is asked once when several lists change', async () => {
  fakeHub.push('FriendsChanged');
  fakeHub.push('ServersChanged');
  // Longer than the 500 ms window in which both changes share one timer.
  await vi.advanceTimersByTimeAsync(1000);
  expect(fakeHub.calls.filter(([method]) => method === 'RequestPresence')).toHaveLength(1);
});

test('sharing with a server brings back nobody who was left out on another device', async () => {
  // The server now says friends are left out, while this device still holds friends as true; the
  // saved settings must build on the server's answer.
  fakeHub.answer = () => ({ ...FRIENDS, friends: false });
  await useActivitySharingStore.getState().save((now) => ({ ...now, serverIds: ['home'] }));
  expect(fakeHub.calls.at(-1)).toEqual([
    'SetActivitySharing',
    { enabled: true, friends: false, serverIds: ['home'] },
  ]);
});
