// @vitest-environment node
import { describe, expect, test } from 'vitest';
import { OKEY_ENGINE } from '@/core/tableGames/okey/okey';
import { OKEY101_ENGINE, type Okey101State } from '@/core/tableGames/okey/okey101';
import { checkOkeyMove, findLayMove, finishingTiles } from './okeyMoves';
import { autoArrangeRack, moveRackTile, type Slot, syncOkeyRack } from './rackSlots';
import { evaluateStagedOpening, orderStagedMeld } from './stagedMelds';

// Red 1 to 13 are tiles 0 to 12, yellow ones 13 to 25, blue ones 26 to 38, black ones 39 to 51, their twins 52 more.
const joker = { color: 1, number: 3 };
/**
 * Yellow 3 is wild: 13 + 3 - 1 = 15, and its twin is 15 + 52 = 67. The fake joker, 104, comes
 * after the 2 × 52 numbered tiles.
 */
const [WILD, OTHER_WILD, FAKE] = [15, 67, 104];

/** The first slots, up to the last tile. */
const filled = (slots: readonly Slot[]) => slots.slice(0, slots.findLastIndex((tile) => tile !== null) + 1);

describe('the rack', () => {
  test('new tiles take the first gap, and nobody else moves', () => {
    // Tile 6 has left and 8 is new. Slots 1 and 2 are both free then, and 8 takes slot 1, while 5
    // and 7 stay where they are.
    const slots = syncOkeyRack([5, null, 6, 7], [7, 5, 8]);
    expect(filled(slots)).toEqual([5, 8, null, 7]);
    expect(slots).toHaveLength(30);
    // The very same list has to come back: useRackSlots compares by identity and sets state while
    // rendering, so an equal copy would make it render again and again.
    expect(syncOkeyRack(slots, [5, 7, 8])).toBe(slots);
  });

  // Each row has a name, the slots, from, to and the result. In the tie, lifting 9 leaves gaps at
  // 0 and 2, both one step from slot 1, and 1 moves right into slot 2. In the next row the gap at
  // 0 is nearer than the one that 9 left at 4, so 1 moves left.
  test.each([
    ['into a gap', [1, 2, null, 3], 0, 2, [null, 2, 1, 3]],
    ['the right gap wins a tie', [null, 1, null, 9], 3, 1, [null, 9, 1, null]],
    ['a nearer gap on the left', [null, 1, 2, 3, 9], 4, 1, [1, 9, 2, 3, null]],
    ['only its own gap is left', [1, 2, 3, 4], 3, 0, [4, 1, 2, 3]],
    ['an empty slot has nothing to move', [1, null], 1, 0, [1, null]],
  ])('moving a tile: %s', (_, slots, from, to, moved) => {
    expect(moveRackTile(slots, from, to)).toEqual(moved);
  });

  test('arranging sets melds apart, and what is left behind them', () => {
    const run = [0, 1, 2, 3];
    const group = [6, 19, 32];
    expect(filled(autoArrangeRack([32, 3, 1, 6, 0, 2, 19], joker))).toEqual([...run, null, ...group]);
    // Tile 50, a black 12, fits nowhere. The other four are one run, so it stands alone behind the
    // gap.
    expect(filled(autoArrangeRack([50, 3, 1, 0, 2], joker))).toEqual([...run, null, 50]);
    // Far from finished: runs before groups, single tiles by colour, the wild one last.
    expect(filled(autoArrangeRack([WILD, 44, 30, 2, 0, 1, 49], joker))).toEqual([
      0,
      1,
      2,
      null,
      30,
      44,
      49,
      WILD,
    ]);
  });

  test('a meld never crosses to the second row', () => {
    // Red 1 to 5, blue 9 to 13 and black 5 to 9. Two runs with a gap after each use 5 + 1 + 5 + 1
    // = 12 slots; 12 + 5 is more than 15, so three more empty slots push the black run to slot 15,
    // the start of the second row.
    const [red, blue, black] = [0, 34, 43].map((first) =>
      [0, 1, 2, 3, 4].map((n) => first + n),
    ) as number[][];
    const slots = autoArrangeRack([red, blue, black].flat() as number[], joker);
    expect(filled(slots)).toEqual([
      ...(red ?? []),
      null,
      ...(blue ?? []),
      null,
      null,
      null,
      null,
      ...(black ?? []),
    ]);
  });
});

