import { createLevelMeter, type LevelMeter } from './levelMeter';

const RESUME_EVERY_MS = 1000;

interface MicMeter {
  listenTo(track: MediaStreamTrack): void;
  /** Null while it cannot measure. */
  read(now: number): number | null;
  close(): void;
}

/** Measures a microphone also while nothing of it is sent; null where the browser cannot. */
export function createMicMeter(): MicMeter | null {
  let context: AudioContext | undefined;
  let meter: LevelMeter;
  try {
    context = new AudioContext();
    meter = createLevelMeter(context);
  } catch (error) {
    console.warn('[mic] No level meter; sending the microphone ungated', error);
    void context?.close().catch(() => undefined);
    return null;
  }
  const graph = context;
  /** A copy, because the track itself is switched off while the gate is closed. */
  let copy: MediaStreamTrack | undefined;
  let source: MediaStreamAudioSourceNode | undefined;
  let resumedAt = Number.NEGATIVE_INFINITY;

  const stopListening = () => {
    copy?.stop();
    source?.disconnect();
    source = undefined;
  };

  return {
    listenTo(track) {
      stopListening();
      copy = track.clone();
      copy.enabled = true;
      try {
        source = graph.createMediaStreamSource(new MediaStream([copy]));
        source.connect(meter.input);
      } catch (error) {
        console.warn('[mic] This microphone cannot be measured; sending it ungated', error);
      }
    },

    read(now) {
      if (graph.state === 'running') return source ? meter.read(now) : null;
      if (now - resumedAt > RESUME_EVERY_MS) {
        resumedAt = now;
        void graph.resume().catch(() => undefined);
      }
      return null;
    },

    close() {
      stopListening();
      void graph.close().catch(() => undefined);
    },
  };
}
