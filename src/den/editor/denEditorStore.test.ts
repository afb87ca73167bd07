// @vitest-environment node
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { denWindows } from '@/core/den/denParts';
import { placeDenItem } from '@/core/den/placement';
import { makeItem } from '@/core/den/presets';
import type { DenItem, DenLayout, DenWall } from '@/core/wire/den';
import { createDenEditorStore } from './denEditorStore';

/**
 * Lies before the faked clock's day, so a kept planting day can be told from a new one.
 */
const AGES_AGO = '2026-01-01';

const wall = (x1: number, z1: number, x2: number, z2: number): DenWall => ({ x1, z1, x2, z2 });
const emptyDen = (items: DenItem[] = [], more: Partial<DenLayout> = {}): DenLayout => ({
  preset: 'cafe',
  wall: '#2f4a44',
  floor: '#8a6446',
  mood: 'warm',
  view: 'forest',
  items,
  ...more,
});

/**
 * `at` reads the state anew on each call, since every edit replaces the document and an item taken
 * earlier would show old values.
 */
function open(den: DenLayout) {
  const onChange = vi.fn();
  const store = createDenEditorStore(den, onChange);
  return { ...store, onChange, at: (index: number) => store.getState().den.items[index] };
}
/**
 * Moves the clock that the history reads through `Date.now()`. A step stays open for 600 ms, so a
 * pause of 500 joins two edits and one of 700 parts them.
 */
const pause = (ms: number) => vi.advanceTimersByTime(ms);

// The clock stands still unless a test calls `pause`, so edits without one between them fall into
// the same step.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 1) });
});
afterEach(() => {
  vi.useRealTimers();
});

describe('undoing', () => {
  const recolour = (editor: ReturnType<typeof open>, colour: string) =>
    editor.getState().edit({ ...editor.getState().den, wall: colour });

  // The edits come at 0, 500 and 1200 ms. The second joins the first; the third comes 700 ms later
  // and stores '#000002' as a step, so two undos lead back to the start.
  it('takes quick edits as one step, and slow ones one by one', () => {
    const editor = open(emptyDen());
    recolour(editor, '#000001');
    pause(500);
    recolour(editor, '#000002');
    pause(700);
    recolour(editor, '#000003');
    editor.getState().undo();
    expect(editor.getState().den.wall).toBe('#000002');
    editor.getState().undo();
    expect(editor.getState().den.wall).toBe('#2f4a44');
    expect(editor.getState().isDirty()).toBe(false);
    editor.getState().redo();
    expect(editor.onChange).toHaveBeenLastCalledWith(expect.objectContaining({ wall: '#000002' }));
  });

  // No time passes between the undo and the third colour. `undo` sets `editedAt` to 0, so that
  // edit still begins a step and stores '#000001'; otherwise the last undo would go back to the
  // opening colour.
  it('can undo an edit made just after another one was undone', () => {
    const editor = open(emptyDen());
    recolour(editor, '#000001');
    pause(700);
    recolour(editor, '#000002');
    editor.getState().undo();
    recolour(editor, '#000003');
    expect(editor.getState().history.future).toHaveLength(0);
    editor.getState().undo();
    expect(editor.getState().den.wall).toBe('#000001');
  });

  it('remembers fifty steps', () => {
    const editor = open(emptyDen());
    // Makes 51 edits, with colours ending in 10 to 60. The 51 stored documents are cut to the
    // latest 50, which drops the opening one and leaves '#000010' as the oldest.
    for (let step = 10; step < 61; step++) {
      recolour(editor, `#0000${step}`);
      pause(700);
    }
    for (let step = 0; step < 60; step++) editor.getState().undo();
    expect(editor.getState().den.wall).toBe('#000010');
  });

  it('takes a drag back whole, also a slow one', () => {
    const editor = open(emptyDen([makeItem('sofa', 0, 0)]));
    // About 60 moves of 100 ms each take some six seconds, far beyond the 600 ms of a step. Each
    // move holds the step open, even one that changes nothing, so a single undo returns to 0.
    for (let x = 0; x <= 3; x += 0.05) {
      editor.getState().dragTo({ kind: 'item', index: 0 }, { x, z: 0 });
      pause(100);
    }
    expect(editor.at(0)?.x).toBe(3);
    editor.getState().undo();
    expect(editor.at(0)?.x).toBe(0);
  });
});

