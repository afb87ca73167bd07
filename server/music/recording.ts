/** Turns an uploaded song into the frames that the jukebox plays, a little ahead of the music. */
import { createReadStream } from 'node:fs';
import decode from 'audio-decode';
import { safely } from '../safely';
import type { Song } from './song';
import { FRAME_SAMPLES, SAMPLE_RATE } from './synthesise';

/** Two seconds. */
const FRAMES_AHEAD = 100;
/**
 * One frame shared by all recordings for the moments when decoding lags behind. Whoever gets it
 * must not write into it, or the change would be heard in later gaps.
 */
const SILENCE = new Float32Array(FRAME_SAMPLES);

/**
 * Types that are not listed are tried as mp3.
 */
const DECODERS: Record<string, 'mp3' | 'wav' | 'oga' | 'm4a' | 'flac'> = {
  'audio/mpeg': 'mp3',
  'audio/wav': 'wav',
  'audio/ogg': 'oga',
  'audio/mp4': 'm4a',
  'audio/flac': 'flac',
};

/** How long a song lasts; null for what can't be read. */
export async function secondsOf(path: string, type: string): Promise<number | null> {
  const file = createReadStream(path);
  let seconds = 0;
  try {
    for await (const { channelData, sampleRate } of decode(file, DECODERS[type] ?? 'mp3'))
      seconds += (channelData[0]?.length ?? 0) / sampleRate;
  } catch {
    return null;
  } finally {
    file.destroy();
  }
  return seconds || null;
}

export function recording(title: string, path: string, type: string, seconds: number | null): Song {
  return { title, seconds, frames: (onFail) => readAhead(path, type, onFail) };
}

/**
 * Reading and playing run side by side and meet in ready. The reader pauses once more than 100
 * frames wait there, and next wakes it when fewer than 50 are left, so a long song is not held in
 * memory as a whole.
 */
function readAhead(path: string, type: string, onFail: () => void): Iterator<Float32Array, void> {
  const ready: Float32Array[] = [];
  const file = createReadStream(path);
  let isOver = false;
  let goOn = () => {};

  async function read() {
    const cut = frameCutter((frame) => ready.push(frame));
    let heard = false;
    try {
      for await (const sound of decode(file, DECODERS[type] ?? 'mp3')) {
        if (isOver) return;
        heard ||= (sound.channelData[0]?.length ?? 0) > 0;
        cut(sound.channelData, sound.sampleRate);
        if (ready.length > FRAMES_AHEAD) await new Promise<void>((resolve) => (goOn = resolve));
      }
    } catch (error) {
      console.warn('A song could not be read', error);
    } finally {
      // Called only when no sound came and nobody stopped the song. A file that breaks off halfway
      // just ends after the frames already in ready.
      if (!heard && !isOver) safely(onFail);
      isOver = true;
      file.destroy();
    }
  }
  void read();

  return {
    next() {
      const frame = ready.shift();
      if (ready.length < FRAMES_AHEAD / 2) goOn();
      if (frame || !isOver) return { done: false, value: frame ?? SILENCE };
      return { done: true, value: undefined };
    },
    return() {
      // Set before goOn, so that a paused reader wakes up to a finished song and does not call
      // onFail.
      isOver = true;
      goOn();
      file.destroy();
      return { done: true, value: undefined };
    },
  };
}

/** Mixes all channels into one, at the rate and in the pieces that travel. */
function frameCutter(give: (frame: Float32Array) => void) {
  let frame = new Float32Array(FRAME_SAMPLES);
  let filled = 0;
  /** Where the next sample lies in the sound that comes, measured in its own samples. */
  let at = 0;
  return (channels: Float32Array[], rate: number) => {
    const length = channels[0]?.length ?? 0;
    const mixed = (index: number) =>
      channels.reduce((sum, channel) => sum + (channel[Math.min(index, length - 1)] ?? 0), 0) /
      channels.length;
    for (; at < length; at += rate / SAMPLE_RATE) {
      const index = Math.floor(at);
      const share = at - index;
      // Blends two neighbours: at 2.75 it takes a quarter of sample 2 and three quarters of sample
      // 3. Sound at 44,100 moves on by 0.91875 for each sample given.
      frame[filled++] = mixed(index) * (1 - share) + mixed(index + 1) * share;
      if (filled < FRAME_SAMPLES) continue;
      give(frame);
      frame = new Float32Array(FRAME_SAMPLES);
      filled = 0;
    }
    // Carries the position into the next piece, so no click arises at the seam: 1,000 samples at
    // 44,100 end at 1000.51875, and the next piece starts at 0.51875.
    at -= length;
  };
}
