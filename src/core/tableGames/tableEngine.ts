import * as v from 'valibot';
import type { TableGameId, TableMoveRecord, TableResult } from '@/core/wire/lounge';

interface TableGameStart {
  seed: number;
  players: number;
}

/**
 * The rules of one game. Everybody at the table replays the same moves with them, and so does the server: all members
 * are pure, and a state is plain data that is never changed.
 */
export interface TableEngine<State = unknown, Move = TableMoveRecord> {
  id: TableGameId;
  title: string;
  playerCounts: readonly number[];
  /** What a move is made of. Its refusals are worded like those of `apply`. */
  moveShape: v.GenericSchema<unknown, Move>;
  init(start: TableGameStart): State;
  /** Whose move it is, or null once the game is over. */
  turn(state: State): number | null;
  /** In a fixed order, because time-outs play the first. */
  legalMoves(state: State): Move[];
  /** Throws `IllegalMove`. What came from elsewhere passes `readMove` first. */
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

/** A move as it came from elsewhere: its own fields and nothing else, or an `IllegalMove`. */
export function readMove<Move>(
  { moveShape }: Pick<TableEngine<never, Move>, 'moveShape'>,
  given: unknown,
): Move {
  const { success, output, issues } = v.safeParse(moveShape, given, { abortEarly: true });
  if (!success) throw new IllegalMove(issues[0].message);
  return output;
}

/** A field of a move that counts squares, points, tiles or melds. */
export const countedFrom0 = (count: number, what: string) => {
  const message = ({ received }: { received: string }) => `no ${what} ${received.slice(0, 20)}`;
  return v.pipe(
    v.number(message),
    v.integer(message),
    v.minValue(0, message),
    v.maxValue(count - 1, message),
    // Negative zero counts as zero, and would still be told apart from it later.
    v.transform((value) => value + 0),
  );
};
