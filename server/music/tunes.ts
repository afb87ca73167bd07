/**
 * The tunes of the house. Each bar has a chord, and each part plays a bar as equally long steps:
 * `0` to `9` are notes of the chord from its root upwards, `*` is the whole chord, a name like `E5` is that
 * note, `-` holds the note before, and `.` is silence.
 */
export type Instrument = 'keys' | 'pad' | 'pluck' | 'bell' | 'bass' | 'kick' | 'brush' | 'hat';

/**
 * One instrument's line through the tune. Signs in a bar are separated by exactly one space, as an
 * extra one would count as a step. The number of signs sets their length: in a bar of two seconds,
 * four signs last half a second each and eight a quarter.
 */
export interface Part {
  instrument: Instrument;
  /** Of the chord's root. */
  octave?: number;
  /**
   * For a single note. A chord divides it by the square root of its number of notes, so that it
   * sounds about as strong.
   */
  volume: number;
  /** One after the other, and again from the start. */
  bars: string[];
  /** Parts come in one by one and drop out towards the end: the first bar, and the first one without it. */
  from?: number;
  /**
   * Not included itself: from 4 until 30 plays the bars 4 to 29, counted from 0. Without it the
   * part goes on to the end of the tune.
   */
  until?: number;
}

/**
 * Everything needed to find, time and play a tune. findTune compares moods with single lower-case
 * words of at least four letters, so a mood written in any other way is not found.
 */
export interface Tune {
  title: string;
  /** Words that also ask for it. */
  moods: string[];
  /**
   * Also sets the echo, which follows after three quarters of a beat: 0.375 seconds at 120.
   */
  beatsPerMinute: number;
  /**
   * Together with the tempo this gives the length of a bar: 3 beats at 96 last 1.875 seconds. It
   * does not limit how many steps a bar is written in.
   */
  beatsPerBar: number;
  /** How many bars there are; the chords repeat until then. */
  length: number;
  /**
   * One for each bar. A name is a root, with a sharp if need be, and a kind listed in CHORDS of
   * the score; an unknown kind throws once a note needs it. Flats are not understood, hence
   * A#maj7.
   */
  chords: string[];
  parts: Part[];
}

/**
 * The order counts when a request fits several tunes, because the first one wins: "quiet rain"
 * gives Lamplight, though rain belongs to Last Tram Home. The help text and the refusal of unknown
 * requests list the titles from here, so a new tune shows up in both.
 */
