/*
 * Runs the gate with its real meter and microphone watch against fake tracks, streams, audio
 * context and media devices. A test sets what the microphone hears in `magnitude` and what the
 * browser answers in `getUserMedia`, moves the fake clock on, then looks at the track's `enabled`
 * flag and at the calls in `heard`. Those mocks, the media devices and the settings store are
 * shared by the tests, so the mocks are reset before each one and the gate is closed after it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { ownRecordings } from '@/core/state/ownRecordings';
import { createMicGate, type MicGate } from './micGate';

/**
 * As in a browser, `stop()` raises no event, while a track that ends from outside does; `unplug()`
 * is the latter. A clone starts out live and enabled, whatever the state of its original.
 */
class FakeTrack extends EventTarget {
  enabled = true;
  muted = false;
  readyState = 'live';
  stop() {
    this.readyState = 'ended';
  }
  clone = () => new FakeTrack();
  getSettings = () => ({});
  unplug() {
    this.stop();
    this.dispatchEvent(new Event('ended'));
  }
}

/**
 * The list may be left out because the gate creates its own stream empty and adds the track later.
 */
class FakeStream {
  constructor(private tracks: FakeTrack[] = []) {}
  getTracks = () => this.tracks;
  getAudioTracks = () => this.tracks;
  addTrack = (track: FakeTrack) => this.tracks.push(track);
  removeTrack(track: FakeTrack) {
    this.tracks = this.tracks.filter((other) => other !== track);
  }
}

/** What the microphone hears, as the magnitude of every frequency. */
let magnitude: number;

/**
 * It is running from the start, so the meter measures at once. Every bin holds `magnitude`, which
 * is therefore the average too: 70 reads as level 1, 9 (0.129) is enough to open the gate at 0.12,
 * and 12 (0.171) to count as speaking.
 */
class FakeAudioContext {
  state = 'running';
  close = async () => undefined;
  createMediaStreamSource = () => ({ connect: () => undefined, disconnect: () => undefined });
  createAnalyser = () => ({
    frequencyBinCount: 256,
    getByteFrequencyData: (into: Uint8Array) => into.fill(magnitude),
  });
}

const getUserMedia = vi.fn<() => Promise<FakeStream>>();
const enumerateDevices = vi.fn<() => Promise<object[]>>();
/**
 * A real event target, so that a test can raise `devicechange` on it.
 */
const devices = Object.assign(new EventTarget(), { getUserMedia, enumerateDevices });
const heard = { onTrack: vi.fn(), onSpeaking: vi.fn(), onLost: vi.fn() };
let first: FakeTrack;
let gate: MicGate;

function openGate(muted = false, track = new FakeTrack()) {
  first = track;
  const captured = new FakeStream([first]) as unknown as MediaStream;
  gate = createMicGate(captured, { muted, threshold: () => 0.12, ...heard });
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('MediaStream', FakeStream);
  vi.stubGlobal('AudioContext', FakeAudioContext);
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { mediaDevices: devices }));
  getUserMedia.mockReset();
  enumerateDevices.mockResolvedValue([]);
  for (const listener of Object.values(heard)) listener.mockReset();
  magnitude = 0;
});

afterEach(() => {
  // Before the real timers return, because the gate's timer belongs to the fake clock.
  gate.close();
  vi.useRealTimers();
});

/**
 * A function, so that each attempt gets a rejection of its own and none exists before someone
 * awaits it.
 */
const lost = () => Promise.reject(new DOMException('', 'NotFoundError'));

it('sends nothing while muted, from the first moment on, and everything heard after', async () => {
  magnitude = 70;
  openGate(true);
  expect(first.enabled).toBe(false);
  // Two ticks of 30 ms. The level reaches 1 because the meter listens to an enabled copy of the
  // track, not to the muted track itself.
  await vi.advanceTimersByTimeAsync(60);
  expect([first.enabled, gate.level(), heard.onSpeaking.mock.calls]).toEqual([false, 1, []]);

  gate.setMuted(false);
  expect(first.enabled).toBe(true);
  await vi.advanceTimersByTimeAsync(30);
  // Muting reports the end of speaking at once, without waiting for the next tick.
  gate.setMuted(true);
  expect(heard.onSpeaking.mock.calls).toEqual([[true], [false]]);
});

