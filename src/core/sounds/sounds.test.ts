import { beforeEach, describe, expect, it, vi } from 'vitest';

/** What each player was told to play, and how loud. */
let played: { player: number; src: string; volume: number }[];
let players: FakeAudio[];

/**
 * Players enter the list as they are constructed, so a player's number in `played` is its order of
 * creation, counted from 1. A number that comes back shows that the player was reused.
 */
class FakeAudio {
  src = '';
  volume = 1;
  currentTime = 0;
  paused = true;
  constructor() {
    players.push(this);
  }
  async play() {
    this.paused = false;
    played.push({ player: players.indexOf(this) + 1, src: this.src, volume: this.volume });
  }
  pause() {
    this.paused = true;
  }
}

class FakeOfflineAudio {
  destination = {};
  constructor(
    _channels: number,
    private readonly length: number,
  ) {}
  createGain() {
    const gain = { setValueAtTime: () => undefined, exponentialRampToValueAtTime: () => undefined };
    return { gain, connect: () => undefined };
  }
  createOscillator() {
    const nothing = () => undefined;
    return { type: '', frequency: { value: 0 }, connect: nothing, start: nothing, stop: nothing };
  }
  async startRendering() {
    // The first sample lies outside the range of -1 to 1, to show that the WAV writer clamps it;
    // the others stay 0.
    return { getChannelData: () => new Float32Array(this.length).fill(-2, 0, 1) };
  }
}

async function openPage(settings = {}) {
  vi.resetModules();
  const { useSettingsStore } = await import('@/core/settings/settingsStore');
  useSettingsStore.setState(settings);
  const { useRingtoneStore } = await import('@/core/settings/ringtoneStore');
  const { uiSounds } = await import('./uiSounds');
  const { startRinging } = await import('./ringing');
  return { useSettingsStore, useRingtoneStore, uiSounds, startRinging };
}

/**
 * Moving the clock by nothing still lets pending promises run, so rendering and playing are
 * through afterwards.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  played = [];
  players = [];
  vi.stubGlobal('Audio', FakeAudio);
  vi.stubGlobal('OfflineAudioContext', FakeOfflineAudio);
  vi.spyOn(console, 'info').mockImplementation(() => undefined);
});

describe('interface sounds', () => {
  it('play a 16-bit WAV file', async () => {
    const { uiSounds } = await openPage({ soundVolume: 1.5 });
    uiSounds.click();
    await settle();
    const [{ src = '', volume } = {}] = played;
    const file = Uint8Array.from(atob(src.replace('data:audio/wav;base64,', '')), (c) => c.charCodeAt(0));
    const view = new DataView(file.buffer);
    // A click lasts 0.025 s and gets a tail of 0.08 s: 0.105 s at 44,100 samples a second is
    // 4630.5, rounded up to 4631 samples of two bytes, after a header of 44 bytes.
    expect([file.length, view.getUint32(40, true)]).toEqual([44 + 2 * 4631, 2 * 4631]);
    expect(view.getInt16(44, true)).toBe(-32768); // clamped
    expect(volume).toBe(1);
  });

  it('overlap on four players at most', async () => {
    const { uiSounds } = await openPage();
    for (let i = 0; i < 5; i++) uiSounds.message();
    await settle();
    // The fifth sound finds the pool full and takes over the player that was taken first.
    expect(played.map((sound) => sound.player)).toEqual([1, 2, 3, 4, 1]);
  });

  it('give way to the custom ringtone on connecting, even where nothing can be rendered', async () => {
    vi.stubGlobal('OfflineAudioContext', undefined);
    const { uiSounds, useRingtoneStore } = await openPage();
    useRingtoneStore.getState().set('data:audio/mpeg;base64,AAAA', 'Mine');
    uiSounds.connect();
    // Has to stay silent: without an offline context its recipe renders to null, while the
    // ringtone above is played from its own URL and needs no rendering.
    uiSounds.message();
    await settle();
    expect(played.map((sound) => sound.src)).toEqual(['data:audio/mpeg;base64,AAAA']);
  });
});

describe('ringing', () => {
  it('repeats until stopped', async () => {
    const { startRinging } = await openPage();
    const stop = startRinging();
    await vi.advanceTimersByTimeAsync(2600);
    // One ring at once and one when the interval of 2600 ms first ends.
    expect(played).toHaveLength(2);
    stop();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(played).toHaveLength(2);
    expect(players[0]?.paused).toBe(true);
  });

  it('stays silent when stopped before the first ring is ready, or started with sounds off', async () => {
    const { startRinging, useSettingsStore } = await openPage();
    // Stops in the same turn, while the first ring still waits for its file, so the ring must
    // notice this after the wait.
    startRinging()();
    useSettingsStore.setState({ sounds: false });
    startRinging();
    // Sounds come back on while the call would still be ringing. No timer was set at the start, so
    // nothing may follow.
    useSettingsStore.setState({ sounds: true });
    await vi.advanceTimersByTimeAsync(6000);
    expect(played).toEqual([]);
  });
});
