import { useSettingsStore } from '@/core/settings/settingsStore';
import { ownRecording } from '@/core/state/ownRecording';
import { wait } from '@/core/state/wait';
import { captureMicrophone } from './captureMicrophone';
import { micErrorText } from './micErrorText';
import { createMicMeter } from './micMeter';
import { startTicker } from './startTicker';
import { type GateState, stepMicGate } from './stepMicGate';
import { stopTracks } from './stopTracks';
import { watchMicrophone } from './watchMicrophone';

const MIC_METER_INTERVAL_MS = 30;
/** From this level on, others see the person as speaking, whatever the gate lets through. */
const SPEAKING_LEVEL = 0.17;
const REACQUIRE_DELAYS_MS = [0, 800, 2500];

interface MicGateOptions {
  /** Whether the person is muted as the gate is made. */
  muted: boolean;
  /** The level, 0 to 1, from which on the microphone is sent; 0 sends everything. */
  threshold: () => number;
  /** Another microphone track has taken the place of the former one. */
  onTrack: (track: MediaStreamTrack, stream: MediaStream) => void;
  onSpeaking: (speaking: boolean) => void;
  /** The microphone is gone and did not come back; the text is for the person. */
  onLost: (text: string) => void;
}

export interface MicGate {
  /** The same object for the gate's life; it holds the current track alone. */
  readonly stream: MediaStream;
  readonly track: MediaStreamTrack | null;
  setMuted(muted: boolean): void;
  /** 0 to 1, also while muted. */
  level(): number;
  /** Captures the microphone anew, as the settings now have it. Answers whether that worked. */
  reacquire(): Promise<boolean>;
  close(): void;
}

/** Sends a captured microphone only while it hears something, and gets it back when it is lost. */
export function createMicGate(captured: MediaStream, options: MicGateOptions): MicGate {
  const stream = new MediaStream();
  const meter = createMicMeter();
  let track: MediaStreamTrack | null = null;
  let gate: GateState = { open: true, holdUntil: 0 };
  let { muted } = options;
  let level = 0;
  let speaking = false;
  let isClosed = false;
  let isReacquiring = false;

  const isSilent = () => muted || ownRecording.isRunning || ownRecording.isElsewhere;

  const applyEnabled = () => {
    if (track) track.enabled = gate.open && !isSilent();
  };

  const setSpeaking = (next: boolean) => {
    if (next === speaking) return;
    speaking = next;
    options.onSpeaking(next);
  };

  const install = (next: MediaStreamTrack) => {
    if (track) {
      stream.removeTrack(track);
      track.stop();
    }
    track = next;
    stream.addTrack(next);
    watch.follow(next);
    meter?.listenTo(next);
    applyEnabled();
  };

  const tick = () => {
    const now = performance.now();
    const measured = meter?.read(now) ?? null;
    level = measured ?? 0;
    gate = stepMicGate(gate, level, options.threshold(), now, measured !== null);
    applyEnabled();
    setSpeaking(!isSilent() && level > SPEAKING_LEVEL);
  };

  const reacquire = async (): Promise<boolean> => {
    if (isClosed || isReacquiring) return false;
    isReacquiring = true;
    try {
      return await tryToReacquire();
    } finally {
      isReacquiring = false;
    }
  };

  const tryToReacquire = async (): Promise<boolean> => {
    let failure: unknown;
    for (const delayMs of REACQUIRE_DELAYS_MS) {
      if (delayMs) await wait(delayMs);
      if (isClosed) return false;
      try {
        const next = await captureWanted();
        const [nextTrack] = next.getAudioTracks();
        if (isClosed || !nextTrack) {
          stopTracks(next);
          return false;
        }
        install(nextTrack);
        options.onTrack(nextTrack, stream);
        return true;
      } catch (error) {
        failure = error;
      }
    }
    if (!isClosed) options.onLost(micErrorText(failure));
    return false;
  };

  const watch = watchMicrophone(reacquire);
  const [first] = captured.getAudioTracks();
  if (first) install(first);
  const stopTicker = startTicker(MIC_METER_INTERVAL_MS, tick);

  return {
    stream,
    get track() {
      return track;
    },
    setMuted(next) {
      muted = next;
      applyEnabled();
      if (muted) setSpeaking(false);
      // Whoever unmutes believes that they are heard, or hears again why not.
      else if (track?.readyState === 'ended') void reacquire();
    },
    level: () => level,
    reacquire,
    close() {
      isClosed = true;
      stopTicker();
      watch.end();
      track?.stop();
      meter?.close();
    },
  };
}

/** Begins again when the person picked another device while the browser was opening the former one. */
async function captureWanted(): Promise<MediaStream> {
  const { inputDeviceId } = useSettingsStore.getState();
  const stream = await captureMicrophone();
  if (useSettingsStore.getState().inputDeviceId === inputDeviceId) return stream;
  stopTracks(stream);
  return captureWanted();
}
