/*
 * Mounts the selection panel over a real editor store, works it as a user would through roles,
 * labels and titles, and reads the results back from the store's layout. The helper `open` selects
 * before it renders, so the fields for the chosen item or wall are there from the first query.
 * What a click changes flows from the panel through the store's actions into `den`, which the
 * tests read afresh after each step.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { DEN_PRESETS, makeItem } from '@/core/den/presets';
import type { DenItem, DenWall } from '@/core/wire/den';
import { createDenEditorStore, type Selection } from '../denEditorStore';
import { DenEditorContext } from '../useDenEditor';
import { SelectionPanel } from './SelectionPanel';

afterEach(cleanup);

/**
 * Lays `change` over the rooftop preset, so passing `items` or `walls` replaces the preset's whole
 * list and index 0 is the piece the test made.
 */
function open(selection: Selection, change: { items?: DenItem[]; walls?: DenWall[] }) {
  const store = createDenEditorStore({ ...DEN_PRESETS.rooftop.data, ...change }, () => undefined);
  store.getState().select(selection);
  render(
    <DenEditorContext value={store}>
      <SelectionPanel />
    </DenEditorContext>,
  );
  return store;
}

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

it('keeps the words and colour of what stood on a shelf, but a picture only on cards', () => {
  const card = { prop: 'card', label: 'First', color: '#123456', imageUrl: '/a.png' };
  // Two slots are given on purpose: the editor fills the list up, and the last check finds 12 once
  // something has been placed.
  const shelf = { ...makeItem('displayShelf', 0, -5.8), slots: [null, card] };
  const store = open({ kind: 'item', index: 0 }, { items: [shelf] });
  const slot = () => store.getState().den.items[0]?.slots?.[1];
  const spots = [...screen.getByRole('group', { name: /top row first/ }).children];
  // Drops the five characters of "Slot " and parses the number behind them, so "Slot 10: empty"
  // gives 10. Twelve slots in rows of three then read 10 to 12 first and 1 to 3 last.
  expect(spots.map((spot) => Number.parseInt(spot.getAttribute('aria-label')?.slice(5) ?? '', 10))).toEqual([
    10, 11, 12, 7, 8, 9, 4, 5, 6, 1, 2, 3,
  ]);

  fireEvent.click(button('Slot 2: Card (your picture)'));
  fireEvent.click(screen.getByTitle('Medal'));
  expect(slot()).toEqual({ prop: 'medal', label: 'First', color: '#123456' });
  fireEvent.click(button('Gold finish'));
  expect(slot()?.color).toBe('#d4af37');
  expect(store.getState().den.items[0]?.slots).toHaveLength(12);
});

it('stores no brightness at the usual one', () => {
  // Starts at 2 because React reports no change when an input is set to the value it already has.
  const lamp = { ...makeItem('floorLamp', 0, 0), brightness: 2 };
  const store = open({ kind: 'item', index: 0 }, { items: [lamp] });
  fireEvent.change(screen.getByLabelText('Light brightness'), { target: { value: '1' } });
  expect(store.getState().den.items[0]?.brightness).toBeNull();
});

it('makes doorways only of short walls, and forgets the colour of a door that is gone', () => {
  // Two lengths on either side of the doorway limit: 2 m may become a door, 3 m may not.
  const wall = { x1: 0, z1: 0, x2: 2, z2: 0 };
  const store = open({ kind: 'wall', index: 0 }, { walls: [wall, { ...wall, x2: 3 }] });
  const first = () => store.getState().den.walls?.[0];
  fireEvent.click(button('Doorway'));
  fireEvent.click(button('Glass door'));
  fireEvent.click(button('Door colour #2b2b2e'));
  expect(first()).toMatchObject({ door: true, style: 'glass', doorColor: '#2b2b2e' });
  fireEvent.click(button('Open doorway'));
  expect(first()).toMatchObject({ door: true, style: null, doorColor: null });

  // Two mounted panels would both offer a "Doorway" button, and a query for a single one throws on
  // two matches.
  cleanup();
  open({ kind: 'wall', index: 1 }, { walls: [wall, { ...wall, x2: 3 }] });
  expect(button('Doorway').disabled).toBe(true);
});
