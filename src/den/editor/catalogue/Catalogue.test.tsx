/*
 * Renders the whole Catalogue around an editor store and checks what a user would find on the
 * screen or what ends up in the den. Each test starts with open, which hands back the store, then
 * presses controls by their accessible names. A changed label or aria-label therefore breaks these
 * tests even when the behaviour stays the same.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { DEN_PRESETS, makeItem } from '@/core/den/presets';
import { validateDen } from '@/core/den/validateDen';
import type { DenLayout } from '@/core/wire/den';
import { createDenEditorStore } from '../denEditorStore';
import { DenEditorContext } from '../useDenEditor';
import { Catalogue } from './Catalogue';

afterEach(cleanup);

/**
 * The given fields replace those of the rooftop preset whole: a list of items or walls takes the
 * place of the preset's list and is not merged with it.
 */
function open(den: Partial<DenLayout> = {}) {
  const store = createDenEditorStore({ ...DEN_PRESETS.rooftop.data, ...den }, () => undefined);
  render(
    <DenEditorContext value={store}>
      <Catalogue isWide />
    </DenEditorContext>,
  );
  return store;
}

const press = (name: string | RegExp, role = 'button') => fireEvent.click(screen.getByRole(role, { name }));
const search = (value: string) =>
  fireEvent.change(screen.getByLabelText('Search items'), { target: { value } });

// The blanks around the word must not matter, and the results come in the order of the item
// catalogue. While results show, no tab counts as selected, and pressing a tab has to end the
// search.
it('finds pieces by label, group and kind, whatever tab is open', () => {
  open();
  search(' Lamp ');
  const found = screen.getByRole('tabpanel', { name: 'Search results' });
  expect([...found.querySelectorAll('button')].map(({ textContent }) => textContent)).toEqual([
    'Floor lamp',
    'Lava lamp',
  ]);
  expect(screen.queryByRole('tab', { selected: true })).toBeNull();
  search('xyz');
  expect(screen.getByText('Nothing matches “xyz”.')).toBeTruthy();
  press('Plants', 'tab');
  expect(screen.getByRole('button', { name: 'Potted plant' })).toBeTruthy();
});

it('names what keeps a room from shrinking, up to four kinds, until it has moved', () => {
  // At x = 7 all of these lie outside a 12 m room, which reaches 6 m from its middle. The two
  // sofas count as one name, so there are five names and the fifth, the vase, is left out.
  const kinds = ['sofa', 'sofa', 'armchair', 'beanbag', 'globe', 'vase'] as const;
  const store = open({ size: 16, items: kinds.map((type) => makeItem(type, 7, 0)) });
  press('Room style', 'tab');
  press('12');
  expect(screen.getByText('Move or delete these first: Sofa, Armchair, Beanbag, Globe.')).toBeTruthy();
  expect(store.getState().den.size).toBe(16);
  // This edit comes from outside a React event, so act is needed to get the new message rendered
  // before the next line reads it.
  act(() => store.getState().edit({ ...store.getState().den, items: [makeItem('globe', 7, 0)] }));
  expect(screen.getByText('Move or delete these first: Globe.')).toBeTruthy();
  act(() => store.getState().edit({ ...store.getState().den, items: [] }));
  expect(screen.queryByText(/Move or delete/)).toBeNull();
});

// The furniture must be the theme's own, while the parts that are kept still have to make a valid
// den together with it.
it('keeps size, walls and windows under another theme', () => {
  const walls = [{ x1: -8, z1: 0, x2: 8, z2: 0 }];
  const windows = [{ x: 8 - 3, w: 2.2, wall: 'N' as const }];
  const store = open({ size: 18, walls, windows, items: [] });
  press('Room style', 'tab');
  press(/Cafe/);
  const { den } = store.getState();
  expect(den).toMatchObject({ preset: 'cafe', size: 18, walls, windows });
  expect(den.items).toHaveLength(DEN_PRESETS.cafe.data.items.length);
  expect(validateDen(den)).toEqual([]);
});

// Removing only hides the lamp, so its place and its brightness of 0.5 must survive the round
// trip.
it('brings the hanging lamp back where it was', () => {
  const pendant = { x: 2, z: 1, brightness: 0.5 };
  const store = open({ pendant });
  press('Room style', 'tab');
  press('Remove');
  expect(store.getState().den.pendant?.hidden).toBe(true);
  press(/Add back/);
  expect(store.getState().den.pendant).toEqual({ ...pendant, hidden: null });
});

it('removes all walls only at the second press, and not much later', () => {
  vi.useFakeTimers();
  const store = open({ walls: [{ x1: -3, z1: 0, x2: 3, z2: 0 }] });
  press('Build rooms', 'tab');
  press('Clear all walls');
  // This is as long as the button stays armed. The next press must find the first label again, and
  // it only arms the button once more, so the wall is still there.
  act(() => vi.advanceTimersByTime(3000));
  press('Clear all walls');
  expect(store.getState().den.walls).toHaveLength(1);
  press('Tap again to remove all');
  expect(store.getState().den.walls).toBeNull();
  vi.useRealTimers();
});

it('leaves the keyboard with a window that is moved, along its wall and to another one', () => {
  open({
    windows: [
      { x: -3, w: 1.2, wall: 'N' },
      { x: 3, w: 1.2, wall: 'S' },
    ],
  });
  press('Build rooms', 'tab');
  press(/North · -3 m/);
  const right = screen.getByRole('button', { name: 'Move window right' });
  right.focus();
  fireEvent.click(right);
  expect(document.activeElement).toBe(right);
  // Looked up anew each time, since after the change of wall the controls may belong to another
  // row and be another element.
  const wall = () => screen.getByRole('combobox', { name: 'Window wall' });
  wall().focus();
  fireEvent.change(wall(), { target: { value: 'W' } });
  expect(document.activeElement).toBe(wall());
});
