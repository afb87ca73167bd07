/**
 * Makes the sound of a tune piece by piece while it plays, so that a song needs neither a file nor a wait.
 * Each instrument is one drawn wave with a swell and a decay; an echo and a small room glue them together.
 */
import { type Note, notesOf } from './score';
import type { Instrument, Tune } from './tunes';

export const SAMPLE_RATE = 48_000;
/** Twenty milliseconds, as they travel. */
export const FRAME_SAMPLES = 960;

const WAVE_SAMPLES = 2048;
const RING_OUT_SECONDS = 3;

interface Voice {
  /** Strength of the overtones, the ground tone first. */
  overtones: number[];
  attackSeconds: number;
  /** Until it has fallen to a third; notes without one sound on until they end. */
  decaySeconds: number;
  releaseSeconds: number;
  /** Two waves slightly apart sound like many. */
  detune?: number;
}

const VOICES: Record<Exclude<Instrument, 'kick' | 'brush' | 'hat'>, Voice> = {
  keys: { overtones: [1, 0.32, 0.06, 0.09], attackSeconds: 0.006, decaySeconds: 0.9, releaseSeconds: 0.25 },
  pad: {
    overtones: [1, 0.35, 0.18, 0.08, 0.04],
    attackSeconds: 0.5,
    decaySeconds: Number.POSITIVE_INFINITY,
    releaseSeconds: 0.9,
    detune: 0.0025,
  },
  pluck: {
    overtones: [1, 0.5, 0.32, 0.2, 0.12, 0.07],
    attackSeconds: 0.003,
    decaySeconds: 0.32,
    releaseSeconds: 0.12,
  },
  bell: { overtones: [1, 0.05, 0.22, 0, 0.06], attackSeconds: 0.003, decaySeconds: 1.1, releaseSeconds: 0.7 },
  bass: { overtones: [1, 0.4, 0.12, 0.04], attackSeconds: 0.01, decaySeconds: 0.8, releaseSeconds: 0.08 },
};

/** One after the other, the frames of a tune as samples between -1 and 1. */
export function* synthesise(tune: Omit<Tune, 'title' | 'moods'>): Generator<Float32Array, void, void> {
  const waiting = notesOf(tune);
  const finish = wetRoom(tune.beatsPerMinute);
  let playing: Sound[] = [];
  const seconds = Math.max(...waiting.map(({ start, length }) => start + length)) + RING_OUT_SECONDS;
  for (let at = 0; at < seconds * SAMPLE_RATE; at += FRAME_SAMPLES) {
    const frame = new Float32Array(FRAME_SAMPLES);
    while (waiting[0] && waiting[0].start * SAMPLE_RATE < at + FRAME_SAMPLES) {
      const note = waiting.shift() as Note;
      playing.push(soundOf(note, Math.max(0, Math.round(note.start * SAMPLE_RATE) - at)));
    }
    playing = playing.filter((play) => play(frame));
    finish(frame);
    yield frame;
  }
}

/** Adds the next part of a note to a frame. It tells whether more is to come. */
type Sound = (frame: Float32Array) => boolean;

function soundOf(note: Note, delay: number): Sound {
  const { instrument } = note;
  if (instrument === 'kick' || instrument === 'brush' || instrument === 'hat') return hit(note, delay);
  return tone(note, VOICES[instrument], waveOf(instrument), delay);
}

function tone(note: Note, voice: Voice, wave: Float32Array, delay: number): Sound {
  const { attackSeconds, decaySeconds, releaseSeconds, detune = 0 } = voice;
  const step = (440 * 2 ** ((note.pitch - 69) / 12) * WAVE_SAMPLES) / SAMPLE_RATE;
  const held = Math.max(attackSeconds, note.length) * SAMPLE_RATE;
  const fadeIn = attackSeconds * SAMPLE_RATE;
  const fall = Math.exp(-1 / (decaySeconds * SAMPLE_RATE));
  const release = Math.exp(-1 / (releaseSeconds * 0.4 * SAMPLE_RATE));
  let [phase, second, level, at] = [0, WAVE_SAMPLES / 3, note.volume, 0];
  return (frame) => {
    for (let index = delay; index < frame.length; index += 1) {
      phase = (phase + step) % WAVE_SAMPLES;
      let value = wave[phase | 0] as number;
      if (detune) {
        second = (second + step * (1 + detune)) % WAVE_SAMPLES;
        value = (value + (wave[second | 0] as number)) / 2;
      }
      frame[index] = (frame[index] as number) + value * level * Math.min(1, at / fadeIn);
      at += 1;
      level *= at > held ? release : fall;
    }
    delay = 0;
    return level > 0.0005;
  };
}

/** Drums: a falling tone, or noise without its lower part. */
function hit({ instrument, volume }: Note, delay: number): Sound {
  const isKick = instrument === 'kick';
  const fade = Math.exp(-1 / ((isKick ? 0.11 : instrument === 'brush' ? 0.07 : 0.025) * SAMPLE_RATE));
  let [level, phase, pitch, before, noise] = [volume, 0, 130, 0, 1];
  return (frame) => {
    for (let index = delay; index < frame.length; index += 1) {
      let value: number;
      if (isKick) {
        pitch = 46 + (pitch - 46) * 0.9994;
        phase += (2 * Math.PI * pitch) / SAMPLE_RATE;
        value = Math.sin(phase);
      } else {
        noise = (Math.imul(noise, 1_103_515_245) + 12_345) & 0x7fffffff;
        const raw = noise / 0x40000000 - 1;
        value = raw - before;
        before = raw;
      }
      frame[index] = (frame[index] as number) + value * level;
      level *= fade;
    }
    delay = 0;
    return level > 0.0005;
  };
}

const waves = new Map<Instrument, Float32Array>();

function waveOf(instrument: keyof typeof VOICES): Float32Array {
  const known = waves.get(instrument);
  if (known) return known;
  const { overtones } = VOICES[instrument];
  const wave = Float32Array.from({ length: WAVE_SAMPLES }, (_, at) =>
    overtones.reduce(
      (sum, strength, index) => sum + strength * Math.sin((2 * Math.PI * (index + 1) * at) / WAVE_SAMPLES),
      0,
    ),
  );
  waves.set(instrument, wave);
  return wave;
}

/** An echo in time with the tune, a short reverb, and a limit that no peak crosses. */
function wetRoom(beatsPerMinute: number): (frame: Float32Array) => void {
  const echo = delayLine(Math.round((SAMPLE_RATE * 60 * 0.75) / beatsPerMinute));
  // Lengths without a common divisor, so that no pitch rings out.
  const room = [1687, 2053, 2389, 2837].map(delayLine);
  return (frame) => {
    for (let index = 0; index < frame.length; index += 1) {
      const dry = frame[index] as number;
      const late = echo.read();
      echo.write(dry * 0.22 + late * 0.3);
      let wet = 0;
      for (const wall of room) {
        const reflected = wall.read();
        wall.write((dry + late) * 0.25 + reflected * 0.74);
        wet += reflected;
      }
      frame[index] = Math.tanh((dry + late + wet * 0.3) * 0.55);
    }
  };
}

function delayLine(length: number) {
  const kept = new Float32Array(length);
  let at = 0;
  return {
    read: () => kept[at] as number,
    write(value: number) {
      kept[at] = value;
      at = (at + 1) % length;
    },
  };
}
