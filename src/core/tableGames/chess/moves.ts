/*
 * Generates chess moves and plays them on a flat board of 64 squares, where square 0 is a corner
 * of white's home row and white's pawns move towards higher numbers. Moves are first collected by
 * how the pieces go, then each is played on a copy of the board and kept when the mover's own king
 * isn't attacked there. Playing a move returns a new position and leaves the old one untouched, so
 * candidates can be tried without undoing anything. Castling rights and the en passant square
 * travel inside the position, because the board alone can't tell them.
 */
import * as v from 'valibot';
import { countedFrom0 } from '../tableEngine';
import { type ChessBoard, type ChessPiece, isSquareAttacked, isWhite, PIECE_RAYS } from './board';

const PROMOTIONS = ['q', 'r', 'b', 'n'] as const;

const square = countedFrom0(64, 'square');
export const chessMove = v.object(
  { from: square, to: square, promotion: v.nullish(v.picklist(PROMOTIONS, 'no such promotion')) },
  'unknown move',
);
export type ChessMove = v.InferOutput<typeof chessMove>;

export interface ChessPosition {
  board: ChessBoard;
  /** 0 is white. */
  side: number;
  /** Letters of the castling rights still held, out of `KQkq`. */
  castling: string;
  /** The square that a pawn just passed over. */
  ep: number | null;
}

/** What is lost when something leaves or reaches a corner or a king's square. */
const RIGHTS_LOST: Record<number, string> = { 0: 'Q', 4: 'KQ', 7: 'K', 56: 'q', 60: 'kq', 63: 'k' };

/**
 * Squares in `free` must be empty and those in `safe` must not be attacked. They differ on the
 * long side: for a king on 4, `free` is 1, 2, 3 but `safe` is 4, 3, 2, so an attack on 1 doesn't
 * forbid castling.
 */
interface CastlingWay {
  right: string;
  to: number;
  rook: number;
  free: number[];
  safe: number[];
}

const castlingWays = (king: number, short: string, long: string): CastlingWay[] => [
  {
    right: short,
    to: king + 2,
    rook: king + 3,
    free: [king + 1, king + 2],
    safe: [king, king + 1, king + 2],
  },
  {
    right: long,
    to: king - 2,
    rook: king - 4,
    free: [king - 3, king - 2, king - 1],
    safe: [king, king - 1, king - 2],
  },
];
const CASTLING: Record<number, CastlingWay[]> = {
  4: castlingWays(4, 'K', 'Q'),
  60: castlingWays(60, 'k', 'q'),
};

/** The side to move's, before asking whether its king would be taken. */
export function pseudoLegalMoves(position: ChessPosition, from: number): ChessMove[] {
  const { board, side } = position;
  const piece = board[from];
  if (!piece || isWhite(piece) !== (side === 0)) return [];
  const letter = piece.toLowerCase();
  if (letter === 'p') return pawnMoves(position, from);
  const moves: ChessMove[] = [];
  // A ray is followed until something stands in the way: an own piece ends it before its square is
  // added, an enemy piece right after.
  for (const ray of PIECE_RAYS[letter]?.[from] ?? []) {
    for (const to of ray) {
      const met = board[to];
      if (met && isWhite(met) === isWhite(piece)) break;
      moves.push({ from, to });
      if (met) break;
    }
  }
  if (letter === 'k') moves.push(...castlingMoves(position, piece, from));
  return moves;
}

function pawnMoves({ board, side, ep }: ChessPosition, from: number): ChessMove[] {
  const forward = side === 0 ? 8 : -8;
  const targets: number[] = [];
  if (!board[from + forward]) {
    targets.push(from + forward);
    // The double step is tested only once the single step is known to be free, so a pawn can't
    // jump: from 12 it needs both 20 and 28 empty.
    if (from >> 3 === (side === 0 ? 1 : 6) && !board[from + 2 * forward]) targets.push(from + 2 * forward);
  }
  for (const fileStep of [-1, 1]) {
    const file = (from % 8) + fileStep;
    // Without this check a capture would wrap round the edge: from 15, on the last file, a step of
    // +1 would give 24, on the first file.
    if (file < 0 || file > 7) continue;
    const to = from + forward + fileStep;
    const met = board[to];
    // An occupied square needs an enemy on it; an empty one is a target only if a pawn has just
    // passed over it.
    if (met ? isWhite(met) !== (side === 0) : to === ep) targets.push(to);
  }
  return targets.flatMap((to): ChessMove[] =>
    to >> 3 === 0 || to >> 3 === 7
      ? PROMOTIONS.map((promotion) => ({ from, to, promotion }))
      : [{ from, to }],
  );
}

