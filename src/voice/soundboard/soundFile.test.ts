// @vitest-environment node
import { expect, test } from 'vitest';
import { soundLengthError, soundNameFrom } from './soundFile';

// Up to 5.5 seconds pass, though people are told 5. An infinite length means the file could not be
// measured.
test('takes a clip slightly over the limit, and says how long a longer one is', () => {
  expect(soundLengthError(5.4)).toBeUndefined();
  expect(soundLengthError(5.6)).toBe('Clip is 5.6s — the max is 5s.');
  expect(soundLengthError(Number.POSITIVE_INFINITY)).not.toContain('Infinity');
});

// Only the last ending is cut off.
test('names a clip after its file', () => {
  expect(soundNameFrom('song.final.mp3')).toBe('song.final');
});
