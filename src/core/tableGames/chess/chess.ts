/*
 * Runs a chess game on top of the move rules: it checks a player's move, plays it, and keeps the
 * clocks, captures and history. A new game and each move both pass through `finishChessPosition`,
 * which counts the position, looks for check and then settles the result, in that order. A result
 * that is not null ends the game: there is no turn and there are no moves then, and `applyChess`
 * throws.
 */
import type { TableResult } from '@/core/wire/lounge';
import { IllegalMove, type TableEngine } from '../tableEngine';
import type { ChessPiece } from './board';
import {
  type ChessMove,
  type ChessPosition,
  chessLegalMoves,
  chessMove,
  hasLegalMove,
  isInCheck,
  legalMovesFrom,
  makeChessMove,
} from './moves';
import { sanForMove } from './san';

export const CHESS_START_FEN = 'rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1';

/**
 * Fifty moves by each side.
 */
const HALF_MOVES_TO_DRAW = 100;

export interface ChessState extends ChessPosition {
  /** Half-moves since something was taken or a pawn moved. */
  halfmove: number;
  fullmove: number;
  lastMove: ChessMove | null;
  /** What white took, and what black took. */
  captured: [ChessPiece[], ChessPiece[]];
  /** All moves in standard notation. */
  history: string[];
  /** How often each position stood since the last move that can't be undone. */
  seen: Record<string, number>;
  check: boolean;
  result: TableResult | null;
}

/** Equal for positions in which the same moves are possible. */
export function chessPositionKey(position: ChessPosition): string {
  // The square behind a pawn that has just gone two steps counts only if a pawn can legally take
  // there. Otherwise the same position would get two keys, and a repetition would be missed.
  const { board, side, castling, ep } = position;
  const canPass =
    ep !== null &&
    [ep - 9, ep - 7, ep + 7, ep + 9].some(
      (from) =>
        board[from]?.toLowerCase() === 'p' && legalMovesFrom(position, from).some((move) => move.to === ep),
    );
  return board.map((piece) => piece ?? '.').join('') + side + castling + (canPass ? ep : '-');
}

function insufficientMaterial({ board }: ChessPosition): boolean {
  const others = board.flatMap((piece, square) =>
    piece && piece.toLowerCase() !== 'k' ? [{ letter: piece.toLowerCase(), square }] : [],
  );
  // One pawn, rook or queen is enough to go on.
  if (others.some(({ letter }) => 'prq'.includes(letter))) return false;
  // File plus rank, odd or even, gives the shade: c1 is square 2 and f4 is 29, so (0 + 2) % 2 and
  // (3 + 29) % 2 are both 0, one shade.
  const shades = new Set(others.map(({ square }) => ((square >> 3) + square) % 2));
  // Bare kings or a single knight or bishop draw, and so do any number of bishops on one shade.
  // Two knights do not.
  return others.length < 2 || (others.every(({ letter }) => letter === 'b') && shades.size === 1);
}

function resultOf(state: Omit<ChessState, 'result'>, key: string): TableResult | null {
  const draw = (reason: string): TableResult => ({ kind: 'draw', reason });
  // This comes before the draws, so a mate on the hundredth quiet half-move still wins. The side
  // to move is the one that is mated.
  if (!hasLegalMove(state)) {
    return state.check ? { kind: 'win', winner: 1 - state.side, reason: 'checkmate' } : draw('stalemate');
  }
  if (insufficientMaterial(state)) return draw('insufficient material');
  if (state.halfmove >= HALF_MOVES_TO_DRAW) return draw('fifty-move rule');
  // The present position is already counted in `seen`, so 3 means that it stands for the third
  // time.
  if ((state.seen[key] ?? 0) >= 3) return draw('threefold repetition');
  return null;
}

/** Counts the position, and tells check and the end of the game. */
function finishChessPosition(state: Omit<ChessState, 'check' | 'result'>): ChessState {
  const key = chessPositionKey(state);
  const seen = { ...state.seen, [key]: (state.seen[key] ?? 0) + 1 };
  // `resultOf` reads `check` to tell mate from stalemate, so it has to be set before.
  const checked = { ...state, seen, check: isInCheck(state) };
  return { ...checked, result: resultOf(checked, key) };
}

export function parseFen(fen: string): ChessState {
  const [placement = '', side, castling = '-', ep = '-', halfmove = '0', fullmove = '1'] = fen
    .trim()
    .split(/\s+/);
  // The text begins with the eighth rank, while square 0 is a1, hence the reversal. A digit
  // becomes that many empty squares.
  const board = placement
    .split('/')
    .reverse()
    .flatMap((row) =>
      [...row].flatMap((sign) => (/\d/.test(sign) ? Array(Number(sign)).fill(null) : [sign])),
    );
  return finishChessPosition({
    board,
    side: side === 'b' ? 1 : 0,
    castling: castling === '-' ? '' : castling,
    ep: ep === '-' ? null : 'abcdefgh'.indexOf(ep.charAt(0)) + (Number(ep[1]) - 1) * 8,
    halfmove: Number(halfmove),
    fullmove: Number(fullmove),
    lastMove: null,
    captured: [[], []],
    history: [],
    seen: {},
  });
}

const movesOf = (state: ChessState, from: number): ChessMove[] =>
  state.result ? [] : legalMovesFrom(state, from);

function applyChess(state: ChessState, player: number, move: ChessMove): ChessState {
  if (state.result) throw new IllegalMove('game is over');
  if (player !== state.side) throw new IllegalMove('not your turn');
  // A promotion that is left out equals null, so ordinary moves match either way.
  const legal = movesOf(state, move.from).find(
    ({ to, promotion }) => to === move.to && (promotion ?? null) === (move.promotion ?? null),
  );
  if (!legal) throw new IllegalMove(JSON.stringify(move));
  // `taken` is split off, or it would be spread into the state with the position.
  const { taken, ...position } = makeChessMove(state, legal);
  // Earlier positions can't come back after a capture or a pawn move, so the quiet count and
  // `seen` start afresh. The piece is looked up on the board before the move, where it still
  // stands on `from`.
  const irreversible = taken !== null || state.board[legal.from]?.toLowerCase() === 'p';
  const [byWhite, byBlack] = state.captured;
  return finishChessPosition({
    ...position,
    halfmove: irreversible ? 0 : state.halfmove + 1,
    fullmove: state.fullmove + state.side,
    lastMove: { ...legal },
    captured: !taken
      ? state.captured
      : player === 0
        ? [[...byWhite, taken], byBlack]
        : [byWhite, [...byBlack, taken]],
    history: [...state.history, sanForMove(state, legal)],
    seen: irreversible ? {} : state.seen,
  });
}

export { movesOf as chessMovesFrom };

export const CHESS_ENGINE: TableEngine<ChessState, ChessMove> = {
  id: 'chess',
  title: 'Chess',
  playerCounts: [2],
  moveShape: chessMove,
  // The seed is not used: nothing in chess is left to chance.
  init: () => parseFen(CHESS_START_FEN),
  turn: ({ result, side }) => (result ? null : side),
  legalMoves: (state) => (state.result ? [] : chessLegalMoves(state)),
  apply: applyChess,
  result: ({ result }) => result,
  // Nothing is hidden, so the whole state is the view.
  view: (state) => state,
  timeoutMove: () => null,
};
