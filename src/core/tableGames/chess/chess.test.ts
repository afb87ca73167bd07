// @vitest-environment node
import { describe, expect, it } from 'vitest';
import { CHESS_ENGINE, CHESS_START_FEN, type ChessState, parseFen } from './chess';
import { type ChessPosition, chessLegalMoves, makeChessMove } from './moves';

/**
 * Counts the lines of play that are exactly `depth` moves long. `depth` starts at 1.
 */
const countLines = (position: ChessPosition, depth: number): number => {
  const moves = chessLegalMoves(position);
  // At the last level the number of moves is the number of lines, so they need not be played.
  if (depth === 1) return moves.length;
  return moves.reduce((sum, move) => sum + countLines(makeChessMove(position, move), depth - 1), 0);
};

/**
 * `e2` gives 4 + 1 * 8 = 12. What follows the first two signs is ignored, so a whole move such as
 * `e2e4` gives its starting square.
 */
const square = (name: string) => 'abcdefgh'.indexOf(name.charAt(0)) + (Number(name[1]) - 1) * 8;

/** Plays moves written like `e2e4` or `e7e8q`. */
const play = (start: ChessState, ...moves: string[]): ChessState =>
  moves.reduce(
    (state, move) =>
      CHESS_ENGINE.apply(state, state.side, {
        from: square(move),
        to: square(move.slice(2)),
        promotion: (move[4] as 'q') ?? null,
      }),
    start,
  );

describe('chess', () => {
  // The first count is for one move, the next for two, and so on: from the start there are 20
  // first moves and 20 * 20 = 400 pairs.
  it.each([
    [CHESS_START_FEN, [20, 400, 8902]],
    ['r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq - 0 1', [48, 2039]],
    ['8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - - 0 1', [14, 191, 2812, 43238]],
    ['r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq - 0 1', [6, 264, 9467]],
    ['rnbq1k1r/pp1Pbppp/2p5/8/2B5/8/PPP1NnPP/RNBQK2R w KQ - 1 8', [44, 1486]],
  ])('knows as many moves as are published for %s', (fen, counts) => {
    expect(counts.map((_, n) => countLines(parseFen(fen), n + 1))).toEqual(counts);
  });

  // Each row has a name, a position, the moves to play, how the last of them is written, and the
  // result after it, which is null while the game goes on.
  it.each<[string, string, string[], string, object | null]>([
    [
      'a mate',
      CHESS_START_FEN,
      ['f2f3', 'e7e5', 'g2g4', 'd8h4'],
      'Qh4#',
      { kind: 'win', winner: 1, reason: 'checkmate' },
    ],
    ['a capture that promotes', '3r3k/4P3/8/8/8/8/8/K7 w - - 0 1', ['e7d8q'], 'exd8=Q+', null],
    ['one of two knights', '7k/8/8/8/8/5N2/7P/KN6 w - - 0 1', ['b1d2'], 'Nbd2', null],
    ['one of two rooks on a file', '7k/8/8/R7/8/8/8/R5K1 w - - 0 1', ['a1a3'], 'R1a3', null],
    ['one of three queens', '8/k7/8/8/4Q2Q/8/8/K6Q w - - 0 1', ['h4e1'], 'Qh4e1', null],
    ['castling', 'r3k3/8/8/8/8/8/8/4K2R w Kq - 0 1', ['e1g1', 'e8c8'], 'O-O-O', null],
    ['a stalemate', '7k/8/5KQ1/8/8/8/8/8 w - - 0 1', ['g6f7'], 'Qf7', { kind: 'draw', reason: 'stalemate' }],
    [
      'bishops of one shade',
      'k7/8/8/8/5b2/8/1n6/K1B5 w - - 0 1',
      ['a1b2'],
      'Kxb2',
      { kind: 'draw', reason: 'insufficient material' },
    ],
    [
      'the hundredth quiet move',
      '7k/8/8/8/8/8/8/K6R w - - 99 80',
      ['h1g1'],
      'Rg1',
      { kind: 'draw', reason: 'fifty-move rule' },
    ],
    [
      'the third time',
      CHESS_START_FEN,
      ['g1f3', 'g8f6', 'f3g1', 'f6g8', 'g1f3', 'g8f6', 'f3g1', 'f6g8'],
      'Ng8',
      { kind: 'draw', reason: 'threefold repetition' },
    ],
  ])('writes down and judges %s', (_, fen, moves, san, result) => {
    const end = play(parseFen(fen), ...moves);
    // Only the last move's notation is compared; the moves before it just lead there.
    expect(end.history.at(-1)).toBe(san);
    expect(end.result).toEqual(result);
  });

  it('refuses what is not allowed, and says why', () => {
    const start = CHESS_ENGINE.init({ seed: 1, players: 2 });
    // Black's e7 to e5 would be a good first move, but white is to play: the turn is checked
    // before the move.
    expect(() => CHESS_ENGINE.apply(start, 1, { from: 52, to: 36 })).toThrow('Illegal move: not your turn');
    // From e2 to e5 is three ranks, too far for a pawn.
    expect(() => CHESS_ENGINE.apply(start, 0, { from: 12, to: 36 })).toThrow(
      'Illegal move: {"from":12,"to":36}',
    );
    // A pawn that reaches the last rank must name its new piece, and `play` passes null when the
    // fifth letter is missing.
    expect(() => play(parseFen('7k/4P3/8/8/8/8/8/K7 w - - 0 1'), 'e7e8')).toThrow('Illegal move: ');
    // The right is gone with the rook, even when another one stands there later.
    expect(() => play(parseFen('r3k3/8/8/8/8/8/6b1/4K2R b K - 0 1'), 'g2h1', 'e1g1')).toThrow('Illegal move');
  });
});
