import { useEffect, useMemo, useState } from 'react';
import type { TableGameId, TableMoveRecord, TableSpeed } from '@/core/wire/lounge';
import type { RoomTables } from '@/rooms/session/roomTables';

const NOT_LOADED = 'Table games could not load. Check the room connection and try again.';

/** What can be done at a table. The last thing that went wrong stays in `error` until something goes well. */
export function useTableActions(games: RoomTables, tableId: number, isLoaded: boolean) {
  const [error, setError] = useState('');

  const actions = useMemo(() => {
    /** Tells whether it was done. */
    async function run(task: Promise<void>, failure = 'Table action failed.'): Promise<boolean> {
      try {
        await task;
        setError('');
        return true;
      } catch (reason) {
        setError((reason instanceof Error && reason.message) || failure);
        return false;
      }
    }
    let deciding: Promise<boolean> | undefined;
    /** One at a time: pressed again before the answer, it would be for the next game at this table. */
    const decide = (task: () => Promise<void>) => {
      deciding ??= run(task()).finally(() => {
        deciding = undefined;
      });
      return deciding;
    };
    /** What somebody still did in a game that has ended meanwhile has not failed: they see how it ended. */
    async function inGame(task: Promise<void>): Promise<void> {
      try {
        await task;
      } catch (reason) {
        if (games.tables.get(tableId)?.table.status !== 'finished') throw reason;
      }
    }
    async function load() {
      await games.resyncTables();
      if (!games.tables.has(tableId)) throw new Error(NOT_LOADED);
    }
    return {
      load: () => run(load(), 'Table games could not load.'),
      move: (move: TableMoveRecord) => run(inGame(games.tableMove(tableId, move))),
      setUp: (game: TableGameId, speed: TableSpeed, ranked: boolean) =>
        decide(() => games.setupTable(tableId, game, speed, ranked)),
      close: () => decide(() => games.closeTable(tableId)),
      resign: () => decide(() => inGame(games.resign(tableId))),
      claimTimeout: (applied: number) => run(inGame(games.timeout(tableId, applied))),
    };
  }, [games, tableId]);

  useEffect(() => {
    if (!isLoaded) void actions.load();
  }, [isLoaded, actions]);

  return { ...actions, error };
}

export type TableActions = ReturnType<typeof useTableActions>;
