import { useRef, useState } from 'react';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { TableMoveRecord } from '@/core/wire/lounge';

export interface OwnMove {
  /** The game as it looks here: with the own moves, which the server still has to send back. */
  view: unknown;
  /** How many moves are in `view`. */
  applied: number;
  canMove: boolean;
  play(move: TableMoveRecord): void;
}

/** The game after the last own move. */
interface Ahead {
  seed: number;
  applied: number;
  state: unknown;
  view: unknown;
}

/**
 * Shows own moves at once, and takes them back when one is refused. Whoever has several in a turn need not wait for
 * the server in between: it gets them one after another.
 */
export function useOwnMove(
  replica: TableReplica | undefined,
  send: (move: TableMoveRecord) => Promise<boolean>,
): OwnMove {
  const [played, setPlayed] = useState<Ahead | null>(null);
  const latest = useRef(replica);
  latest.current = replica;
  const sent = useRef<Promise<unknown>>(Promise.resolve());
  // It also holds when the server has sent all back: another view would drop what the player has picked up since.
  // A table that is set up anew keeps the seed of its last game, but has no state.
  const isAhead =
    !!replica?.state && played?.seed === replica.table.seed && replica.applied <= played.applied;
  const ahead = isAhead ? played : null;
  const applied = ahead?.applied ?? replica?.applied ?? 0;

  async function play(move: TableMoveRecord) {
    const next = replica && afterMove(replica, ahead?.state ?? replica.state, move);
    if (next) setPlayed({ ...next, seed: replica.table.seed, applied: applied + 1 });
    // Meant for this position, and for no other that may have come about meanwhile.
    const sending = sent.current.then(() => latest.current?.applied === applied && send(move));
    sent.current = sending;
    if (!(await sending)) setPlayed(null);
  }
  return {
    view: ahead?.view ?? replica?.view ?? null,
    applied,
    canMove: !!replica && (ahead ? isOwnTurn(replica, ahead.state) : replica.myTurn),
    play: (move) => void play(move),
  };
}

const isOwnTurn = ({ engine, table, myPlayerIndex }: TableReplica, state: unknown): boolean =>
  table.status === 'playing' && myPlayerIndex !== null && engine?.turn(state) === myPlayerIndex;

/** Null for a move that the rules refuse: sending it tells why. */
function afterMove({ engine, myPlayerIndex: me }: TableReplica, before: unknown, move: TableMoveRecord) {
  if (!engine || me === null) return null;
  try {
    const state = engine.apply(before, me, move);
    return { state, view: engine.view(state, me) };
  } catch {
    return null;
  }
}
