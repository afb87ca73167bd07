// @vitest-environment node
import { describe, expect, it } from 'vitest';
import type { DenItem, DenLayout, DenWall } from '@/core/wire/den';
import { cropRect, DEFAULT_FRAME_CROP } from './croppedImage';
import { denGameTables, denSeats } from './denSeats';
import { figStage } from './fig';
import { rugPatternColor } from './itemOptions';
import { placeDenItem, wallArtOverlaps } from './placement';
import { DEN_PRESETS, defaultDen, makeItem } from './presets';
import { resizeDen } from './resizeDen';
import { itemSlots } from './shelves';
import { validateDen } from './validateDen';
import { mountedWallIndex } from './walls';

/**
 * Items are emptied before the change is spread, so a case that needs furniture brings its own and
 * the rest of the default Den stays.
 */
const den = (change: Partial<DenLayout> = {}): DenLayout => ({ ...defaultDen(), items: [], ...change });
const item = (type: string, change: Partial<DenItem> = {}): DenItem => ({
  type,
  x: 0,
  z: 0,
  rot: 0,
  ...change,
});
const wall = (x1: number, z1: number, x2: number, z2: number, more: Partial<DenWall> = {}): DenWall => ({
  x1,
  z1,
  x2,
  z2,
  ...more,
});
/**
 * Stands in the upload paths below as a name of 32 hexadecimal digits.
 */
const hex = 'a'.repeat(32);

describe('a Den is saved only when it is sound', () => {
  it('every ready-made Den is', () => {
    for (const { data } of Object.values(DEN_PRESETS)) expect(validateDen(data)).toEqual([]);
  });

  // Each row holds a label, the change to an otherwise default Den, and the complaints expected.
  // The sofa at 6.2 would be within the limit of a 13 metre room, 6.4, but not within the 5.9 of
  // the smallest one, hence both complaints. A window without a wall counts as on the south one,
  // so naming 'N' for the second parts the pair.
  it.each<[string, Partial<DenLayout>, string[]]>([
    ['null for the usual', { weather: null, tvColor: null, floorStyle: null }, []],
    [
      'another size, with its items against the smallest',
      { size: 13, items: [item('sofa', { x: 6.2 })] },
      ['size', 'item'],
    ],
    ['a built-in name as a key', { mood: 'constructor', items: [item('toString')] }, ['mood', 'item']],
    [
      'windows that touch',
      {
        windows: [
          { x: -1.5, w: 2.2 },
          { x: 1.5, w: 2.2 },
        ],
      },
      ['windows'],
    ],
    [
      'the same on two walls',
      {
        windows: [
          { x: -1.5, w: 2.2 },
          { x: 1.5, w: 2.2, wall: 'N' },
        ],
      },
      [],
    ],
    ['a window off the grid', { windows: [{ x: 0.4, w: 1.2 }] }, ['windows']],
    ['a slanted wall', { walls: [wall(0, 0, 1, 1)] }, ['walls']],
    ['a wide doorway', { walls: [wall(0, 0, 3, 0, { door: true })] }, ['walls']],
    [
      'paint on a door that is none',
      { walls: [wall(0, 0, 1, 0, { door: true, style: 'open', doorColor: '#ffffff' })] },
      ['walls'],
    ],
    [
      'nothing where something belongs',
      { walls: [null as never], items: [null as never] },
      ['walls', 'item'],
    ],
  ])('%s', (_, change, wrong) => {
    // Compares the whole list, so the order of the complaints and their number count too.
    expect(validateDen(den(change))).toEqual(wrong);
  });

  // These rows vary a single item in a room of the usual size. Its half is 6, and a game table
  // keeps 1.6 from that, so 4.4 is the last place that passes and 4.5 fails.
  it.each<[string, DenItem, boolean]>([
    ['a table with room for its chairs', item('gameTable', { x: 4.4 }), true],
    ['one without', item('gameTable', { x: 4.5 }), false],
    ['a pillow colour on an armchair', item('armchair', { cushionColor: '#ffffff' }), false],
    ['a blank label', item('wallLabel', { text: '  ' }), false],
    ['a pinned memory', item('photoBoard', { pins: [{ imageUrl: `/api/uploads/${hex}.jpeg` }] }), true],
    [
      'a picture from elsewhere',
      item('photoBoard', { pins: [{ imageUrl: 'https://spy.example/a.png' }] }),
      false,
    ],
    ['a pin that is none', item('photoBoard', { pins: [null as never] }), false],
    [
      'a picture on a mug',
      item('sideTable', { slots: [{ prop: 'mug', imageUrl: `/api/uploads/${hex}_${hex}.png` }] }),
      false,
    ],
    ['more than the table holds', item('sideTable', { slots: [null, null] }), false],
    ['a crop without a picture', item('poster', { imageCrop: DEFAULT_FRAME_CROP }), false],
    ['a variant of another kind', item('arcade', { variant: 'shag' }), false],
  ])('%s', (_, given, isRight) => {
    expect(validateDen(den({ items: [given] }))).toEqual(isRight ? [] : ['item']);
  });
});