describe('furniture', () => {
  // `pressFloor` leaves `placing` set after each piece and selects the newest, hence index 1. The
  // first `deselect` clears both, so the second finds nothing and returns false.
  it('goes on being placed until that is ended', () => {
    const editor = open(emptyDen());
    const { togglePlacing, pressFloor, deselect } = editor.getState();
    togglePlacing('wallLabel');
    pressFloor({ x: 1, z: -5 });
    pressFloor({ x: 3, z: -5 });
    expect(editor.getState()).toMatchObject({ placing: 'wallLabel', selection: { kind: 'item', index: 1 } });
    expect(editor.at(0)).toMatchObject({ text: 'My label', rot: 0 });
    expect(deselect()).toBe(true);
    expect(deselect()).toBe(false);
  });

  // The drag selects nothing, so `select` must come before `duplicate`. The copy lands 1 and 0.5
  // away from its source at (2, 0) and gets the faked day.
  it('keeps the age of a fig that is moved; a copy is a new plant', () => {
    const editor = open(emptyDen([{ ...makeItem('figTree', 0, 0), planted: AGES_AGO }]));
    editor.getState().dragTo({ kind: 'item', index: 0 }, { x: 2, z: 0 });
    expect(editor.at(0)).toMatchObject({ x: 2, planted: AGES_AGO });
    editor.getState().select({ kind: 'item', index: 0 });
    editor.getState().duplicate();
    expect(editor.at(1)).toMatchObject({ x: 3, z: 0.5, planted: '2026-06-01' });
  });

  // A refused move leaves the document as it was and sets the status. The next move that succeeds
  // clears it.
  it('keeps framed pictures apart, and says so', () => {
    const art = [makeItem('wallArt', -3, -5.8), makeItem('wallArt', 3, -5.8)];
    const editor = open(emptyDen(art));
    editor.getState().dragTo({ kind: 'item', index: 0 }, { x: 3, z: -5.8 });
    expect(editor.at(0)?.x).toBe(-3);
    expect(editor.getState().status).toBe('Place wall frames apart so they do not overlap.');
    editor.getState().dragTo({ kind: 'item', index: 0 }, { x: 0, z: -5.8 });
    expect(editor.getState().status).toBe('');
  });

  it('is 400 pieces at most, however they come', () => {
    const items = Array.from({ length: 399 }, () => makeItem('candles', 0, 0));
    const editor = open(emptyDen(items));
    const { togglePlacing, pressFloor, select, duplicate } = editor.getState();
    togglePlacing('candles');
    pressFloor({ x: 1, z: 1 });
    pressFloor({ x: 2, z: 2 });
    select({ kind: 'item', index: 0 });
    duplicate();
    expect(editor.getState().den.items).toHaveLength(400);
    expect(editor.getState().status).toBe('A room holds up to 400 pieces.');
  });

  // Left and right are as seen when facing the wall, so left raises x on the south wall but lowers
  // it on the north one. One nudge is 0.05; the sofa at 4.8 already stands at its limit and stays.
  it.each([
    ['a sofa against the east wall, further', makeItem('sofa', 4.8, 0), 'x', 1, { x: 4.8 }],
    ['a sofa against the east wall, back', makeItem('sofa', 4.8, 0), 'x', -1, { x: 4.75 }],
    ['left on the south wall', makeItem('poster', 1, 5.83, 2), 'wall', -1, { x: 1.05 }],
    ['left on the north wall', makeItem('poster', 1, -5.83), 'wall', -1, { x: 0.95 }],
    ['right on the east wall', makeItem('poster', 5.83, 1, 3), 'wall', 1, { z: 1.05 }],
    ['up on a wall', makeItem('poster', 1, -5.83), 'height', 1, { heightOffset: 0.05 }],
  ] as const)('nudges %s', (_case, item, axis, direction, expected) => {
    const editor = open(emptyDen([item]));
    editor.getState().select({ kind: 'item', index: 0 });
    editor.getState().nudge(axis, direction);
    expect(editor.at(0)).toMatchObject(expected);
  });

  // `changeLatest` reads the item when the upload ends, so the picture joins the new x of 2
  // instead of bringing the old position back. After `deleteAll` there is no item 0, and it
  // returns false.
  it('gets an upload that ends after it was moved, unless it is gone', () => {
    const editor = open(emptyDen([makeItem('poster', 1, -5.83)]));
    editor.getState().dragTo({ kind: 'item', index: 0 }, { x: 2, z: -5.83 });
    const hang = () => editor.getState().changeLatest(0, (item) => ({ ...item, imageUrl: '/picture' }));
    expect(hang()).toBe(true);
    expect(editor.at(0)).toMatchObject({ x: 2, imageUrl: '/picture' });
    editor.getState().deleteAll();
    expect(hang()).toBe(false);
  });
});

