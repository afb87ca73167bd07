// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { parseFen } from '@/core/tableGames/chess/chess';
import type { DraughtsState } from '@/core/tableGames/draughts/draughtsGame';
import { chessClick } from './chess/chessClick';
import { draughtsClick } from './draughts/draughtsClick';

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
    expect(click(48, 56, 0)).toBeUndefined();
  });

  it('ask for the way when several captures end on one square', () => {
    const board = Array.from({ length: 64 }, (_, square) => (square === 60 ? 2 : 0));
    const state: DraughtsState = { board, turn: 0, quiet: 0, history: [], last: null, result: null };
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
});
