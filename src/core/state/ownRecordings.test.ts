/*
 * Checks across two copies of the module, which stand for two windows, that a recording begun in
 * one is in the other's set until it ends.
 */
import { expect, test, vi } from 'vitest';

test('the other windows of the browser know for how long a voice message is being recorded', async () => {
  let last: Promise<unknown> = Promise.resolve();
  const request = (_name: string, ...rest: unknown[]) => {
    // The job is the last argument, with or without options before it. The mode is ignored, so
    // shared requests queue here too.
    last = last.then(rest.pop() as () => unknown);
    return last;
  };
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { locks: { request } }));
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key, newValue) => {
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  });
  const { beginOwnRecording } = await import('./ownRecordings');
  vi.resetModules();
  const { ownRecordings } = await import('./ownRecordings');

  const end = beginOwnRecording();
  await vi.waitFor(() => expect(ownRecordings.size).toBe(1));
  end();
  await vi.waitFor(() => expect(ownRecordings.size).toBe(0));
});
