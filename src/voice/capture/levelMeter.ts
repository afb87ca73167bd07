const FFT_SIZE = 512;
/** The average magnitude, of at most 255, at which the meter is full. */
const FULL_METER = 70;
const FALL_PER_MS = 1 / 300;

export interface LevelMeter {
  /** Connect here what is to be measured. */
  input: AudioNode;
  /** 0 to 1 at this moment, by the page's monotonic clock. */
  read(now: number): number;
}

/**
 * Measures loudness. It rises at once, so that the first syllable opens the microphone, and falls smoothly,
 * so that it does not flicker between syllables.
 */
export function createLevelMeter(context: AudioContext): LevelMeter {
  const analyser = context.createAnalyser();
  analyser.fftSize = FFT_SIZE;
  // The browser's own smoothing would hold back the rise as well.
  analyser.smoothingTimeConstant = 0;
  const magnitudes = new Uint8Array(analyser.frequencyBinCount);
  let level = 0;
  let readAt = 0;

  return {
    input: analyser,
    read(now) {
      analyser.getByteFrequencyData(magnitudes);
      const average = magnitudes.reduce((sum, magnitude) => sum + magnitude, 0) / magnitudes.length;
      level = Math.max(Math.min(1, average / FULL_METER), level - (now - readAt) * FALL_PER_MS);
      readAt = now;
      return level;
    },
  };
}