/**
 * The right, the rook and the empty squares are checked before the attacks. As `safe` includes the
 * king's own square, a king in check can't castle.
 */
const castlingMoves = (
  { board, side, castling }: ChessPosition,
  king: ChessPiece,
  from: number,
): ChessMove[] =>
  from !== (side === 0 ? 4 : 60)
    ? []
    : (CASTLING[from] ?? [])
        .filter(
          ({ right, rook, free, safe }) =>
            castling.includes(right) &&
            board[rook] === (isWhite(king) ? 'R' : 'r') &&
            free.every((square) => !board[square]) &&
            safe.every((square) => !isSquareAttacked(board, square, side === 1)),
        )
        .map(({ to }) => ({ from, to }));

/** The position after a move, and what it took. */
export function makeChessMove(
  position: ChessPosition,
  { from, to, promotion }: ChessMove,
): ChessPosition & { taken: ChessPiece | null } {
  const { side, ep } = position;
  const board = [...position.board];
  const piece = board[from] as ChessPiece;
  const isPawn = piece.toLowerCase() === 'p';
  let taken = board[to] ?? null;
  // En passant is the one capture whose victim isn't on the target square. White going from 36 to
  // 43 takes the pawn on 35, which must be cleared separately.
  if (isPawn && to === ep && !taken) {
    const passed = side === 0 ? to - 8 : to + 8;
    taken = board[passed] ?? null;
    board[passed] = null;
  }
  board[to] = promotion ? (side === 0 ? promotion.toUpperCase() : promotion) : piece;
  board[from] = null;
  const castled = isCastling(piece, { from, to }) && CASTLING[from]?.find((way) => way.to === to);
  if (castled) {
    // The rook lands midway between the king's two squares: for 4 to 6 it goes from 7 to 5.
    board[(from + to) / 2] = board[castled.rook] ?? null;
    board[castled.rook] = null;
  }
  // Both ends count, since a right also goes when its rook is taken at home: a rook going from 7
  // to 63 loses `K` and `k`.
  const lost = (RIGHTS_LOST[from] ?? '') + (RIGHTS_LOST[to] ?? '');
  return {
    board,
    side: 1 - side,
    castling: lost
      ? [...position.castling].filter((right) => !lost.includes(right)).join('')
      : position.castling,
    ep: isPawn && Math.abs(to - from) === 16 ? (from + to) / 2 : null,
    taken,
  };
}

/**
 * Other king moves change the square number by 1, 7, 8 or 9, so a difference of 2 is enough to
 * tell castling.
 */
export const isCastling = (piece: ChessPiece | null | undefined, { from, to }: ChessMove): boolean =>
  piece?.toLowerCase() === 'k' && Math.abs(from - to) === 2;

const isKingSafe = (board: ChessBoard, side: number): boolean =>
  !isSquareAttacked(board, board.indexOf(side === 0 ? 'K' : 'k'), side === 1);

export const isInCheck = ({ board, side }: ChessPosition): boolean => !isKingSafe(board, side);

/**
 * The side is read from the old position, because the new one already has the opponent to move.
 */
const keepsKingSafe = (position: ChessPosition) => (move: ChessMove) =>
  isKingSafe(makeChessMove(position, move).board, position.side);

export const legalMovesFrom = (position: ChessPosition, from: number): ChessMove[] =>
  pseudoLegalMoves(position, from).filter(keepsKingSafe(position));

export const chessLegalMoves = (position: ChessPosition): ChessMove[] =>
  position.board.flatMap((_, from) => legalMovesFrom(position, from));

/**
 * Stops at the first legal move found, where `chessLegalMoves` would work out the whole list.
 */
export const hasLegalMove = (position: ChessPosition): boolean =>
  position.board.some((_, from) => pseudoLegalMoves(position, from).some(keepsKingSafe(position)));
