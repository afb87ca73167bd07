import type { TableGameId, TableSpeed } from '@/core/wire/lounge';
import { BACKGAMMON_ENGINE } from './backgammon/backgammon';
import { CHESS_ENGINE } from './chess/chess';
import { DRAUGHTS_ENGINE } from './draughts/draughts';
import { TURKISH_DRAUGHTS_ENGINE } from './draughts/turkishDraughts';
import { OKEY_ENGINE } from './okey/okey';
import { OKEY101_ENGINE } from './okey/okey101';
import type { TableEngine } from './tableEngine';

/** All games, in the order in which they are offered. */
const ENGINES: readonly TableEngine[] = [
  OKEY_ENGINE,
  OKEY101_ENGINE,
  CHESS_ENGINE,
  TURKISH_DRAUGHTS_ENGINE,
  DRAUGHTS_ENGINE,
  BACKGAMMON_ENGINE,
] as TableEngine[];

export const TABLE_GAME_ORDER: readonly TableGameId[] = ENGINES.map(({ id }) => id);

/** Seconds for each turn. */
export const MOVE_TIME_SECONDS: Record<TableSpeed, number> = { fast: 15, normal: 30, slow: 60 };

/** For so long after the end of a turn only its player may act: their page makes the move for them. */
export const TABLE_TIMEOUT_GRACE_MS = 4000;

export const engineForGame = (id: string | null | undefined): TableEngine | undefined =>
  ENGINES.find((engine) => engine.id === id);

export const gameTitle = (id: string | null | undefined): string => engineForGame(id)?.title ?? 'Game';
