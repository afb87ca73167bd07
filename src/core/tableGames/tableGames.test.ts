// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { mulberry32 } from '@/core/mulberry32';
import type { GameTable, TableGameId, TableMoved, TableMoveRecord } from '@/core/wire/lounge';
import { rollDice } from './backgammon/backgammon';
import { movesForDie } from './backgammon/checkers';
import { DRAUGHTS_ENGINE, draughtsTurns } from './draughts/draughts';
import type { DraughtsBoard } from './draughts/draughtsGame';
import { turkishDraughtsTurns } from './draughts/turkishDraughts';
import { findFinishingMelds, isPairsHand } from './okey/finishing';
import { evaluateMeld } from './okey/melds';
import { OKEY101_ENGINE, type Okey101State } from './okey/okey101';
import { dealTiles } from './okey/tiles';
import { readMove, type TableEngine } from './tableEngine';
import { engineForGame, TABLE_GAME_ORDER } from './tableGames';
import { TableReplica } from './tableReplica';

const table = (change: Partial<GameTable> = {}): GameTable => ({
  tableId: 0,
  revision: 1,
  serverTime: '2026-01-01T00:00:00Z',
  seed: 7,
  game: 'chess',
  status: 'playing',
  players: 2,
  playerUserIds: ['ADA', 'ben', 'cleo', 'dan'].slice(0, change.players ?? 2),
  playerSeats: [0, 1, 2, 3],
  moves: [],
  nextSeat: 0,
  turnStartedAt: '2026-01-01T00:00:00Z',
  moveSeconds: 30,
  result: null,
  ranked: false,
  ...change,
});

const board = (pieces: Record<number, number>): DraughtsBoard =>
  Array.from({ length: 64 }, (_, square) => pieces[square] ?? 0);

describe('table games', () => {
  it.each(TABLE_GAME_ORDER)('%s comes to an end that all players and a late-comer see alike', (game) => {
    const engine = engineForGame(game);
    if (!engine) throw new Error('no engine');
    const players = engine.playerCounts[0] as 2 | 4;
    for (const seed of [1, 2, 3]) {
      const start = table({ game, players, seed });
      const replicas = start.playerUserIds.map((id) => new TableReplica(start, id.toLowerCase()));
      const random = mulberry32(seed);
      for (let index = 0; replicas[0]?.turn != null && index < 3000; index++) {
        const mover = replicas[replicas[0].turn] as TableReplica;
        // The board offers moves from what the player may see.
        const moves = engine.legalMoves(mover.view);
        const move =
          moves[Math.floor(random() * moves.length)] ?? (engine.timeoutMove(mover.state) as TableMoveRecord);
        expect(() => engine.apply(mover.view, mover.myPlayerIndex as number, move)).not.toThrow();
        const { expectedIndex, ...prepared } = mover.prepare(move);
        const event = {
          ...prepared,
          index: expectedIndex,
          seat: mover.myPlayerIndex,
          tableId: 0,
          serverTime: '',
        };
        for (const replica of replicas) expect(replica.receive(event as TableMoved)).toBe('ok');
      }
      const [first] = replicas as [TableReplica];
      expect(first.result, `seed ${seed}`).not.toBeNull();
      const late = new TableReplica(first.table, 'eve');
      expect(late.state).toEqual(first.state);
      expect(late.applied).toBe(first.table.moves.length);
    }
  });

  it('a replica ignores known moves, and asks for the table again after a gap or a wrong next player', () => {
    const event = {
      tableId: 0,
      index: 0,
      seat: 0,
      move: { from: 12, to: 28 },
      nextSeat: 1,
      outcome: null,
      serverTime: '',
    };
    const replica = new TableReplica(table(), 'ben');
    expect(() => replica.prepare({ from: 52, to: 36 })).toThrow('It is not your turn.');
    expect(replica.receive(event)).toBe('ok');
    expect(replica.receive(event)).toBe('stale');
    expect(replica.receive({ ...event, index: 5 })).toBe('resync');
    expect(replica.turn).toBeNull();
    expect(new TableReplica(table(), 'ben').receive({ ...event, nextSeat: 0 })).toBe('resync');
    // Whoever says so has not won by it.
    const honest = new TableReplica(table(), 'ben');
    honest.receive({ ...event, outcome: { kind: 'win', winner: 0, reason: 'checkmate' } });
    expect(honest.result).toBeNull();
  });
});

it.each<[TableGameId, string, object | null, string | object]>([
  ['chess', 'a square in text', { from: '8', to: '88' }, 'no square "8"'],
  ['chess', 'a square between two', { from: 8.5, to: 16 }, 'no square 8.5'],
  ['chess', 'nothing', null, 'unknown move'],
  ['chess', 'more than a move', { from: -0, to: 16, x: [[]] }, { from: 0, to: 16 }],
  ['draughts', 'a way that is none', { path: '40' }, 'unknown move'],
  ['backgammon', 'a point off the board', { from: 24, to: 'off' }, 'no such point'],
  ['okey', 'a tile from nowhere', { type: 'draw', from: 'hand' }, 'bad source'],
  ['okey', 'a move of the other game', { type: 'openMelds', melds: [[1, 2, 3]] }, 'unknown move'],
  ['okey101', 'a meld in text', { type: 'addToMeld', meld: '5', tile: 1, position: 'end' }, 'no meld "5"'],
  ['okey101', 'no melds', { type: 'openMelds', melds: [] }, 'no melds'],
])('%s: %s is read as what it is', (game, _, given, read) => {
  const reading = () => readMove(engineForGame(game) as TableEngine, given);
  if (typeof read === 'string') expect(reading).toThrow(`Illegal move: ${read}`);
  else expect(reading()).toEqual(read);
});