export const TUNES: readonly Tune[] = [
  {
    title: 'Lamplight',
    moods: ['calm', 'quiet', 'soft', 'evening', 'ambient', 'study', 'focus', 'sleep'],
    beatsPerMinute: 68,
    beatsPerBar: 4,
    length: 32,
    chords: ['Cmaj9', 'Am9', 'Fmaj9', 'G6', 'Em7', 'Am9', 'Dm9', 'G6'],
    parts: [
      { instrument: 'pad', octave: 3, volume: 0.5, bars: ['*'] },
      { instrument: 'bass', octave: 2, volume: 0.55, bars: ['0 - - 2', '0 - - -'], from: 4, until: 30 },
      {
        instrument: 'keys',
        octave: 4,
        volume: 0.34,
        bars: ['0 2 4 3 2 . 3 .', '. 2 3 4 . 2 1 .'],
        from: 2,
        until: 31,
      },
      {
        instrument: 'bell',
        volume: 0.3,
        bars: [
          'E5 - - G5',
          'C5 - - -',
          'A5 - G5 E5',
          'D5 - - -',
          'G5 - E5 -',
          'C5 - B4 A4',
          'F5 - E5 C5',
          'D5 - - .',
        ],
        from: 8,
        until: 24,
      },
    ],
  },
  {
    title: 'Paper Boats',
    moods: ['happy', 'cheerful', 'morning', 'sunny', 'light', 'cooking', 'folk'],
    beatsPerMinute: 104,
    beatsPerBar: 4,
    length: 48,
    chords: ['G', 'D', 'Em7', 'C', 'G', 'D', 'Cadd9', 'Cadd9'],
    parts: [
      { instrument: 'pluck', octave: 3, volume: 0.4, bars: ['0 2 3 2 4 2 3 2', '0 2 3 4 5 4 3 2'] },
      { instrument: 'bass', octave: 2, volume: 0.55, bars: ['0 - 0 2', '0 - 2 0'], from: 4, until: 46 },
      { instrument: 'pad', octave: 3, volume: 0.22, bars: ['*'], from: 8 },
      {
        instrument: 'pluck',
        volume: 0.5,
        bars: [
          'B4 . D5 . G5 - D5 .',
          'A4 . D5 . F#5 - E5 D5',
          'E5 . G5 . B5 - A5 G5',
          'E5 - - D5 C5 - . .',
          'B4 . D5 . G5 - A5 .',
          'F#5 . E5 . D5 - . .',
          'E5 . D5 . C5 . D5 E5',
          'D5 - - - - . . .',
        ],
        from: 8,
        until: 40,
      },
      { instrument: 'brush', volume: 0.16, bars: ['. . 0 . . . 0 .'], from: 12, until: 44 },
      { instrument: 'kick', volume: 0.5, bars: ['0 . . . 0 . . .'], from: 16, until: 44 },
    ],
  },
  {
    title: 'Last Tram Home',
    moods: ['night', 'lofi', 'jazz', 'chill', 'rain', 'late', 'relax', 'beats'],
    beatsPerMinute: 78,
    beatsPerBar: 4,
    length: 40,
    chords: ['Dm9', 'G7', 'Cmaj9', 'Am7', 'Fmaj9', 'Em7', 'Dm9', 'G7'],
    parts: [
      { instrument: 'keys', octave: 3, volume: 0.36, bars: ['* - - . . * - -', '* - - - . . * .'] },
      { instrument: 'bass', octave: 2, volume: 0.62, bars: ['0 - . 0 2 - . 1', '0 - - . 2 - 0 .'], from: 2 },
      { instrument: 'kick', volume: 0.62, bars: ['0 . . . . 0 . .', '0 . . 0 . . . .'], from: 4, until: 38 },
      { instrument: 'brush', volume: 0.26, bars: ['. . 0 . . . 0 .'], from: 4, until: 38 },
      { instrument: 'hat', volume: 0.09, bars: ['0 . 0 0 . 0 0 . 0 . 0 0'], from: 8, until: 36 },
      {
        instrument: 'bell',
        volume: 0.24,
        bars: [
          'A5 - F5 - E5 - . .',
          'D5 . F5 . B4 - - -',
          'E5 - G5 - B5 - . .',
          'A5 - G5 - E5 - - -',
          'C5 . E5 . A5 - G5 .',
          'G5 - E5 - D5 - . .',
          'F5 . E5 . D5 . C5 .',
          'B4 - - - - . . .',
        ],
        from: 16,
        until: 32,
      },
    ],
  },
  {
    title: 'Ridge Walk',
    moods: ['energy', 'energetic', 'party', 'dance', 'workout', 'game', 'gaming', 'fast', 'electronic'],
    beatsPerMinute: 120,
    beatsPerBar: 4,
    length: 56,
    chords: ['Am', 'F', 'C', 'G', 'Am', 'F', 'Dm7', 'E'],
    parts: [
      {
        instrument: 'pluck',
        octave: 4,
        volume: 0.3,
        bars: ['0 1 2 3 2 1 0 2 3 2 1 2 3 4 3 2', '0 2 1 3 2 4 3 2 0 2 1 3 2 3 2 1'],
      },
      { instrument: 'bass', octave: 2, volume: 0.5, bars: ['0 0 . 0 0 . 0 0', '0 0 . 0 0 . 2 2'], from: 8 },
      { instrument: 'kick', volume: 0.75, bars: ['0 0 0 0'], from: 8, until: 52 },
      { instrument: 'hat', volume: 0.13, bars: ['. 0 . 0 . 0 . 0'], from: 12, until: 52 },
      { instrument: 'brush', volume: 0.24, bars: ['. 0 . 0'], from: 16, until: 52 },
      { instrument: 'pad', octave: 3, volume: 0.26, bars: ['*'], from: 16 },
      {
        instrument: 'keys',
        volume: 0.42,
        bars: [
          'A5 - - E5 - - C5 -',
          'F5 - - C5 - - A4 -',
          'G5 - - E5 - - C5 -',
          'D5 - - G5 - - B5 -',
          'A5 - - B5 - - C6 -',
          'A5 - - F5 - - C5 -',
          'F5 - - E5 - - D5 -',
          'E5 - - - G#5 - - -',
        ],
        from: 24,
        until: 48,
      },
    ],
  },
  {
    title: 'First Snow',
    moods: ['winter', 'waltz', 'dreamy', 'magic', 'christmas', 'story', 'gentle'],
    beatsPerMinute: 96,
    beatsPerBar: 3,
    length: 48,
    chords: ['F', 'C', 'Dm7', 'A#maj7', 'F', 'Am7', 'Gm7', 'C7'],
    parts: [
      { instrument: 'keys', octave: 3, volume: 0.32, bars: ['0 * *'] },
      { instrument: 'bass', octave: 2, volume: 0.45, bars: ['0 - -'], from: 4 },
      { instrument: 'pad', octave: 4, volume: 0.18, bars: ['*'], from: 16 },
      {
        instrument: 'bell',
        volume: 0.4,
        bars: [
          'C5 - F5 - A5 -',
          'G5 - - - E5 -',
          'F5 - E5 - D5 -',
          'F5 - - - - -',
          'A5 - C6 - A5 -',
          'G5 - - - E5 -',
          'D5 - F5 - A#5 -',
          'G5 - - - - .',
        ],
        from: 8,
        until: 44,
      },
      { instrument: 'hat', volume: 0.05, bars: ['. 0 0'], from: 24, until: 40 },
    ],
  },
];

