// @vitest-environment node
import { expect, test } from 'vitest';
import { DEFAULT_APPEARANCE, normaliseAppearance, sanitisePetName } from './normaliseAppearance';

/**
 * Without an argument every field takes its fallback. The cases name only what differs from that.
 */
const usual = normaliseAppearance();

// The values sit just past the limits: 16 head items end at place 15, classic figures have three
// heads and studio ones four, and there are eight cute looks. Of the numbers, -2.5 rounds up to
// -2.
test.each([
  ['no place in a table', { headItem: 16, top: 1.5, pet: '2', aura: -1 }, {}],
  ['a head that only studio figures have', { head: 3 }, {}],
  ['the same on a studio figure', { family: 'studio', head: 3 }, { family: 'studio', head: 3 }],
  ['a look of another family', { family: 'cute', look: 9 }, { family: 'cute' }],
  ['a look where there are none', { family: 'studio', look: 5 }, { family: 'studio' }],
  ['numbers out of range', { hue: 250, sat: -2.5, height: 150 }, { hue: 180, sat: -2, height: 155 }],
  ['numbers that are none', { hue: '10', bright: Number.NaN, height: Number.POSITIVE_INFINITY }, {}],
  [
    'colours',
    { skinColor: '#ABCDEF', topColor: '#abc', rim: '#ff88cc' },
    { skinColor: '#ABCDEF', rim: '#ff88cc' },
  ],
  ['colours that are none', { rim: 'nope', tagColor: 'abcdef', shoeColor: '#edf0f5\n' }, {}],
  ['fields of something else', { body: 'constructor', id: 7, constructor: 1 }, {}],
])('makes a whole look of %s', (_, given, expected) => {
  expect(normaliseAppearance(given)).toEqual({ ...usual, ...expected });
});

test.each([null, 7, 'studio', [], DEFAULT_APPEARANCE])('makes the usual look of %j', (given) => {
  expect(normaliseAppearance(given)).toEqual(usual);
});

// The limit is 20 code units, counted after blanks are merged. 18 letters, a blank and a rabbit
// make 21, so the cut halves the rabbit; the half goes, then the blank before it. A line break is
// removed as a control character before blanks are merged, so it leaves no space.
test.each([
  ['  Mr \u00a0\t  Fluff ', 'Mr Fluff'],
  ['Mr\nFluff', 'MrFluff'],
  ['<b>Möhre</b> 🐰', 'bMöhre/b 🐰'],
  ['a'.repeat(30), 'a'.repeat(20)],
  [`${'a'.repeat(19)} b`, 'a'.repeat(19)],
  [`${'a'.repeat(19)}🐰`, 'a'.repeat(19)],
  [`${'a'.repeat(18)} 🐰`, 'a'.repeat(18)],
  ['a \ud83d b', 'a b'],
  [7, ''],
])('cleans the pet name %j so that it stays as it is from then on', (given, name) => {
  expect(sanitisePetName(given)).toBe(name);
  expect(sanitisePetName(name)).toBe(name);
});