describe('draughts', () => {
  const count = (position: DraughtsBoard, player: number, depth: number): number => {
    const turns = draughtsTurns(position, player);
    return depth === 1
      ? turns.length
      : turns.reduce((sum, turn) => sum + count(turn.board, 1 - player, depth - 1), 0);
  };

  it('knows as many turns as are published', () => {
    const start = DRAUGHTS_ENGINE.init({ seed: 0, players: 2 }).board;
    expect([1, 2, 3, 4, 5, 6].map((depth) => count(start, 0, depth))).toEqual([
      7, 49, 302, 1469, 7361, 36768,
    ]);
  });

  it('a Turkish man takes the longest way and goes on as a king', () => {
    const turns = turkishDraughtsTurns(board({ 16: 1, 8: 3, 3: 3, 60: 1, 52: 3 }), 0);
    expect(turns.map(({ path }) => path)).toEqual([
      [16, 0, 4],
      [16, 0, 5],
      [16, 0, 6],
      [16, 0, 7],
    ]);
    expect(turns[0]?.board[4]).toBe(2);
  });
});

describe('backgammon', () => {
  it('rolls what the seed says', () => {
    expect([0, 1, 2, 3].map((n) => rollDice(0, n))).toEqual([
      [4, 3],
      [6, 4],
      [2, 3],
      [5, 5, 5, 5],
    ]);
    expect([0, 1, 2, 3].map((n) => rollDice(42, n))).toEqual([
      [2, 1],
      [5, 4],
      [3, 3, 3, 3],
      [4, 2],
    ]);
  });

  it('bears off with a larger die from the farthest point only, and enters before all else', () => {
    const home = Array.from({ length: 24 }, (_, point) => (point === 1 || point === 3 ? 2 : 0));
    expect(movesForDie({ points: home, bar: [0, 0], off: [11, 0] }, 0, 6)).toEqual([{ from: 3, to: 'off' }]);
    expect(movesForDie({ points: home, bar: [1, 0], off: [10, 0] }, 0, 6)).toEqual([{ from: 'bar', to: 18 }]);
  });
});

describe('tiles', () => {
  const joker = { color: 1, number: 3 };

  it('are dealt as the seed says', () => {
    const { indicator, hands, pile } = dealTiles(1, [15, 14, 14, 14]);
    expect(indicator).toBe(66);
    expect(hands[0]).toEqual([20, 6, 102, 50, 97, 65, 80, 74, 104, 67, 91, 18, 60, 63, 58]);
    expect([pile[0], pile.length]).toEqual([36, 48]);
  });

  it.each<[string, number[], object | null]>([
    ['a run', [2, 3, 4], { kind: 'run', points: 12 }],
    ['a run backwards', [4, 3, 2], null],
    ['four colours', [6, 19, 32, 45], { kind: 'group', points: 28 }],
    ['twins in a group', [6, 58, 19], null],
    ['an okey in a run', [2, 15, 4], { kind: 'run', points: 12 }],
    ['two okeys first', [15, 67, 4], { kind: 'run', points: 12 }],
    ['12, 13, 1', [11, 12, 0], null],
  ])('%s', (_, tiles, value) => {
    expect(evaluateMeld(tiles, joker)).toEqual(value);
  });

  it('finish as melds or as seven pairs', () => {
    const hand = [0, 1, 2, 3, 4, 6, 19, 32, 7, 8, 15, 10, 11, 12];
    const melds = findFinishingMelds(hand, joker);
    expect(melds?.flat().sort()).toEqual([...hand].sort());
    expect(melds?.every((meld) => evaluateMeld(meld, joker))).toBe(true);
    expect(findFinishingMelds([...hand.slice(1), 40], joker)).toBeNull();
    expect(isPairsHand([0, 52, 5, 57, 7, 59, 20, 72, 30, 82, 40, 92, 50, 15], joker)).toBe(true);
  });

  it('101 Okey opens with 101 points or five pairs, and counts what is left', () => {
    const start = OKEY101_ENGINE.init({ seed: 1, players: 4 }) as Okey101State;
    const holding = (tiles: number[], more: Partial<Okey101State> = {}): Okey101State => ({
      ...start,
      joker,
      hands: [tiles, [4, 15], [], [0]],
      ...more,
    });
    const lay = (state: Okey101State, ...melds: number[][]) =>
      OKEY101_ENGINE.apply(state, 0, { type: 'openMelds', melds });
    const tens = [9, 22, 35, 48];
    const others = [61, 74, 87, 100];
    expect(() => lay(holding([...tens, ...others, 1]), tens, others)).toThrow(
      'opening needs 101 points, got 80',
    );
    expect(() => lay(holding([0, 52, 1]), [0, 52])).toThrow('need 5 pairs to open');

    const opened = holding([3, 5, 8], { opened: [true, false, false, false], table: [[2, 15, 4]] });
    expect(() => lay(holding([9, 10, 11], { opened: opened.opened }), [9, 10, 11])).toThrow(
      'must keep a tile',
    );
    const swap = (withTile: number) =>
      OKEY101_ENGINE.apply(opened, 0, { type: 'swapJoker', meld: 0, jokerTile: 15, withTile });
    expect(swap(3).hands[0]).toEqual([5, 8, 15]);
    expect(() => swap(5)).toThrow('tile is not what the joker represents');
    // A joker for its twin could be swapped for ever, with new time for each move.
    opened.hands = [[67, 8], [], [], []];
    expect(() => swap(67)).toThrow('tile is not what the joker represents');

    const end = OKEY101_ENGINE.apply(holding([8]), 0, { type: 'discard', tile: 8 });
    expect(end.penalties).toEqual([0, 5 + 30 + 101, 101, 102]);
    expect(end.result).toMatchObject({ kind: 'ranking', order: [0, 2, 3, 1] });
  });
});
