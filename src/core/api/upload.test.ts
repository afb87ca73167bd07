/*
 * Checks that an upload counts as unsaved work until its request ends, accepted or refused, with a
 * fake request whose `onload` the test calls itself.
 */
import { expect, test, vi } from 'vitest';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import { uploadFile } from './upload';

test.each([
  ['arrived', 200],
  ['been refused', 413],
])('a reload is asked about for as long as a file has not %s', async (_name, status) => {
  const request = { open() {}, setRequestHeader() {}, send() {}, status, responseText: '{}', onload() {} };
  vi.stubGlobal('XMLHttpRequest', () => request);
  const outcome = uploadFile(new File(['face'], 'face.png')).catch(() => undefined);
  expect(holdsUnsavedWork()).toBe(true);
  // `uploadFile` has run up to its first await, so its own handler already stands here.
  request.onload();
  await outcome;
  expect(holdsUnsavedWork()).toBe(false);
});
