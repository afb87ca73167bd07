/*
 * Runs the microphone test: captures the microphone, measures its level on every animation frame
 * and can play it back to the speaker. start and stop share a counter that tells a run still
 * waiting for the microphone or the audio context that it is no longer wanted. Listeners are kept
 * apart from the runs, so they stay registered when a test is restarted.
 */
import { windowStore } from '@/core/ui/settings/windowStore';
import { captureMicrophone } from '@/voice/capture/captureMicrophone';
import { createLevelMeter } from '@/voice/capture/levelMeter';
import { stopTracks } from '@/voice/capture/stopTracks';
import { openAudioContext } from './audioOutput';

type LevelListener = (level: number) => void;

interface VoiceTest {
  running: boolean;
  hearMyself: boolean;

  start(): Promise<void>;
  stop(): void;
  setHearMyself(on: boolean): void;
  /** Hears the microphone's level, 0 to 1, on every frame. Returns the remover. */
  onLevel(listener: LevelListener): () => void;
  onWindowClose(): void;
}

/** The microphone test. It goes on while its person looks at other pages, and ends with the settings window. */
export const useVoiceTest = windowStore<VoiceTest>((set, get) => {
  const levelListeners = new Set<LevelListener>();
  /** Ends the running test; each start and stop replaces it. */
  let end = () => {};
  // Goes up with each stop, and start stops first. If one start holds 1 and another follows, the
  // counter is 2, so the first finds itself unwanted and releases its stream.
  let attempt = 0;

  const begin = async (isWanted: () => boolean): Promise<void> => {
    const stream = await captureMicrophone();
    const release = () => stopTracks(stream);
    // Asked again after each wait, since stop cannot reach the stream or context of a run that has
    // not yet set end.
    if (!isWanted()) return release();
    const context = await openAudioContext().catch((error) => {
      release();
      throw error;
    });
    if (!isWanted()) {
      release();
      return context.close();
    }

    const microphone = context.createMediaStreamSource(stream);
    const meter = createLevelMeter(context);
    microphone.connect(meter.input);
    const monitor = context.createGain();
    // The monitor is connected even when muted, so hearing oneself can be switched during a test
    // by its gain alone.
    monitor.gain.value = get().hearMyself ? 1 : 0;
    microphone.connect(monitor).connect(context.destination);
    setMonitorGain = (gain) => {
      monitor.gain.value = gain;
    };

    let frame = 0;
    const measure = () => {
      const level = meter.read(performance.now());
      for (const listener of levelListeners) listener(level);
      frame = requestAnimationFrame(measure);
    };
    measure();

    end = () => {
      cancelAnimationFrame(frame);
      release();
      void context.close().catch(() => undefined);
    };
    set({ running: true });
  };
  // Does nothing while no test runs; the choice is still stored, and the next run reads it.
  let setMonitorGain = (_gain: number) => {};

  const stop = () => {
    attempt += 1;
    end();
    end = () => {};
    setMonitorGain = () => {};
    set({ running: false });
  };

  return {
    running: false,
    hearMyself: false,

    async start() {
      stop();
      const own = attempt;
      // A refused microphone leaves the test as it is: not running.
      await begin(() => attempt === own).catch(() => undefined);
    },

    stop,

    setHearMyself(on) {
      setMonitorGain(on ? 1 : 0);
      set({ hearMyself: on });
    },

    onLevel(listener) {
      levelListeners.add(listener);
      return () => levelListeners.delete(listener);
    },

    onWindowClose: stop,
  };
});