/**
 * Lamplight has 32 bars of 4 beats at 68, which is 112.94 and becomes 113. The three seconds that
 * synthesise lets the sound ring out are not counted.
 */
export const secondsOf = ({ length, beatsPerBar, beatsPerMinute }: Tune): number =>
  Math.round((length * beatsPerBar * 60) / beatsPerMinute);

/** The tune that a request means, by title or mood; any one of them for "something" or nothing. */
export function findTune(request: string, pick: () => number = Math.random): Tune | undefined {
  const words = request.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
  // Also true when there are no words at all, so an empty request is open too. One word outside
  // the set is enough to close it: "some jazz" goes on to the moods.
  const isOpen = words.every((word) => OPEN_WORDS.has(word));
  // pick has to stay below 1, as Math.random does. With five tunes, 0.5 gives index 2, Last Tram
  // Home.
  if (isOpen) return TUNES[Math.floor(pick() * TUNES.length)];
  // Joining the words with single spaces makes "Paper-boats!" match too. Titles are only
  // lower-cased, so one with punctuation would never be found here. Whole titles go before moods:
  // "First Snow for the party" is First Snow, although Ridge Walk comes earlier and has the mood
  // party.
  const titled = TUNES.find(({ title }) => words.join(' ').includes(title.toLowerCase()));
  return (
    titled ??
    TUNES.find(({ title, moods }) => {
      const known = [...title.toLowerCase().split(' '), ...moods];
      // Short words such as "the" are passed over, and the others must match entirely: "jazzy"
      // does not find jazz. If no tune fits, the result is undefined, which MusicBot.play turns
      // into a refusal.
      return words.some((word) => word.length > 3 && known.includes(word));
    })
  );
}

/**
 * Words that say nothing about which tune is meant. They must be in lower case, because the
 * request is lower-cased before it is compared.
 */
const OPEN_WORDS = new Set([
  'a',
  'any',
  'anything',
  'me',
  'music',
  'please',
  'some',
  'something',
  'song',
  'us',
]);
