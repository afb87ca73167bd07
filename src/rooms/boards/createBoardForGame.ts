import { draughtsMovesFrom } from '@/core/tableGames/draughts/draughts';
import { turkishDraughtsMovesFrom } from '@/core/tableGames/draughts/turkishDraughts';
import type { TableGameId } from '@/core/wire/lounge';
import { backgammonBoard } from './backgammon/backgammonBoard';
import { chessBoard } from './chess/chessBoard';
import { draughtsBoard } from './draughts/draughtsBoard';
import { type BoardController, createBoardController } from './kit/boardController';
import type { BoardLook } from './kit/boardKit';

/** The board that stands on a table for a game; the tile games have none. */
export function createBoardForGame(game: TableGameId, look?: BoardLook): BoardController | undefined {
  switch (game) {
    case 'chess':
      return createBoardController(game, chessBoard, look);
    case 'draughts':
      return createBoardController(game, draughtsBoard(draughtsMovesFrom), look);
    case 'turkish-draughts':
      return createBoardController(game, draughtsBoard(turkishDraughtsMovesFrom), look);
    case 'backgammon':
      return createBoardController(game, backgammonBoard, look);
    default:
      return undefined;
  }
}