describe('melds put together by hand', () => {
  // Tiles 2 and 54 are both red 3, so no run can hold the two. Red 3 and red 7 lack three numbers,
  // and one wild tile cannot fill them. The fake joker counts as yellow 3, between tiles 14 and
  // 16.
  test.each([
    ['a run in any order', [4, 2, 3], [2, 3, 4]],
    ['a wild tile fills the gap', [WILD, 4, 2], [2, WILD, 4]],
    ['or goes in front of a 13', [12, 11, WILD], [WILD, 11, 12]],
    ['the false joker has its own number', [16, FAKE, 14], [14, FAKE, 16]],
    ['a pair', [5, 57], [5, 57]],
    ['no pair', [5, 6], null],
    ['the same number twice', [2, 54, 3], null],
    ['too wide a gap', [2, 6, WILD], null],
    ['two wild tiles are a pair', [WILD, OTHER_WILD], [WILD, OTHER_WILD]],
  ])('%s', (_, tiles, ordered) => {
    expect(orderStagedMeld(tiles, joker)).toEqual(ordered);
  });

  const start = OKEY101_ENGINE.init({ seed: 1, players: 4 });
  // Gives player 0 the hand under test and leaves the other hands as dealt. It goes through view,
  // so the checks work on what that player gets, not on the full state.
  const holding = (hand: number[], more: Partial<Okey101State> = {}): Okey101State =>
    OKEY101_ENGINE.view({ ...start, ...more, hands: [hand, ...start.hands.slice(1)] }, 0);

  const tens = [9, 22, 35, 48];
  const kings = [12, 25, 38];
  const pairs = [0, 1, 2, 3, 4].map((tile) => [tile, tile + 52]);
  // Four tens make 40 points, three 13s make 39 and red 6 to 9 make 30: 79 is short of 101, and
  // 109 is enough. A pair adds no points, so the mixed row stays at 40.
  test.each([
    ['nothing yet', [], 'Stage some tiles', 0],
    ['a bad one', [[0, 30, 9]], 'A staged meld is not valid', 0],
    ['mixed', [tens, [0, 52]], 'Lay either melds or pairs, not both', 40],
    ['too few points', [tens, kings], 'opening needs 101 points, got 79', 79],
    ['enough points', [tens, kings, [5, 6, 7, 8]], '', 109],
    ['four pairs', pairs.slice(1), 'need 5 pairs to open', 0],
    ['five pairs', pairs, '', 0],
  ])('opening with %s', (_, staged, reason, points) => {
    // The hand holds one tile more than is staged, 51, so the opening never empties it.
    const opening = evaluateStagedOpening(holding([...staged.flat(), 51]), 0, staged);
    expect(opening).toMatchObject({ reason, points });
    // A move is there exactly when the reason is empty.
    expect(!!opening.move).toBe(!reason);
  });

  test('laying on a meld: an end, or in place of the joker that was pointed at', () => {
    // The meld is red 3, the wild tile, red 5. Red 2 goes to the start though no tile was pointed
    // at, red 6 to the end though the first tile was, and red 4 takes the place of the wild one.
    // Tile 40, a black 2, fits nowhere.
    const state = holding([1, 3, 5, 40], { table: [[2, WILD, 4]], opened: [true, false, false, false] });
    expect(findLayMove(state, 0, 0, 1)).toMatchObject({ type: 'addToMeld', position: 'start' });
    expect(findLayMove(state, 0, 0, 5, 2)).toMatchObject({ type: 'addToMeld', position: 'end' });
    expect(findLayMove(state, 0, 0, 3, WILD)).toMatchObject({ type: 'swapJoker', jokerTile: WILD });
    expect(findLayMove(state, 0, 0, 40)).toBeNull();
  });

  test('a player who sees nobody else’s tiles can end the game', () => {
    // The last tile may go even with no pile left. For a null player the answer comes before the
    // engine is asked.
    const last = holding([7], { opened: [true, false, false, false], pile: [] });
    expect(checkOkeyMove('okey101', last, 0, { type: 'discard', tile: 7 })).toBeNull();
    expect(checkOkeyMove('okey101', last, null, { type: 'discard', tile: 7 })).toBe('Spectating');
  });
});

test('the tiles that finish a game of Okey', () => {
  const start = OKEY_ENGINE.init({ seed: 1, players: 4 });
  // Red 1 to 4, blue 1 to 4, three 7s and three 9s are 14 tiles in melds, which leaves 51, a black
  // 13, as the one tile to finish with.
  const hand = [0, 1, 2, 3, 26, 27, 28, 29, 6, 19, 32, 8, 21, 34, 51];
  const state = OKEY_ENGINE.view({ ...start, hands: [hand, ...start.hands.slice(1)] }, 0);
  expect(finishingTiles(state, 0)).toEqual([51]);
  expect(finishingTiles({ ...state, phase: 'draw' }, 0)).toEqual([]);
  // It is player 0's turn, so player 1 gets an empty list.
  expect(finishingTiles(state, 1)).toEqual([]);
});
