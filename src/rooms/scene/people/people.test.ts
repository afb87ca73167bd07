// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { groupGameActivities } from '../groupGameActivities';
import { wrapWords } from './bubbles';
import { findPetRestSpot } from './petRest';

describe('the lines of a bubble', () => {
  // Stands in for measuring pixels: a line fits up to 10 characters, and there may be 3 lines.
  const lines = (text: string) => wrapWords(text, (line) => line.length <= 10, 3);

  it('break between words, and a long word has a line of its own', () => {
    // The first word has 16 characters and still stays whole.
    expect(lines('unbreakablewords first')).toEqual(['unbreakablewords', 'first']);
    // Line breaks and spaces at the ends count as plain gaps between words.
    expect(lines('  a b c\nd  ')).toEqual(['a b c d']);
  });

  it('end with dots when there are too many', () => {
    // The dots count towards the width: eight letters, a space and the dots make exactly 10.
    expect(lines('aaaaaaaa bbbbbbbb cccccccc dddddddd')).toEqual(['aaaaaaaa', 'bbbbbbbb', 'cccccccc …']);
  });
});

describe('a pet whose owner sits', () => {
  const sofa = {
    ...{ x: 0, z: 0, heading: 0, width: 2.4, depth: 1 },
    spots: [-0.8, 0, 0.8].map((x, seat) => ({ seat, x, y: 0.58, z: 0.2, heading: 1 })),
  };
  // Sits on the middle place, so seats 0 and 2 are the ones a pet could take.
  const owner = { x: 0, z: 0, heading: 0, seat: 1, lying: false };
  const round = { occupied: new Set<number>(), isFree: () => true, groundAt: () => 0 };

  it('takes the free place beside them and gets down on that side', () => {
    const spot = findPetRestSpot(owner, sofa, { ...round, occupied: new Set([0]) });
    expect(spot).toMatchObject({ x: 0.8, y: 0.58, pose: 'sit' });
    // Half the width of 2.4 plus the gap of 0.48 beside the furniture.
    expect(spot?.exit?.x).toBeCloseTo(1.68);
  });

  it('lies on the floor when it is too large or the sofa is full', () => {
    // No scale is passed, so the default of 1.3 applies and exceeds the limit of 1. A height of 0
    // means the floor, as the sofa's places are at 0.58.
    expect(findPetRestSpot(owner, { ...sofa, maxPetScale: 1 }, round)?.y).toBe(0);
    expect(findPetRestSpot(owner, sofa, { ...round, occupied: new Set([0, 2]) })?.y).toBe(0);
    // Without furniture and with nothing free there is no answer at all.
    expect(findPetRestSpot(owner, undefined, { ...round, isFree: () => false })).toBeNull();
  });
});

it('groups people by their game, the largest group first, nobody twice', () => {
  const play = (id: string, game?: string) => ({ id, name: id, game });
  // The second 'c' is not counted and 'd' plays nothing. Of the eight games left, six are
  // expected: 'Zen' with two players, then single players in order of name, which leaves out '6'
  // and 'Dig'.
  const groups = groupGameActivities([
    ...[play('a', 'Zen'), play('b', 'Dig'), play('c', 'Zen'), play('c', 'Zen'), play('d')],
    ...['1', '2', '3', '4', '5', '6'].map((game) => play(game, game)),
  ]);
  expect(groups.map(({ game, players }) => [game, players.length])).toEqual([
    ['Zen', 2],
    ['1', 1],
    ['2', 1],
    ['3', 1],
    ['4', 1],
    ['5', 1],
  ]);
});
