import { afterEach, expect, test } from 'vitest';
import { loadWardrobe } from './outfits';

afterEach(() => localStorage.clear());

const outfit = (name: unknown, code: unknown = 'VEL1.e30') => ({ name, code });
const eight = Array.from({ length: 8 }, (_, place) => outfit(`Outfit ${place}`));

test.each([
  ['nothing', undefined, []],
  ['no list', outfit('A'), []],
  ['more than there are places', eight, eight.slice(0, 6)],
  ['damaged entries', [null, outfit(3), outfit('Old', 'vel1.e30'), outfit('Good')], [outfit('Good')]],
])('a stored wardrobe with %s', (_, stored, loaded) => {
  if (stored) localStorage.setItem('velmora.wardrobe', JSON.stringify(stored));
  expect(loadWardrobe()).toEqual(loaded);
});
