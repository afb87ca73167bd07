// @vitest-environment node
import { expect, test } from 'vitest';
import { placeDenItem } from '@/core/den/placement';
import { defaultDen, makeItem } from '@/core/den/presets';
import type { DenItem, DenLayout } from '@/core/wire/den';
import { mergeDen, workBase } from './mergeDen';

/**
 * Two armchairs of the same type, so that the merge has to tell by text and order which of them
 * was moved.
 */
const [sofa, chair, chair2, plant] = [
  makeItem('sofa', 0, 0),
  makeItem('armchair', 1, 1),
  makeItem('armchair', 2, 2),
  makeItem('plant', 3, 3),
];
const at = (item: DenItem, x: number): DenItem => ({ ...item, x });
/**
 * Pins have an empty caption here, so boards differ by their URLs and position alone.
 */
const board = (...photos: string[]): DenItem => ({
  ...makeItem('photoBoard', 0, 3),
  pins: photos.map((imageUrl) => ({ imageUrl, caption: '' })),
});
const den = (items: DenItem[], more: Partial<DenLayout> = {}): DenLayout => ({
  ...defaultDen(),
  items,
  ...more,
});
const before = [sofa, chair, chair2];

// Rows without a before start from sofa and two chairs. In the first, each side changed a
// different chair, so each change is taken. In the third, sofa and first chair each went on one
// side and are gone, while the two plants differ in x and both count as new. The plant with
// reversed fields has the same text as the work's, since textOf sorts them, and so isn't added
// twice.
test.each<[string, { before?: DenItem[]; work: DenItem[]; now: DenItem[]; merged: DenItem[] }]>([
  [
    'each moved another of two chairs',
    {
      work: [sofa, at(chair, 4), chair2],
      now: [sofa, chair, at(chair2, -4)],
      merged: [sofa, at(chair, 4), at(chair2, -4)],
    },
  ],
  [
    'both moved the same: the newer work stands',
    {
      work: [at(sofa, 1), chair, chair2],
      now: [at(sofa, 2), chair, chair2],
      merged: [at(sofa, 1), chair, chair2],
    },
  ],
  [
    'one took away what the other left, and each added something',
    {
      work: [sofa, chair2, plant],
      now: [chair, chair2, at(plant, 0)],
      merged: [chair2, plant, at(plant, 0)],
    },
  ],
  [
    'the work had arrived already, though nobody was told',
    {
      work: [sofa, chair, chair2, plant],
      now: [sofa, chair, chair2, Object.fromEntries(Object.entries(plant).reverse()) as unknown as DenItem],
      merged: [sofa, chair, chair2, plant],
    },
  ],
  [
    'one put a photo on the board that the other took away',
    {
      before: [board('a'), sofa],
      work: [board('a', 'b'), sofa],
      now: [sofa],
      merged: [board('a', 'b'), sofa],
    },
  ],
  [
    'one moved the board that the other took away',
    {
      before: [board('a'), sofa],
      work: [at(board('a'), 1), sofa],
      now: [sofa],
      merged: [at(board('a'), 1), sofa],
    },
  ],
  [
    'one took away the board that the other only left',
    { before: [board('a'), sofa], work: [board('a'), at(sofa, 1)], now: [sofa], merged: [at(sofa, 1)] },
  ],
])('an owner furnishes in two places: %s', (_, { before: old = before, work, now, merged }) => {
  // A board kept against its removal also goes back into what carryPins sees as now. Otherwise
  // photo “a”, known from before and missing from now, would be dropped from it as taken down.
  expect(mergeDen(den(work), den(old), den(now)).items).toEqual(merged);
});