describe('walls', () => {
  // The first press snaps to (1, 1), and the wall towards (4, 1.2) comes out straight at z 1. Its
  // end becomes the next start, so pressing there again adds nothing and the last press draws from
  // (4, 1).
  it('chain, run straight and end at a corner of the grid', () => {
    const editor = open(emptyDen());
    const { toggleWallTool, pressFloor } = editor.getState();
    toggleWallTool('wall');
    pressFloor({ x: 1.1, z: 1 });
    pressFloor({ x: 4, z: 1.2 });
    pressFloor({ x: 4, z: 1 });
    pressFloor({ x: 4, z: 3 });
    expect(editor.getState().den.walls).toEqual([wall(1, 1, 4, 1), wall(4, 1, 4, 3)]);
  });

  // The 5 metres between the presses are cut to 2.5. Doorways do not chain: the tool stays on, but
  // the next one needs a new start.
  it('have doorways of 2.5 metres at most', () => {
    const editor = open(emptyDen());
    const { toggleWallTool, pressFloor } = editor.getState();
    toggleWallTool('door');
    pressFloor({ x: 0, z: 0 });
    pressFloor({ x: 5, z: 0 });
    expect(editor.getState().den.walls).toEqual([{ ...wall(0, 0, 2.5, 0), door: true }]);
    expect(editor.getState()).toMatchObject({ wallTool: 'door', wallStart: null });
  });

  it('are 80 at most', () => {
    const walls = Array.from({ length: 80 }, () => wall(0, 0, 1, 0));
    const editor = open(emptyDen([], { walls }));
    const { toggleWallTool, pressFloor } = editor.getState();
    toggleWallTool('wall');
    pressFloor({ x: 0, z: 0 });
    pressFloor({ x: 0, z: 2 });
    expect(editor.getState()).toMatchObject({ den: { walls }, status: 'A room holds up to 80 walls.' });
  });

  it('take along what hangs on them, and bring it back', () => {
    const editor = open(emptyDen([makeItem('sofa', 3, 3)], { walls: [wall(-2, 0, 2, 0)] }));
    const { togglePlacing, pressFloor, select, deleteSelected } = editor.getState();
    togglePlacing('wallShelf');
    pressFloor({ x: 0, z: 0.2 });
    // Without this pause, placing and deleting would be one step, and the undo would take away the
    // shelf too.
    pause(700);
    select({ kind: 'wall', index: 0 });
    deleteSelected();
    expect(editor.getState().den).toMatchObject({ walls: null, items: [{ type: 'sofa' }] });
    editor.getState().undo();
    expect(editor.getState().den).toMatchObject({ walls: [{}], items: [{}, { type: 'wallShelf' }] });
  });

  // Drawn from 0 to -4 at z 0, the new wall covers the doorway from -3 to -2. The one from 2 to 3
  // lies beyond its start and the last one at z 2, so both stay.
  it('close the doorways over which they are drawn, and no others', () => {
    const doorway = (x1: number, z: number) => ({ ...wall(x1, z, x1 + 1, z), door: true });
    const walls = [wall(-4, 0, 4, 0), doorway(-3, 0), doorway(2, 0), doorway(-3, 2)];
    const editor = open(emptyDen([], { walls }));
    const { toggleWallTool, pressFloor } = editor.getState();
    toggleWallTool('wall');
    pressFloor({ x: 0, z: 0 });
    pressFloor({ x: -4, z: 0 });
    expect(editor.getState().den.walls).toEqual([walls[0], walls[2], walls[3], wall(0, 0, -4, 0)]);
  });

  it('keep only what hangs beside a doorway that is put into them', () => {
    const shelves = [0, 3].map((x) => placeDenItem('wallShelf', x, 0.2, 0, 6, [wall(-4, 0, 4, 0)]));
    const editor = open(emptyDen(shelves, { walls: [wall(-4, 0, 4, 0)] }));
    const { toggleWallTool, pressFloor, select, nudge, undo } = editor.getState();
    toggleWallTool('door');
    pressFloor({ x: -1, z: 0 });
    pressFloor({ x: 1, z: 0 });
    expect(editor.getState().den.items).toEqual([shelves[1]]);
    pause(700);
    select({ kind: 'item', index: 0 });
    // Forty nudges of 0.05 would reach x 1, but the shelf stops at 1.65, clear of the doorway that
    // ends at 1. They share one step, so the first undo takes back all of them and the second the
    // doorway.
    for (let step = 0; step < 40; step++) nudge('wall', -1);
    expect(editor.at(0)?.x).toBeCloseTo(1.65);
    undo();
    undo();
    expect(editor.getState().den).toMatchObject({ walls: [{}], items: shelves });
  });
});

