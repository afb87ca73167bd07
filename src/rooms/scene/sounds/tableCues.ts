/*
 * Describes table sounds as plain data, which the room's `table` method hands to the synth. A
 * cue's thump and tones are scheduled in the same call, so only a tone's `delay` sets it apart
 * from the rest.
 */
import type { TableSound } from '../visitScene';
import type { Thump, Tone } from './synth';

interface Cue {
  thump?: Thump;
  tones?: Tone[];
}

/** A melody: notes that begin `apart` seconds after each other. */
const notes = (
  hertz: number[],
  apart: number,
  seconds: number,
  peak: number,
  wave?: OscillatorType,
): Tone[] => hertz.map((note, n) => ({ hertz: note, delay: n * apart, seconds, peak, wave }));

/**
 * The second note begins at 0.2 s, just as the first has faded, so the same pitch is heard twice.
 * In `win` the notes are 0.11 s apart but last 0.26 s, so they overlap.
 */
const OVER: Cue = { tones: notes([440, 440], 0.2, 0.2, 0.14) };

/** What one hears at a game table. */
export const TABLE_CUES: Readonly<Record<TableSound, Cue>> = {
  move: { thump: { hertz: 520, seconds: 0.08, gain: 0.3, noiseShare: 0.5 } },
  capture: {
    thump: { hertz: 330, seconds: 0.14, gain: 0.4, noiseShare: 0.65 },
    tones: [{ hertz: 150, seconds: 0.1, peak: 0.18, wave: 'triangle' }],
  },
  start: {
    tones: [
      { hertz: 523, seconds: 0.18, peak: 0.16 },
      { hertz: 659, delay: 0.12, seconds: 0.22, peak: 0.16 },
    ],
  },
  win: { tones: notes([523, 659, 784, 1047], 0.11, 0.26, 0.16) },
  lose: { tones: notes([392, 330, 262], 0.16, 0.3, 0.14, 'triangle') },
  draw: OVER,
  end: OVER,
};
