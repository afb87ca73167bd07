/*
 * Checks that damaged storage never breaks the wardrobe, and that two windows with their own state
 * can share one stored list. The tests go through real `localStorage` entries, cleared after each
 * test.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { normaliseAppearance } from '@/core/characters/normaliseAppearance';
import { WindowStoresProvider } from '@/core/ui/settings/windowStore';
import { loadWardrobe } from './outfits';
import { useWardrobe } from './wardrobeState';

afterEach(() => localStorage.clear());

/**
 * The default code has to be a valid one, or the entries meant to survive would be dropped as
 * well.
 */
const outfit = (name: unknown, code: unknown = 'VEL1.e30') => ({ name, code });
const eight = Array.from({ length: 8 }, (_, place) => outfit(`Outfit ${place}`));

// Each row gives a name, what is stored and what should be loaded. In the last one `null`, a name
// that is no text and a code with a lower-case prefix are dropped, and one outfit remains.
test.each([
  ['nothing', undefined, []],
  ['no list', outfit('A'), []],
  ['more than there are places', eight, eight.slice(0, 6)],
  ['damaged entries', [null, outfit(3), outfit('Old', 'vel1.e30'), outfit('Good')], [outfit('Good')]],
])('a stored wardrobe with %s', (_, stored, loaded) => {
  if (stored) localStorage.setItem('velmora.wardrobe', JSON.stringify(stored));
  expect(loadWardrobe()).toEqual(loaded);
});

test('two windows leave each other’s outfits in place', () => {
  const openWindow = () =>
    renderHook(() => useWardrobe((state) => state), { wrapper: WindowStoresProvider }).result;
  // Both windows open before anything is saved, so neither has the other's outfit in its first
  // list.
  const [one, other] = [openWindow(), openWindow()];
  const keepIn = (window: typeof one, name: string) => {
    act(() => window.current.setName(name));
    act(() => window.current.keep(normaliseAppearance()));
  };
  keepIn(one, 'Work');
  keepIn(other, 'Party');
  // The first window knows only 'Work', while 'Work' and 'Party' are stored. Deleting all it knows
  // must leave 'Party'.
  act(() => one.current.outfits.forEach(one.current.remove));
  expect(loadWardrobe().map(({ name }) => name)).toEqual(['Party']);
});