describe('furniture finds its place', () => {
  // Runs along x = 0 for 6 metres, so distance from it is simply the item's x.
  const inner = [wall(0, -3, 0, 3)];

  // Each tuple is spread into placeDenItem, and arguments left out take their defaults. The sofa's
  // x of 2.3 goes to the half-metre grid at 2.5, while its z of -7 is held at -5.9, the limit for
  // a half size of 6.
  it.each<[string, Parameters<typeof placeDenItem>, Partial<DenItem>]>([
    ['on the grid and inside', ['sofa', 2.3, -7, 0], { x: 2.5, z: -5.9 }],
    ['against an inner wall', ['armchair', 0.7, 1, 0, 6, inner], { x: 0.59, z: 1 }],
    ['too far from it', ['armchair', 1, 1, 0, 6, inner], { x: 1 }],
    ['beside a doorway', ['armchair', 0.7, 1, 0, 6, [wall(0, 0, 0, 2, { door: true })]], { x: 0.5 }],
    ['on the north wall', ['bookshelf', 1, -4.8, 0], { x: 1, z: -5.65, rot: 0 }],
    ['on the west wall', ['bookshelf', -5, 2, 0], { x: -5.65, z: 2, rot: 1 }],
    ['in a corner', ['bookshelf', 3, 3, 0], { x: 3, z: 5.65, rot: 2 }],
    ['on an inner wall', ['bookshelf', 0.3, 1, 0, 6, inner], { x: 0.29, z: 1, rot: 1 }],
    [
      'beside a wall too short for it',
      ['bookshelf', 0.3, 1, 0, 6, [wall(0, 0, 0, 1.5)]],
      { x: 0.5, z: 5.65 },
    ],
  ])('%s', (_, given, place) => {
    // Compares just the fields a row names, so a row without rot or z says nothing about them.
    expect(placeDenItem(...given)).toMatchObject(place);
  });

  it('and keeps it when the room grows, while a smaller room names what is in the way', () => {
    const hung = placeDenItem('bookshelf', 0.3, 1, 0, 6, inner);
    // The answer is the wall's place in the list, not the wall itself.
    expect(mountedWallIndex(hung, inner)).toBe(0);
    // From 12 to 16 metres each outer wall moves out by 2, and the bookshelf on the north wall
    // goes along from -5.65 to -7.65. The one on the inner wall keeps its 0.29, as that wall does
    // not move. The TV ends at 8 - 0.15 from the middle.
    const grown = resizeDen(den({ walls: inner, items: [hung, makeItem('bookshelf', 1, -5.65)] }), 16);
    expect(grown).toMatchObject({ data: { size: 16, items: [{ x: 0.29 }, { z: -7.65 }], tv: { z: -7.85 } } });
    // A room of 12 has a half size of 6, which leaves the sofa's 6.5 outside. The result then
    // carries readable names under blocked instead of a new layout.
    const large = den({ size: 16, items: [makeItem('sofa', 6.5, 0)], windows: [{ x: 5, w: 1.2 }] });
    expect(resizeDen(large, 12)).toEqual({ blocked: ['Sofa', 'Window'] });
  });

  it('with pictures beside each other', () => {
    // Both pictures hang on the north wall, one metre apart along it; raising one by 0.9 is enough
    // to clear the other.
    const art = item('wallArt', { z: -5.8 });
    expect(wallArtOverlaps(art, [item('wallArt', { x: 1, z: -5.8 })])).toBe(true);
    expect(wallArtOverlaps(art, [item('wallArt', { x: 1, z: -5.8, heightOffset: 0.9 })])).toBe(false);
    // Cover scales by 2 to 20 by 20. The width fits exactly, so x: 1 has no effect; the height
    // overflows by 10, and y: -1 cancels the centring shift of -5, which shows the top edge.
    expect(
      cropRect(
        { width: 10, height: 10 },
        { fit: 'cover', zoom: 1, x: 1, y: -1 },
        { x: 0, y: 0, w: 20, h: 10 },
      ),
    ).toEqual({
      x: 0,
      y: 0,
      w: 20,
      h: 20,
    });
  });
});

it('seats are counted through the furniture', () => {
  // The sofa is turned by two quarters, so its seats run from the higher x to the lower one. The
  // table's four chairs stand 1.2 from its centre.
  const items = [makeItem('sofa', 0, 1.2, 2), makeItem('gameTable', 2, -2)];
  expect(denSeats({ items }).map(({ x, z }) => [x, z])).toEqual([
    [0.5, 1.15],
    [-0.5, 1.15],
    [2, -3.2],
    [2, -0.8],
    [0.8, -2],
    [3.2, -2],
  ]);
  // The armchairs are seat numbers counted over the whole Den: the sofa takes 0 and 1, so the
  // table's begin at 2.
  expect(denGameTables({ items })).toMatchObject([{ centre: { x: 2, z: -2 }, armchairs: [2, 3, 4, 5] }]);
});

it('small rules', () => {
  // Without slots of its own a table shows its usual things, with null for a free place.
  expect(itemSlots({ type: 'coffeeTable' })).toEqual([
    { prop: 'bookStack', color: '#2f5a52' },
    null,
    { prop: 'mug' },
  ]);
  // A given list replaces the usual things altogether and is filled up with null to the three
  // places.
  expect(itemSlots({ type: 'coffeeTable', slots: [null] })).toEqual([null, null, null]);
  // The expected colour lies 35 percent of the way to white in each channel: 124 becomes 170, 59
  // becomes 128 and 70 becomes 135.
  expect(rugPatternColor('#7c3b46')).toBe('#aa8087');
  // Months count from 0, so 2 is March, and days past its end roll over into later months. Half
  // past midnight puts the time just inside the new day.
  const grown = (days: number) => figStage('2026-03-01', new Date(2026, 2, 1 + days, 0, 30));
  // A stage takes seven full days, so day 6 is still 0 and day 28 is 4. A year gives 8 rather than
  // 52, so growth has an end.
  expect([0, 6, 7, 28, 365].map(grown)).toEqual([0, 0, 1, 4, 8]);
  // Text that is no date counts as just planted.
  expect(figStage('soon')).toBe(0);
});
