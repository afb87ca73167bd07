import { draughtsMovesFrom } from '@/core/tableGames/draughts/draughts';
import { turkishDraughtsMovesFrom } from '@/core/tableGames/draughts/turkishDraughts';
import type { TableGameId } from '@/core/wire/lounge';
import { backgammonBoard } from './backgammon/backgammonBoard';
import { chessBoard } from './chess/chessBoard';
import { draughtsBoard } from './draughts/draughtsBoard';
import { type BoardController, createBoardController } from './kit/boardController';
import type { BoardLook } from './kit/boardKit';
import { createOkeyTable } from './okey/okeyTable';

/** What stands on a table for a game. The tile games are only looked at there: they are played on the flat rack. */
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
    case 'okey':
    case 'okey101':
      return createOkeyTable(look);
    default:
      return undefined;
  }
}
