// @vitest-environment node
import { expect, test } from 'vitest';
import { defaultDen } from '@/core/den/presets';
import type { DenLayout } from '@/core/wire/den';
import { carryPins } from './carryPins';

/**
 * One photo board for each list of URLs, so that a row of the table can write a whole Den as
 * nested lists; pins below reads it back the same way.
 */
const den = (...boards: string[][]): DenLayout => ({
  ...defaultDen(),
  items: boards.map((urls) => ({
    ...{ type: 'photoBoard', x: 0, z: 0, rot: 0 },
    pins: urls.map((imageUrl) => ({ imageUrl })),
  })),
});
const pins = ({ items }: DenLayout) => items.map((item) => item.pins?.map(({ imageUrl }) => imageUrl));
/**
 * Twelve photos leave no room as long as MAX_PINS is at most 12, so “a” has to go to the second
 * board.
 */
const full = Array.from({ length: 12 }, (_, n) => `own ${n}`);

// In the first row “b” is in neither before nor work, so it is new and goes behind the owner's
// own. In the third, “a” is known from before, so its absence from the work is the owner's doing
// and it isn't added again.
test.each<[string, { before: string[][]; now: string[][]; work: string[][]; saved: string[][] }]>([
  [
    'pinned meanwhile',
    { before: [['a']], now: [['a', 'b']], work: [['a', 'own']], saved: [['a', 'own', 'b']] },
  ],
  ['taken down meanwhile', { before: [['a', 'b']], now: [['b']], work: [['b', 'a']], saved: [['b']] }],
  ['taken down by the owner', { before: [['a']], now: [['a']], work: [[]], saved: [[]] }],
  [
    'no room on the first board',
    { before: [[], []], now: [['a'], []], work: [full, []], saved: [full, ['a']] },
  ],
])('photos: %s', (_, { before, now, work, saved }) => {
  expect(pins(carryPins(den(...work), den(...before), den(...now)))).toEqual(saved);
});

test('a caption that its author reworded stays, unless the owner changed it too', () => {
  const board = (...captions: string[]): DenLayout => ({
    ...defaultDen(),
    items: [
      {
        type: 'photoBoard',
        x: 0,
        z: 0,
        rot: 0,
        pins: captions.map((caption, n) => ({ imageUrl: `${n}`, caption })),
      },
    ],
  });
  // The image URLs “0” and “1” tell the photos apart. The owner left caption “a” alone, so “new”
  // replaces it; “b” had become “own”, which stands.
  const saved = carryPins(board('a', 'own'), board('a', 'b'), board('new', 'new'));
  expect(saved).toEqual(board('new', 'own'));
});