describe('windows', () => {
  it.each([1.2, 2.2, 3.2])('of %s metres find their place on every wall', (width) => {
    const editor = open(emptyDen([], { windows: [] }));
    for (const newWindowWall of ['N', 'W'] as const) {
      editor.setState({ newWindowWall });
      editor.getState().addWindow(width);
      const selected = denWindows(editor.getState().den)[editor.getState().selectedWindow ?? -1];
      expect(selected).toMatchObject({ wall: newWindowWall, w: width });
    }
  });

  it('say when a wall has no room for another', () => {
    const editor = open(emptyDen());
    editor.getState().addWindow(3.2);
    expect(editor.getState().status).toBe(
      'There is no free space on the south wall for that window. Remove or shrink one first.',
    );
    editor.getState().changeWindow(0, { x: -5 });
    expect(editor.getState().status).toBe('That would overlap another window or leave the wall.');
  });

  // After the first deletion the second window moves up to index 0. The empty list has to be kept
  // as such, since a Den without `windows` shows the standard ones.
  it('stay away once all are deleted', () => {
    const editor = open(emptyDen());
    editor.getState().deleteWindow(0);
    editor.getState().deleteWindow(0);
    expect(denWindows(editor.getState().den)).toEqual([]);
  });
});

// An inner wall stands right beside the point at x -4.2, yet the television goes to the outer wall
// at -5.85. The lamp, dragged to 9, stops at 5.9.
it('hangs the television on outer walls only, and keeps the lamp in the room', () => {
  const editor = open(emptyDen([], { walls: [wall(-4, -2, -4, 2)] }));
  editor.getState().dragTo({ kind: 'tv' }, { x: -4.2, z: 0 });
  editor.getState().dragTo({ kind: 'lamp' }, { x: 9, z: 0 });
  expect(editor.getState().den).toMatchObject({ tv: { x: -5.85, rot: 1 }, pendant: { x: 5.9, z: 0 } });
});
