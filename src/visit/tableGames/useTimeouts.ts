import { useEffect, useRef } from 'react';
import { wait } from '@/core/state/wait';
import type { RoomTables } from '@/rooms/session/roomTables';
import { timeoutDue } from './timeoutDue';
import type { OwnMove } from './useOwnMove';
import type { TableActions } from './useTableActions';

const LOOK_EVERY_MS = 250;
const RETRY_MS = 2000;

/** Plays on, resigns or claims when somebody's time has run out: once for each turn, and again only if it failed. */
export function useTimeouts(
  games: RoomTables,
  tableId: number,
  actions: TableActions,
  own: Pick<OwnMove, 'applied'>,
): void {
  const { move, resign, claimTimeout } = actions;
  const latest = useRef(own);
  latest.current = own;
  useEffect(() => {
    /** The turn that was acted on. A rematch can have as many moves, but has another seed. */
    let claimed = '';
    async function look() {
      const replica = games.tables.get(tableId);
      const due = replica && timeoutDue(replica, performance.now() + games.clockOffset);
      if (!due) return;
      const { applied, engine, state } = replica;
      // A move that is still on its way was made in time: resigning right behind it would give the game up.
      if (due === 'own' && latest.current.applied > applied) return;
      const turn = `${replica.table.seed} ${applied}`;
      if (claimed === turn) return;
      claimed = turn;
      const played = due === 'own' && engine?.timeoutMove(state);
      const isDone = await (due === 'other' ? claimTimeout(applied) : played ? move(played) : resign());
      if (isDone) return;
      await wait(RETRY_MS);
      if (claimed === turn) claimed = '';
    }
    const timer = setInterval(() => void look(), LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, [games, tableId, move, resign, claimTimeout]);
}
