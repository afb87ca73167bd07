import { useState } from 'react';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { TableMoveRecord } from '@/core/wire/lounge';

export interface OwnMove {
  /** The game as it looks here: with the own move, which the server still has to send back. */
  view: unknown;
  /** How many moves are in `view`. */
  applied: number;
  canMove: boolean;
  play(move: TableMoveRecord): void;
}

/** Shows the own move at once, and takes it back when it is refused. */
export function useOwnMove(
  replica: TableReplica | undefined,
  send: (move: TableMoveRecord) => Promise<boolean>,
): OwnMove {
  const [ahead, setAhead] = useState<{ of: unknown; view: unknown } | null>(null);
  // As soon as the real game goes on, it holds.
  const isAhead = !!replica && ahead !== null && ahead.of === replica.state;

  async function play(move: TableMoveRecord) {
    const view = viewAfter(replica, move);
    if (replica && view) setAhead({ of: replica.state, view });
    if (!(await send(move))) setAhead(null);
  }
  return {
    view: isAhead ? ahead.view : (replica?.view ?? null),
    applied: (replica?.applied ?? 0) + (isAhead ? 1 : 0),
    canMove: !!replica?.myTurn && !isAhead,
    play: (move) => void play(move),
  };
}

/** Null for a move that the rules refuse: sending it tells why. */
function viewAfter(replica: TableReplica | undefined, move: TableMoveRecord): unknown {
  const { engine, state, myPlayerIndex: me = null } = replica ?? {};
  if (!engine || me === null) return null;
  try {
    return engine.view(engine.apply(state, me, move), me);
  } catch {
    return null;
  }
}
