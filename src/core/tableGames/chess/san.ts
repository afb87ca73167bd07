/*
 * Turns a move into text from the position before it, then plays it to learn whether it took
 * something and whether it gives check or mate. The move must be legal and not yet played, as the
 * moving piece is looked up on its start square.
 */
import { type ChessPiece, squareName } from './board';
import {
  type ChessMove,
  type ChessPosition,
  hasLegalMove,
  isCastling,
  isInCheck,
  legalMovesFrom,
  makeChessMove,
} from './moves';

/** A legal move in standard notation, such as `Nbd2` or `exd8=Q+`. */
export function sanForMove(position: ChessPosition, move: ChessMove): string {
  const after = makeChessMove(position, move);
  // After the move the opponent is the side to move, so both questions are about the opponent's
  // king and replies.
  const mark = !isInCheck(after) ? '' : hasLegalMove(after) ? '+' : '#';
  return plainSan(position, move, after.taken !== null) + mark;
}

function plainSan(position: ChessPosition, move: ChessMove, takes: boolean): string {
  const { from, to, promotion } = move;
  const piece = position.board[from] as ChessPiece;
  const letter = piece.toUpperCase();
  if (isCastling(piece, move)) return to > from ? 'O-O' : 'O-O-O';
  const target = (takes ? 'x' : '') + squareName(to);
  if (letter !== 'P') return letter + whichOne(position, move) + target;
  const start = takes ? (squareName(from)[0] ?? '') : '';
  return start + target + (promotion ? `=${promotion.toUpperCase()}` : '');
}

/** Tells a piece from its like that could go there too. */
function whichOne(position: ChessPosition, { from, to }: ChessMove): string {
  const piece = position.board[from];
  // Legal moves are asked for, so a like piece that is pinned and can't go there causes no extra
  // letter.
  const others = position.board.flatMap((other, square) =>
    other === piece && square !== from && legalMovesFrom(position, square).some((move) => move.to === to)
      ? [square]
      : [],
  );
  const name = squareName(from);
  if (!others.length) return '';
  // The file is preferred, then the rank, then both: knights on b1 and f3 that both reach d2
  // differ by file, which gives `Nbd2`.
  if (others.every((square) => square % 8 !== from % 8)) return name.slice(0, 1);
  if (others.every((square) => square >> 3 !== from >> 3)) return name.slice(1);
  return name;
}
