import { type ChessState, chessMovesFrom } from '@/core/tableGames/chess/chess';
import { type ChessMove, pseudoLegalMoves } from '@/core/tableGames/chess/moves';
import type { PickTag } from '@/rooms/three/pick';
import type { Click } from '../kit/boardController';

export interface ChessSelection {
  from: number;
  moves: readonly ChessMove[];
  /** The last-rank square for which the player is choosing a piece. */
  promoting?: number;
}

export function chessClick(
  view: ChessState,
  player: number,
  sel: ChessSelection | undefined,
  tag: PickTag,
): Click<ChessSelection, ChessMove> | undefined {
  if (view.result || view.side !== player) return undefined;
  if (sel?.promoting !== undefined) {
    // Many people click everything twice.
    if (tag === sel.promoting) return { sel };
    const move = sel.moves.find(({ to, promotion }) => to === sel.promoting && promotion === tag);
    return move && { move };
  }
  if (typeof tag !== 'number') return undefined;
  const move = sel?.moves.find(({ to }) => to === tag);
  if (sel && move) return move.promotion ? { sel: { ...sel, promoting: tag } } : { move };
  const piece = view.board[tag];
  if (!piece || (piece === piece.toUpperCase() ? 0 : 1) !== player) return undefined;
  const moves = chessMovesFrom(view, tag);
  if (moves.length) return { sel: { from: tag, moves } };
  if (!pseudoLegalMoves(view, tag).length) return undefined;
  return { refusal: view.check ? 'You are in check' : 'Your king would be in check' };
}
