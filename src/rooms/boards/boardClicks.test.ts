// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { BACKGAMMON_ENGINE } from '@/core/tableGames/backgammon/backgammon';
import { parseFen } from '@/core/tableGames/chess/chess';
import { draughtsMovesFrom } from '@/core/tableGames/draughts/draughts';
import type { DraughtsState } from '@/core/tableGames/draughts/draughtsGame';
import { turkishDraughtsMovesFrom } from '@/core/tableGames/draughts/turkishDraughts';
import { backgammonPick } from './backgammon/backgammonClick';
import { chessClick } from './chess/chessClick';
import { type DraughtsMovesFrom, draughtsClick } from './draughts/draughtsClick';

const draughts = (pieces: Record<number, number>): DraughtsState => {
  const board = Array.from({ length: 64 }, (_, square) => pieces[square] ?? 0);
  return { board, turn: 0, quiet: 0, history: [], last: null, result: null };
};

describe('clicks on a board', () => {
  it('choose the piece that a pawn becomes', () => {
    const state = parseFen('8/P7/8/8/8/8/8/K1k5 w - - 0 1');
    const click = (...tags: (number | string)[]) =>
      tags.reduce<ReturnType<typeof chessClick>>(
        (last, tag) => chessClick(state, 0, last?.sel, tag),
        undefined,
      );
    expect(click(48, 56)?.sel?.promoting).toBe(56);
    expect(click(48, 56, 'n')?.move).toEqual({ from: 48, to: 56, promotion: 'n' });
    expect(click(48, 48, 56, 56, 'n')?.move).toEqual({ from: 48, to: 56, promotion: 'n' });
    expect(click(48, 56, 0)).toBeUndefined();
  });

  it('ask for the way when several captures end on one square', () => {
    const state = draughts({ 60: 2 });
    const ways = [
      [60, 42, 24],
      [60, 46, 24],
      [60, 46, 28],
    ].map((path) => ({ path }));
    const click = (...tags: number[]) =>
      tags.reduce<ReturnType<typeof draughtsClick>>(
        (last, tag) => draughtsClick(() => ways, state, 0, last?.sel, tag),
        undefined,
      );
    expect(click(60, 24)).toEqual({ sel: click(60)?.sel });
    expect(click(60, 28)?.move).toEqual({ path: [60, 46, 28] });
    expect(click(60, 42)?.move).toEqual({ path: [60, 42, 24] });
    expect(click(60, 46, 24)?.move).toEqual({ path: [60, 46, 24] });
  });

  const chess = (fen: string, tag: number) => chessClick(parseFen(fen), 0, undefined, tag);
  const men = (movesFrom: DraughtsMovesFrom, pieces: Record<number, number>, tag: number) =>
    draughtsClick(movesFrom, draughts(pieces), 0, undefined, tag);
  const checkers = (points: Record<number, number>, bar: number, tag: number) => {
    const start = BACKGAMMON_ENGINE.init({ seed: 1, players: 2 });
    const all = start.points.map((_, point) => points[point] ?? 0);
    return backgammonPick({ ...start, points: all, bar: [bar, 0], dice: [1, 2] }, 0, undefined, tag);
  };
  const jump = { 44: 1, 35: 3, 62: 1 };
  const jumps = { 40: 1, 32: 3, 16: 3, 47: 1, 39: 3 };
  it.each([
    ['a man, while another can capture', men(draughtsMovesFrom, jump, 62), 'You must capture'],
    ['an empty square', men(draughtsMovesFrom, jump, 0), undefined],
    ['the other player’s man', men(draughtsMovesFrom, jump, 35), undefined],
    ['a man without room', men(draughtsMovesFrom, { 62: 1, 55: 1, 53: 1 }, 62), undefined],
    [
      'a man that could take fewer',
      men(turkishDraughtsMovesFrom, jumps, 47),
      'You must capture with another piece',
    ],
    ['a pinned knight', chess('4r2k/8/8/8/8/8/4N3/4K3 w - - 0 1', 12), 'Your king would be in check'],
    ['a pawn that can’t help', chess('4r2k/8/8/8/8/8/P7/4K3 w - - 0 1', 8), 'You are in check'],
    ['a rook without room', chess('4k3/8/8/8/8/8/P7/RN2K3 w - - 0 1', 0), undefined],
    ['a checker, with one on the bar', checkers({ 5: 2 }, 1, 5), 'Your checker on the bar comes first'],
    [
      'a checker that would waste a die',
      checkers({ 20: 1, 12: 1, 18: -2, 17: -2, 10: -2 }, 0, 20),
      'You must use as many dice as you can',
    ],
    ['a checker whose way is closed', checkers({ 12: 1, 5: 1, 11: -2, 10: -2 }, 0, 12), undefined],
  ])('tell why the rules keep a piece in its place: %s', (_, click, refusal) => {
    expect(click?.refusal).toBe(refusal);
  });
});
