// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clipFileName } from './clipFileName';

/**
 * Sends no 'dataavailable' event, so a clip made with it has no pieces and can only resolve
 * through the recorder's own time limit.
 */
class FakeRecorder extends EventTarget {
  static isTypeSupported = () => true;
  state = 'recording';
  start() {}
  stop() {
    this.state = 'inactive';
  }
  /** Its last piece never comes. */
  requestData() {}
}

class FakeStream extends EventTarget {
  getTracks = () => [{ readyState: 'live' }];
}

beforeEach(() => {
  vi.useFakeTimers();
  // Must be in place before the test imports clipRecorder, which picks its MIME type while
  // loading.
  vi.stubGlobal('MediaRecorder', FakeRecorder);
  vi.stubGlobal('MediaStream', FakeStream);
});
afterEach(() => vi.useRealTimers());

test('keeps between half the window and all of it, and begins anew when a track arrives', async () => {
  const { createClipRecorder } = await import('./clipRecorder');
  const stream = new MediaStream();
  const recorder = createClipRecorder(stream);
  // Segments start every 15 s. After 40 s the one from 0 is gone and the oldest began at 15,
  // giving 25; after 46 s the oldest began at 30, giving 16.
  const lengths = [10, 30, 6].map((wait) => {
    vi.advanceTimersByTime(wait * 1000);
    return recorder.seconds();
  });
  expect(lengths).toEqual([10, 25, 16]);

  const clip = recorder.clip();
  // Lets the wait for the last piece run out.
  vi.advanceTimersByTime(500);
  expect((await clip).type).toBe('video/webm');

  stream.dispatchEvent(new Event('addtrack'));
  vi.advanceTimersByTime(2000);
  expect(recorder.seconds()).toBe(2);
  recorder.stop();
  expect(vi.getTimerCount()).toBe(0);
});

test('names the file after the person and the time', () => {
  expect(clipFileName('Ada / van Loon', new Date('2026-03-04T05:06:07Z'))).toBe(
    'clip-Ada_van_Loon-2026-03-04-05-06-07.webm',
  );
});
