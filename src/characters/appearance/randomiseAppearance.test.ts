// @vitest-environment node
import { expect, test, vi } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { randomiseAppearance } from './randomiseAppearance';

const extras = { headItem: 3, hue: 40, pet: 2, petName: 'Pim' };

test('a ready-made figure always gives way to another, also after the last', () => {
  // So close to 1 that each draw gives the last option. For eight looks that is floor(7.992) = 7,
  // the one worn here, so the choice moves on to (7 + 1) % 8 = 0. From look 3 the 7 stands.
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  const last = normaliseAppearance({ ...extras, family: 'cute', look: 7 });
  expect(randomiseAppearance(last)).toEqual({ ...last, look: 0 });
  expect(randomiseAppearance({ ...last, look: 3 })).toEqual(last);
});

test.each([
  ['classic', 2],
  ['studio', 3],
])('a %s figure changes its parts and colours and keeps the rest', (family, head) => {
  // Again the last of everything: six skin colours give index 5. Only the number of heads differs
  // between the two families.
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  const before = normaliseAppearance({ ...extras, family });
  expect(randomiseAppearance(before)).toEqual({
    ...before,
    body: 'feminine',
    head,
    top: 2,
    bottom: 2,
    shoes: 2,
    skinColor: '#5e3b29',
    hairColor: '#b5536a',
    topColor: '#a3c4bc',
    bottomColor: '#e8e2d8',
    shoeColor: '#c7b8a3',
  });
});