test('what one window chose for the room stays beside what the other chose, as far as both go together', () => {
  const [red, blue] = [{ wall: '#aa0000' }, { floor: '#0000aa' }];
  const old = den([], { weather: 'rain' });
  const merged = mergeDen(den([], red), old, den([], { ...blue, weather: 'rain' }));
  expect(merged).toMatchObject({ ...red, ...blue });
  // The work has no weather while before has rain. Fields are gathered from both, so leaving one
  // out counts as a change and wins over the rain that is still in now.
  expect(merged.weather).toBeUndefined();

  const large = den([], { size: 16 });
  const work = den([at(plant, 7.5)], { size: 16 });
  // Work and before agree on 16, so the size 12 chosen elsewhere would be taken. The plant at 7.5
  // then doesn't validate, and the whole work stands, with its own size.
  expect(mergeDen(work, large, den([], { size: 12 }))).toEqual(work);
});

test('walls and windows of both places stay, and of one that both changed the newer work', () => {
  const wall = (x: number, color?: string) => ({ x1: x, z1: 0, x2: x, z2: 2, ...(color && { color }) });
  const window = (x: number, w = 2.2) => ({ x, w, wall: 'S' as const });
  const old = den([], { walls: [wall(0), wall(1)] });
  const work = den([], {
    walls: [wall(0, '#aa0000'), wall(1), wall(2)],
    windows: [window(-3, 1.2), window(3)],
  });
  const now = den([], {
    walls: [wall(0, '#0000aa'), wall(3)],
    windows: [window(-3, 3.2), window(0, 1.2), window(3)],
  });
  const merged = mergeDen(work, old, now);
  // The wall at 0 was painted on both sides and keeps the work's colour. The one at 1 was taken
  // away elsewhere and untouched here, so it goes; 2 and 3 are new, one from each side.
  expect(merged.walls).toEqual([wall(0, '#aa0000'), wall(2), wall(3)]);
  // The work's windows are placed first, and others join if they fit beside them: the wide one at
  // -3 is in the way of the work's own there, the one at 0 is not.
  expect(merged.windows).toEqual([window(-3, 1.2), window(0, 1.2), window(3)]);
});

test('what was hung on a wall goes where a doorway was put into it elsewhere', () => {
  const wall = { x1: -4, z1: 0, x2: 4, z2: 0 };
  const shelves = [0, 3].map((x) => placeDenItem('wallShelf', x, 0.2, 0, 6, [wall]));
  // The doorway covers x from -1 to 1 of a wall that runs from -4 to 4, so the shelf at 0 loses
  // its hold and the one at 3 keeps it.
  const now = den([], { walls: [wall, { ...wall, x1: -1, x2: 1, door: true }] });
  expect(mergeDen(den(shelves, { walls: [wall] }), den([], { walls: [wall] }), now)).toMatchObject({
    walls: now.walls,
    items: [{ x: 3 }],
  });
});

test('a window from elsewhere stays where only the Den that was enlarged there has room for it', () => {
  const [near, far] = [
    { x: 0, w: 2.2, wall: 'E' as const },
    { x: 7, w: 2.2, wall: 'N' as const },
  ];
  // The work changed the windows but not the size, so room is measured by the 20 from elsewhere.
  // Measured by the work's 12, the window at x 7 would be left out.
  const merged = mergeDen(
    den([], { size: 12, windows: [near] }),
    den([], { size: 12, windows: [] }),
    den([], { size: 20, windows: [far] }),
  );
  expect(merged).toMatchObject({ size: 20, windows: expect.arrayContaining([near, far]) });
});

// The number is the index in sent of the try expected as base. In the last row the second try
// removes the chair, but the chair is still in now, so merging it would change something and the
// first try remains the base.
test.each<[string, DenItem[][], DenItem[], number]>([
  ['both arrived', [[plant], [plant, chair]], [plant, chair], 1],
  ['only the first one arrived', [[plant], [plant, chair]], [plant], 0],
  [
    'only the first one arrived, and the second took a piece away',
    [[plant, chair], [plant]],
    [plant, chair],
    0,
  ],
])('goes on from the save that is there when two had no answer: %s', (_, sent, now, index) => {
  // Built once, because workBase returns one of these very objects and toBe compares by identity.
  const tries = sent.map((items) => den([sofa, ...items]));
  expect(workBase(den([sofa]), den([sofa, ...now]), tries)).toBe(tries[index]);
});
