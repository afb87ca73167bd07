/*
 * Plays two windows of one browser in one page: two copies of the module share a faked lock and a
 * faked storage event, and the second must follow the first's recording.
 */
import { expect, test, vi } from 'vitest';

test('the other windows of the browser know for how long a voice message is being recorded', async () => {
  let last: Promise<unknown> = Promise.resolve();
  const request = (_name: string, job: () => unknown) => {
    last = last.then(job);
    return last;
  };
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { locks: { request } }));
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation((key, newValue) => {
    dispatchEvent(new StorageEvent('storage', { key, newValue }));
  });
  const { beginOwnRecording } = await import('./ownRecording');
  // Without this the second import would give the same module back, and with it the same
  // `ownRecording`.
  vi.resetModules();
  const { ownRecording } = await import('./ownRecording');

  const end = beginOwnRecording();
  await vi.waitFor(() => expect(ownRecording).toEqual({ isRunning: false, isElsewhere: true }));
  end();
  await vi.waitFor(() => expect(ownRecording.isElsewhere).toBe(false));
});
