/*
 * Tests the helpers that run around the program's start: the crash limit, the kept invitation,
 * background throttling and refused drops. Time, the page address and the desktop bridge are set
 * by the tests themselves, and what could leak into the next test is put back around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { startBackgroundPowerSave } from './backgroundPowerSave';
import { clearCrashCounter, countCrash } from './crashCounter';
import { capturePendingRoomLink, takePendingRoomLink } from './pendingRoomLink';
import { refuseDroppedFiles } from './refuseDroppedFiles';

beforeEach(() => {
  sessionStorage.clear();
  // The fake clock stands still between calls, so only `crashAfter` moves the time that
  // `countCrash` reads.
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  delete window.velmora;
});

const crashAfter = (ms: number) => {
  vi.setSystemTime(Date.now() + ms);
  return countCrash();
};

test('a crash at every start ends after three restarts', () => {
  // Crashes at 0, 3, 6 and 9 s share one window and count 1 to 4; the fourth is over the limit of
  // 3.
  expect([0, 3000, 3000, 3000].map(crashAfter)).toEqual([true, true, true, false]);
  // The window is over 20 s after its first crash.
  expect(crashAfter(11_000)).toBe(true);
  // The crash before came exactly 20 s after the first and opened a new window with count 1, so
  // these are counts 2, 3 and 4.
  expect([1, 1, 1].map(crashAfter)).toEqual([true, true, false]);
  clearCrashCounter();
  // Without the clearing this would be the fifth crash of its window.
  expect(crashAfter(1)).toBe(true);
});

test.each([
  ['/?room=abc&push=1#there', 'abc', '/#there'],
  ['/?room=&push=1', null, '/?room=&push=1'],
])('the invitation in %s is kept for after the sign-in', (start, token, left) => {
  // Capturing drops the whole query, `push` included, but keeps the hash. An empty token is not
  // captured, so its address stays untouched.
  history.replaceState(null, '', start);
  capturePendingRoomLink();
  expect(location.pathname + location.search + location.hash).toBe(left);
  expect(takePendingRoomLink()).toBe(token);
  expect(takePendingRoomLink()).toBeNull();
});

test('a hidden window is slowed down only while nothing needs it awake', () => {
  const handed: boolean[] = [];
  window.velmora = { performance: { setBackgroundThrottling: (allowed) => void handed.push(allowed) } };
  useSettingsStore.setState({ backgroundPowerSave: true });

  const stop = startBackgroundPowerSave();
  useVoiceStore.setState({ channelId: 'lounge' });
  useSettingsStore.setState({ backgroundPowerSave: false });
  useSettingsStore.setState({ backgroundPowerSave: true });
  useVoiceStore.setState({ channelId: null });
  stop();
  // Comes after `stop` and must hand over nothing. The list below holds the start, the joined
  // channel, the left channel and the stop; both setting changes fell while the channel already
  // forbade throttling, so they added no entry.
  useVoiceStore.setState({ channelId: 'lounge' });
  expect(handed).toEqual([true, false, true, false]);
});

test('what is dropped beside what takes it leaves the page where it is', () => {
  refuseDroppedFiles();
  const field = document.body.appendChild(document.createElement('textarea'));
  // `dispatchEvent` returns false when the event was cancelled, so true in the result means
  // refused, first for `dragover`, then for `drop`.
  const isRefused = (target: Element, types: string[]) =>
    ['dragover', 'drop'].map(
      (type) =>
        !target.dispatchEvent(
          Object.assign(new Event(type, { bubbles: true, cancelable: true }), { dataTransfer: { types } }),
        ),
    );
  expect(isRefused(document.body, ['Files'])).toEqual([true, true]);
  expect(isRefused(document.body, ['text/uri-list', 'text/plain'])).toEqual([true, true]);
  // A text field is no exception for files.
  expect(isRefused(field, ['Files'])).toEqual([true, true]);
  // Links and selected text can be dropped into what one writes.
  expect(isRefused(field, ['text/uri-list', 'text/plain'])).toEqual([false, false]);
});
