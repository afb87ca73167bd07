/*
 * Applies settings to the document and reads the resulting colours and tone back from its root
 * element, which all cases share.
 */
import { expect, it } from 'vitest';
import { applyAppearance } from './appearance';
import { DEFAULT_SETTINGS } from './userSettings';

const color = (name: string) => document.documentElement.style.getPropertyValue(name);

it('takes custom colours back with the custom theme', () => {
  const settings = { ...DEFAULT_SETTINGS, customColors: { '--text': '#123456' } };
  applyAppearance({ ...settings, theme: 'custom' });
  expect([color('--text'), color('--bg-app')]).toEqual(['#123456', '#08070f']);
  // `customColors` is still set here, but counts only for the custom theme.
  applyAppearance(settings);
  expect(color('--text')).toBe('#f3effa');
});

// Built-in themes ignore the custom chat area, so dark stays dark even with white.
it.each([
  ['dark', '#ffffff', 'dark'],
  ['light', '#000000', 'light'],
  ['custom', '#fdf6e3', 'light'],
  ['custom', '#123456', 'dark'],
] as const)('knows whether the %s theme with a chat area of %s is light or dark', (theme, main, tone) => {
  applyAppearance({ ...DEFAULT_SETTINGS, theme, customColors: { '--bg-main': main } });
  expect(document.documentElement.dataset.tone).toBe(tone);
});

// On #e23a3a white reaches about 4.29 and the dark ink about 4.33, while black reaches about 4.9.
it.each([
  ['#ff8552', '#1d0f14'],
  ['#123a8c', '#ffffff'],
  ['#e23a3a', '#000000'], // neither soft ink reaches 4.5:1
])('writes on %s in %s', (accent, ink) => {
  applyAppearance({ ...DEFAULT_SETTINGS, accent });
  expect(color('--on-accent')).toBe(ink);
});
