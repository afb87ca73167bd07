import { useEffect } from 'react';
import { type PageNotice, showOnPage, usePageNotices } from '@/core/notifications/pageNotices';
import { useRoomStore } from '@/core/rooms/roomStore';
import { tableOfSeat } from '@/core/rooms/tableLayouts';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import { keysToRoom } from '../controls/keysToRoom';
import type { TableGamesProps, VisitPanelProps } from '../panels';
import { GAME_GOES_ON } from '../stage/useOverlayKeys';
import { useVisitStore } from '../visitStore';
import { SeatedTable } from './SeatedTable';
import { TurnNote } from './TurnNote';
import { tablePlayers } from './tablePlayers';

/** The games of a room with tables: whoever sits down at one sees its board, and the panel that it is run from. */
export function TableGames({ tables, ...shared }: TableGamesProps) {
  // Who sits where; the session holds the same, and tells by these that it changed.
  useVisitStore((state) => state.people);
  const seat = shared.session.self?.seat ?? null;
  const tableId = tableOfSeat(tables, seat);
  const layout = tableId === null ? undefined : tables[tableId];
  return (
    <>
      {tableId !== null && seat !== null && layout && (
        <SeatedTable key={tableId} {...shared} layout={layout} tableId={tableId} seat={seat} />
      )}
      <LeftGame {...shared} tableId={tableId} />
    </>
  );
}

interface LeftGameProps extends VisitPanelProps {
  /** Where the person sits now; it may be at another table. */
  tableId: number | null;
}

/** The person's game, which goes on after they have got up from it. */
function LeftGame({ session, scene, usersById, tableId }: LeftGameProps) {
  useVisitStore((state) => state.tablesVersion);
  const { games, self, userId } = session;
  // Without them in the room, nobody knows yet where they sit.
  const waiting = [...games.tables.values()].find(({ table, myTurn }) => myTurn && table.tableId !== tableId);
  const replica = self && (waiting ?? games.ownGame);
  const isLeft = !!replica && replica.table.tableId !== tableId;
  const isTurn = !!replica?.myTurn;
  useEffect(() => {
    // Their clock runs, under the tablet, a call, the editor of their Den, or a window such as its dashboard.
    const isCovered = () =>
      useRoomStore.getState().tabletOpen ||
      callFillsWindow(useCallStore.getState()) ||
      session.decorating ||
      !!document.querySelector('.scrim');
    if (!isTurn) return;
    const { dismiss } = usePageNotices.getState();
    let notice: PageNotice | undefined;
    // In a quick game, the next turn comes before it would go by itself.
    const takeBack = () => {
      if (notice) dismiss(notice);
      notice = undefined;
    };
    const tell = () => {
      if (!isCovered()) return takeBack();
      if (notice) return;
      showOnPage({ title: 'Your turn', body: 'Your game goes on in the room.' });
      notice = usePageNotices.getState().notices.at(-1);
    };
    tell();
    // Also whoever takes up the tablet in the middle of their turn forgets it over what they read there.
    const stops = [useRoomStore.subscribe(tell), useCallStore.subscribe(tell)];
    return () => {
      for (const stop of stops) stop();
      takeBack();
    };
  }, [isTurn, session]);
  useEffect(() => {
    if (!isLeft) return;
    useVisitStore.setState({ status: GAME_GOES_ON });
    return () => useVisitStore.setState(({ status }) => (status === GAME_GOES_ON ? { status: '' } : {}));
  }, [isLeft]);

  if (!isLeft) return null;
  const chair = replica.table.playerSeats[replica.myPlayerIndex ?? -1];
  function goBack() {
    scene?.setScreenFocus(false);
    if (chair !== undefined) scene?.walkToSeat(chair);
    keysToRoom();
  }
  const players = tablePlayers(replica, usersById, userId);
  return <TurnNote games={games} replica={replica} players={players} onBack={goBack} />;
}
