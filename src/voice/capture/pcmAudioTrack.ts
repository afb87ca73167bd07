import { bytesFromBase64 } from './bytesFromBase64';
import { createGeneratedAudioTrack } from './generatedAudioTrack';

/** Room for the next batch to arrive before the one playing ends. */
const LEAD_SECONDS = 0.02;

interface PcmAudioTrack {
  track: MediaStreamTrack;
  /** Appends signed 16-bit little-endian samples in base64, their channels interleaved. */
  push(base64: string): void;
  stop(): void;
}

function samplesFromPcm(base64: string, channels: number): Float32Array<ArrayBuffer> {
  const bytes = bytesFromBase64(base64);
  const view = new DataView(bytes.buffer);
  const frames = Math.floor(bytes.length / 2 / channels);
  return Float32Array.from({ length: frames * channels }, (_, i) => view.getInt16(i * 2, true) / 32768);
}

/** Turns raw samples, as they come in, into a track that can be sent. */
export function createPcmAudioTrack(sampleRate: number, channels: number): PcmAudioTrack {
  const generated = createGeneratedAudioTrack();
  if (!generated) return createScheduledTrack(sampleRate, channels);
  return {
    track: generated.track,
    push: (base64) => generated.write(samplesFromPcm(base64, channels), sampleRate, channels),
    stop: generated.stop,
  };
}

/** For browsers without generated tracks: plays the batches one after the other into a track. */
function createScheduledTrack(sampleRate: number, channels: number): PcmAudioTrack {
  const context = new AudioContext({ sampleRate });
  const output = context.createMediaStreamDestination();
  const [track] = output.stream.getAudioTracks();
  if (!track) throw new Error('Could not share your screen.');
  track.contentHint = 'music';
  let playedUntil = 0;
  let isStopped = false;

  return {
    track,
    push(base64) {
      const samples = samplesFromPcm(base64, channels);
      const frames = samples.length / channels;
      if (isStopped || frames < 1) return;
      const batch = context.createBuffer(channels, frames, sampleRate);
      for (let channel = 0; channel < channels; channel++) {
        const own = batch.getChannelData(channel);
        for (let frame = 0; frame < frames; frame++) own[frame] = samples[frame * channels + channel] ?? 0;
      }
      const player = context.createBufferSource();
      player.buffer = batch;
      player.onended = () => player.disconnect();
      player.connect(output);
      const start = Math.max(playedUntil, context.currentTime + LEAD_SECONDS);
      player.start(start);
      playedUntil = start + batch.duration;
    },
    stop() {
      if (isStopped) return;
      isStopped = true;
      track.stop();
      void context.close().catch(() => undefined);
    },
  };
}
