/*
 * Checks the rules behind several settings forms by calling their plain functions directly, with
 * no component rendered.
 */
import { expect, test } from 'vitest';
import { DEFAULT_KEYBINDS } from '@/core/settings/keybinds';
import { canSubmitEmail, needsCode } from './account/emailChange';
import { passwordError } from './account/passwordChange';
import { assignKeybind } from './keybinds/recordKeybind';
import { ringtoneLengthError, ringtoneName, ringtoneSizeError } from './notifications/ringtoneFile';

// Only a real change of a stored address needs a code: a difference in case does not count, nor
// does an empty address on either side.
test.each([
  ['new@home.example', 'old@home.example', true],
  ['OLD@home.example', 'old@home.example', false],
  ['new@home.example', '', false],
  ['', 'old@home.example', false],
])('changing the address to "%s" from "%s" needs a code: %s', (address, stored, expected) => {
  expect(needsCode(address, stored)).toBe(expected);
});

// Both calls differ in the code alone, so its length must be what decides.
test('a pending address is confirmed with exactly six digits', () => {
  const form = { address: 'a@b.example', pending: 'a@b.example', busy: false };
  expect(canSubmitEmail({ ...form, code: '12345' }, '')).toBe(false);
  expect(canSubmitEmail({ ...form, code: '123456' }, '')).toBe(true);
});

// Both ends of the range are allowed. The confirmation equals the password, so only the length can
// fail.
test.each([
  [7, 'New password must be 8-128 characters.'],
  [8, null],
  [128, null],
  [129, 'New password must be 8-128 characters.'],
])('a new password of %i characters', (length, error) => {
  const next = 'x'.repeat(length);
  expect(passwordError({ next, confirmation: next })).toBe(error);
});

// The combo is taken from `toggleMute`, which is left with an empty one.
test('a shortcut moves to the action that records it', () => {
  const moved = assignKeybind(DEFAULT_KEYBINDS, 'toggleDeafen', DEFAULT_KEYBINDS.toggleMute);
  expect(moved).toEqual({ ...DEFAULT_KEYBINDS, toggleMute: '', toggleDeafen: DEFAULT_KEYBINDS.toggleMute });
});

// One byte over the limit still reads "1.0 MB" because of rounding. 5.4 s passes since the real
// limit is 5.5, and ".mp3" has nothing before its extension, so the fallback name is used.
test('ringtones are checked for size, length and name', () => {
  expect(ringtoneSizeError(1_048_576)).toBeNull();
  expect(ringtoneSizeError(1_048_577)).toBe('File is 1.0 MB — the max is 1 MB.');
  expect(ringtoneLengthError(5.4)).toBeNull();
  expect(ringtoneLengthError(5.6)).toBe('Clip is 5.6s — the max is 5s.');
  expect(ringtoneLengthError(null)).toBe('That file does not look like audio.');
  expect(ringtoneName('my.best.song.mp3')).toBe('my.best.song');
  expect(ringtoneName('.mp3')).toBe('Custom ringtone');
});
