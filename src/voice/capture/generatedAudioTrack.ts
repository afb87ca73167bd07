/** Exists in Chromium only, and so not in the published types. */
type TrackGenerator = MediaStreamTrack & { writable: WritableStream<AudioData> };
declare const MediaStreamTrackGenerator: new (options: { kind: 'audio' }) => TrackGenerator;

interface GeneratedAudioTrack {
  track: MediaStreamTrack;
  /** Appends samples, their channels interleaved. */
  write(samples: Float32Array<ArrayBuffer>, sampleRate: number, channels: number): void;
  stop(): void;
}

/** A track that plays whatever is written to it; null where the browser has none. */
export function createGeneratedAudioTrack(): GeneratedAudioTrack | null {
  if (typeof MediaStreamTrackGenerator === 'undefined' || typeof AudioData === 'undefined') return null;
  const track = new MediaStreamTrackGenerator({ kind: 'audio' });
  track.contentHint = 'music';
  const writer = track.writable.getWriter();
  let seconds = 0;
  let isStopped = false;

  return {
    track,
    write(samples, sampleRate, channels) {
      const numberOfFrames = Math.floor(samples.length / channels);
      if (isStopped || numberOfFrames < 1) return;
      const data = new AudioData({
        format: 'f32',
        sampleRate,
        numberOfFrames,
        numberOfChannels: channels,
        timestamp: Math.round(seconds * 1_000_000),
        data: samples,
      });
      seconds += numberOfFrames / sampleRate;
      // The track may have ended a moment ago.
      writer.write(data).catch(() => data.close());
    },
    stop() {
      if (isStopped) return;
      isStopped = true;
      writer.close().catch(() => undefined);
      track.stop();
    },
  };
}