it('keeps a voice message that is being recorded to itself', async () => {
  magnitude = 70;
  openGate();
  ownRecordings.add({});
  await vi.advanceTimersByTimeAsync(30);
  expect([first.enabled, heard.onSpeaking.mock.calls]).toEqual([false, []]);
  ownRecordings.clear();
  await vi.advanceTimersByTimeAsync(30);
  expect([first.enabled, heard.onSpeaking.mock.calls]).toEqual([true, [[true]]]);
});

it('tries three times to get a lost microphone back, says so, and takes the next one plugged in', async () => {
  openGate();
  const { stream } = gate;
  getUserMedia.mockImplementation(lost);
  first.unplug();
  // The attempts start 0, 800 and 3300 ms after the loss, each delay counting from the failure
  // before it. One millisecond before the third, two have failed and nothing has been said yet.
  await vi.advanceTimersByTimeAsync(3299);
  expect([getUserMedia.mock.calls.length, heard.onLost.mock.calls.length]).toEqual([2, 0]);
  await vi.advanceTimersByTimeAsync(1);
  expect(heard.onLost).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('No microphone was found'));
  gate.setMuted(true);
  // Unmuting with a track that has ended starts another round of three attempts, hence the second
  // message.
  gate.setMuted(false);
  await vi.advanceTimersByTimeAsync(3300);
  expect(heard.onLost).toHaveBeenCalledTimes(2);

  const headset = new FakeTrack();
  getUserMedia.mockResolvedValue(new FakeStream([headset]));
  devices.dispatchEvent(new Event('devicechange'));
  await vi.advanceTimersByTimeAsync(0);
  expect(heard.onTrack).toHaveBeenCalledExactlyOnceWith(headset, stream);
  expect(stream.getTracks()).toEqual([headset]);
});

it.each([
  ['unplugged', [], (track: FakeTrack) => track.stop()],
  ['left for a headset', [{ kind: 'audioinput', deviceId: 'default', groupId: 'headset' }], () => undefined],
])('replaces a microphone that was %s while the call still rang', async (_, inputs, happen) => {
  // Both things happen before the gate exists, so no event can tell it: the track has already
  // ended, or the default input belongs to a group that the track's settings do not name.
  const track = new FakeTrack();
  happen(track);
  enumerateDevices.mockResolvedValue(inputs);
  const headset = new FakeTrack();
  getUserMedia.mockResolvedValue(new FakeStream([headset]));
  openGate(false, track);
  await vi.advanceTimersByTimeAsync(1500);
  expect(heard.onTrack).toHaveBeenCalledExactlyOnceWith(headset, gate.stream);
});

it('captures anew when the system silences the microphone and does not give it back', async () => {
  openGate();
  getUserMedia.mockResolvedValue(new FakeStream([new FakeTrack()]));
  first.muted = true;
  first.dispatchEvent(new Event('mute'));
  await vi.advanceTimersByTimeAsync(1499);
  expect(heard.onTrack).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(heard.onTrack).toHaveBeenCalledOnce();
  // Installing the new track stops the former one.
  expect(first.readyState).toBe('ended');
});

it('takes the microphone that is chosen in another window of the browser', async () => {
  openGate();
  const chosen = new FakeTrack();
  getUserMedia.mockResolvedValue(new FakeStream([chosen]));
  useSettingsStore.setState({ inputDeviceId: 'on the desk' });
  await vi.advanceTimersByTimeAsync(0);
  expect(heard.onTrack).toHaveBeenCalledExactlyOnceWith(chosen, gate.stream);
});

it('leaves no microphone on when it is closed, or another one chosen, during a capture', async () => {
  openGate();
  const tracks = [new FakeTrack(), new FakeTrack()];
  let answer = (_: FakeStream) => {};
  getUserMedia.mockImplementation(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  // This capture stays pending until `answer` is called. The changed setting makes the gate
  // discard the first track and ask again; the second arrives after `close()` and is stopped
  // instead of installed.
  const isBack = gate.reacquire();
  useSettingsStore.setState({ inputDeviceId: 'headset' });
  for (const track of tracks) {
    answer(new FakeStream([track]));
    await vi.advanceTimersByTimeAsync(0);
    gate.close();
  }
  expect(await isBack).toBe(false);
  expect([first, ...tracks].map((track) => track.readyState)).toEqual(['ended', 'ended', 'ended']);
  expect(heard.onTrack).not.toHaveBeenCalled();
});
