/*
 * Plays the phone's side of a screen share: the fake plugin keeps its listeners in a map, so that
 * a test can raise an event and count who still listens. The canvas is faked as well, with a bare
 * event target as its video track.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { startNativeScreenCapture } from './nativeScreenCapture';

/** The phone's side: what it was told to do, and who listens to it. */
const phone = vi.hoisted(() => ({
  start: vi.fn(),
  stop: vi.fn(async () => undefined),
  listeners: new Map<string, (detail?: unknown) => void>(),
  async addListener(event: string, listener: () => void) {
    phone.listeners.set(event, listener);
    return { remove: async () => void phone.listeners.delete(event) };
  },
}));
vi.mock('@/core/api/ownPhonePlugins', () => ({ ScreenCapture: phone }));

beforeEach(() => {
  phone.listeners.clear();
  // Any object will do, since no picture is drawn; null would make the capture throw.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({} as never);
  const video = Object.assign(new EventTarget(), { stop: vi.fn() });
  HTMLCanvasElement.prototype.captureStream = () => ({ getVideoTracks: () => [video] }) as never;
});

it('ends the share once when the person stops it from the system', async () => {
  phone.start.mockResolvedValue({ width: 1280, height: 720 });
  const [video] = (await startNativeScreenCapture(false)).getVideoTracks();
  // As the call does with every share that ends.
  const onEnded = vi.fn(() => video?.stop());
  video?.addEventListener('ended', onEnded);
  // The listener stops the track and then raises `ended`, whose handler stops it again; that
  // second stop must not reach the phone.
  phone.listeners.get('stopped')?.();
  expect([onEnded, phone.stop].map((called) => called.mock.calls.length)).toEqual([1, 1]);
  expect(phone.listeners.size).toBe(0);
});

it('listens to nothing after the phone refused', async () => {
  phone.start.mockRejectedValue(new Error('refused'));
  await expect(startNativeScreenCapture(false)).rejects.toThrow('refused');
  expect(phone.listeners.size).toBe(0);
});
