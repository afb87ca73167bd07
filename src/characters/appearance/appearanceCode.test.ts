// @vitest-environment node
import { expect, test } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import type { Appearance } from '@/core/wire/characters';
import { encodeAppearanceCode, parseAppearanceCode } from './appearanceCode';

/**
 * Wraps hand-written JSON without choosing or checking members, so that a test can send what the
 * encoder would never write.
 */
const codeOf = (json: string) => `VEL1.${btoa(json).replace(/=+$/, '')}`;

/** Nothing in it is as usual. */
const DRESSED_UP: Appearance = {
  body: 'feminine',
  head: 1,
  top: 2,
  bottom: 1,
  shoes: 2,
  skinColor: '#8d5a3d',
  hairColor: '#B5536A',
  topColor: '#e8b4b8',
  bottomColor: '#2f3542',
  shoeColor: '#7a5c4f',
  family: 'anime',
  look: 10,
  headItem: 15,
  headColor: '#111111',
  faceItem: 6,
  faceColor: '#222222',
  backItem: 9,
  backColor: '#333333',
  hue: -180,
  sat: 100,
  bright: -7,
  rim: '#ff88cc',
  heldItem: 10,
  heldColor: '#444444',
  walkStyle: 4,
  idleStyle: 3,
  sitStyle: 2,
  signature: 8,
  aura: 9,
  auraColor: '#555555',
  trail: 3,
  tagStyle: 4,
  tagColor: '#666666',
  tagEmoji: 11,
  title: 12,
  pet: 8,
  petColor: '#777777',
  height: 180,
  build: -30,
  chest: 40,
  hips: -25,
  glutes: 30,
  eyeColor: '#888888',
  petName: 'Žofka 🐰 "Zoë"',
};

/** Codes that people have sent each other: they must lead to the same look for good. */
const SENT: [string, Partial<Appearance>][] = [
  ['VEL1.e30', {}],
  ['VEL1.eyJhIjoiY3V0ZSIsImIiOjJ9', { family: 'cute', look: 2 }],
  [
    'VEL1.eyIwIjoiZmVtaW5pbmUiLCI1IjoiOGQ1YTNkIiwiMTEiOjE4MCwiYSI6InN0dWRpbyJ9',
    { body: 'feminine', skinColor: '#8d5a3d', family: 'studio', height: 180 },
  ],
];

// Holds in both directions: the look gives exactly this text, and the text gives the look, even
// with a blank before it and a line break after it.
test.each(SENT)('%s keeps its meaning', (code, chosen) => {
  const appearance = normaliseAppearance(chosen);
  expect(encodeAppearanceCode(appearance)).toBe(code);
  expect(parseAppearanceCode(` ${code}\n`)).toEqual(appearance);
});

// The two other names look like colours with and without their `#`. Only colour fields may lose
// and regain that sign.
test.each([DRESSED_UP, { ...DRESSED_UP, petName: '#abcdef' }, { ...DRESSED_UP, petName: 'abcdef' }])(
  'brings back every choice, with a pet called $petName',
  (appearance) => {
    const code = encodeAppearanceCode(appearance);
    // Far below the 2000 characters that the parser accepts.
    expect(code).toMatch(/^VEL1\.[\w-]{1,800}$/);
    expect(parseAppearanceCode(code)).toEqual(appearance);
  },
);

test('reads what it knows of a code from elsewhere', () => {
  // Keys are base 36 in either case: `A` is 10, `18` is 44. `b!` must be skipped as a whole, since
  // `parseInt` would read it as 11, the place of `look`. A colour that already has its `#` gets no
  // second one.
  const code = codeOf('{"A":"cute","18":1,"zz":2,"b!":3,"5":"nope","6":"#ABCDEF","c":99}');
  expect(parseAppearanceCode(code)).toEqual(normaliseAppearance({ family: 'cute', hairColor: '#ABCDEF' }));
});

// Among these are a prefix in lower case, padding, a length that base64 cannot have, one character
// too many, and JSON that is valid but no plain object.
test.each([
  '',
  'vel1.e30',
  'VEL1.',
  'VEL1.e30=',
  'VEL1.e3000',
  `VEL1.${'e'.repeat(2001)}`,
  codeOf('[]'),
  codeOf('null'),
  codeOf('"text"'),
  codeOf('{"a"'),
])('%j is no code', (text) => {
  expect(parseAppearanceCode(text)).toBeNull();
});
