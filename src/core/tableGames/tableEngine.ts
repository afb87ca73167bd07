import type { TableGameId, TableResult } from '@/core/wire/lounge';

interface TableGameStart {
  seed: number;
  players: number;
}

/**
 * The rules of one game. Everybody at the table replays the same moves with them, and so does the server: all members
 * are pure, and a state is plain data that is never changed.
 */
export interface TableEngine<State = unknown, Move = unknown> {
  id: TableGameId;
  title: string;
  playerCounts: readonly number[];
  init(start: TableGameStart): State;
  /** Whose move it is, or null once the game is over. */
  turn(state: State): number | null;
  /** In a fixed order, because time-outs play the first. */
  legalMoves(state: State): Move[];
  /** Throws `IllegalMove`, also for a `move` of any other shape. */
  apply(state: State, player: number, move: Move): State;
  result(state: State): TableResult | null;
  /** What that player may see. */
  view(state: State, player: number): State;
  /** Played for who runs out of time; null makes them resign. */
  timeoutMove(state: State): Move | null;
}

export class IllegalMove extends Error {
  constructor(why: string) {
    super(`Illegal move: ${why}`);
    this.name = 'IllegalMove';
  }
}
