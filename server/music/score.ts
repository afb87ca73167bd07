/** Turns the written tunes into notes at points in time. */
import type { Instrument, Part, Tune } from './tunes';

/**
 * Lays out a whole tune as a list of notes before any sound is made. notesOf walks through the
 * bars of each part, notesOfBar reads the signs of one bar, and pitchesOf turns a sign and the
 * bar's chord into pitches. Written bars and chords both repeat through at, so short lists fill
 * long tunes.
 */
export interface Note {
  instrument: Instrument;
  /** In seconds. */
  start: number;
  length: number;
  /** In half tones; 69 is the A that orchestras tune to. */
  pitch: number;
  volume: number;
}

const KEYS = ['C', 'C#', 'D', 'D#', 'E', 'F', 'F#', 'G', 'G#', 'A', 'A#', 'B'];

/** The notes of each kind of chord, in half tones above its root. */
const CHORDS: Record<string, number[]> = {
  '': [0, 4, 7],
  m: [0, 3, 7],
  6: [0, 4, 7, 9],
  7: [0, 4, 7, 10],
  m7: [0, 3, 7, 10],
  maj7: [0, 4, 7, 11],
  add9: [0, 4, 7, 14],
  m9: [0, 3, 7, 10, 14],
  maj9: [0, 4, 7, 11, 14],
};

/** The notes of a tune in the order in which they begin. */
export function notesOf(tune: Omit<Tune, 'title' | 'moods'>): Note[] {
  const barSeconds = (tune.beatsPerBar * 60) / tune.beatsPerMinute;
  const notes = tune.parts.flatMap((part) => {
    const { from = 0, until = tune.length } = part;
    // A part counts its written bars from its own entrance, but chords from the start of the tune.
    // With from 8, bar 9 takes the second written bar and, of eight chords, the second.
    return Array.from({ length: until - from }, (_, at) => from + at).flatMap((bar) =>
      notesOfBar(part, at(part.bars, bar - from), at(tune.chords, bar), bar * barSeconds, barSeconds),
    );
  });
  // synthesise takes notes from the front and stops at the first that isn't due, so an unsorted
  // list would start notes late.
  return notes.sort((a, b) => a.start - b.start);
}

function notesOfBar(part: Part, written: string, chord: string, start: number, barSeconds: number): Note[] {
  const { instrument, octave = 4, volume } = part;
  const steps = written.split(' ');
  const step = barSeconds / steps.length;
  return steps.flatMap((sign, index) => {
    if (sign === '.' || sign === '-') return [];
    const next = steps.findIndex((other, later) => later > index && other !== '-');
    const length = ((next < 0 ? steps.length : next) - index) * step;
    const pitches = pitchesOf(sign, chord, octave);
    // Keeps chords from drowning out single notes: four notes at 0.36 get 0.18 each.
    const share = volume / Math.sqrt(pitches.length);
    return pitches.map((pitch) => ({
      instrument,
      start: start + index * step,
      length,
      pitch,
      volume: share,
    }));
  });
}

function pitchesOf(sign: string, chord: string, octave: number): number[] {
  const named = /^([A-G]#?)(\d)$/.exec(sign);
  if (named) return [pitchOf(named[1], Number(named[2]))];
  const [, root, kind = ''] = /^([A-G]#?)(.*)$/.exec(chord) ?? [];
  const steps = CHORDS[kind];
  if (!steps) throw new Error(`There is no chord ${chord}`);
  const base = pitchOf(root, octave);
  if (sign === '*') return steps.map((above) => base + above);
  const number = Number(sign);
  // Numbers beyond the chord climb by octaves: 5 on a chord of three is its third note, 12 half
  // tones up.
  return [base + at(steps, number) + 12 * Math.floor(number / steps.length)];
}

const pitchOf = (key = 'C', octave: number) => 12 * (octave + 1) + KEYS.indexOf(key);

function at<T>(items: readonly T[], index: number): T {
  const item = items[index % items.length];
  if (item === undefined) throw new Error('A tune has an empty list');
  return item;
}
