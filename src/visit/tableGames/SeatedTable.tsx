/*
 * Runs the table that the person sits at, and decides what lies over the room: the panel and
 * tiles, or just a label while they look around. The session's replica of the table goes through
 * the hooks for moves, focus, board, sounds and timeouts, and then to the views. Two local flags,
 * together with the store's television flag, choose among those views. The hooks are called before
 * the early returns, so they go on in each of these modes.
 */
import { Armchair, PanelLeft } from 'lucide-react';
import { Activity, useEffect, useState } from 'react';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { lazyPanel } from '@/core/ui/lazyPanel';
import { keysToRoom } from '../controls/keysToRoom';
import type { VisitPanelProps } from '../panels';
import { useVisitStore } from '../visitStore';
import { FloatingLabel } from './FloatingLabel';
import { isTileGame } from './okey/okeyViews';
import styles from './SeatedTable.module.css';
import { TablePanel } from './TablePanel';
import { TurnNote } from './TurnNote';
import { tablePlayers } from './tablePlayers';
import { useBoard } from './useBoard';
import { useOwnMove } from './useOwnMove';
import { useTableActions } from './useTableActions';
import { useTableFocus } from './useTableFocus';
import { useTableSounds } from './useTableSounds';
import { useTimeouts } from './useTimeouts';

const OkeyGame = lazyPanel(() => import('./okey/OkeyGame').then((module) => module.OkeyGame));

interface SeatedTableProps extends VisitPanelProps {
  layout: RoomTableLayout;
  /**
   * Counts from 0, while people count from 1: id 0 is shown as "Table 1".
   */
  tableId: number;
  /** Where the person sits. */
  seat: number;
}

/** The table that the person sits at, for as long as they do. */
export function SeatedTable({ session, scene, usersById, layout, tableId, seat }: SeatedTableProps) {
  // The value itself isn't used. The session's onTables raises this count, and the render that
  // follows reads the replica anew from games.tables.
  useVisitStore((state) => state.tablesVersion);
  const tvFocused = useVisitStore((state) => state.tvFocused);
  const [isInRoom, setInRoom] = useState(false);
  const [hasPanel, setHasPanel] = useState(true);
  const { games } = session;
  const replica = games.tables.get(tableId);
  const actions = useTableActions(games, tableId, !!replica);
  const own = useOwnMove(replica, actions.move);
  const players = tablePlayers(replica, usersById, session.userId);

  // Tiles need the person's own view as well as a tile game, so without that view there is just
  // the panel.
  const hasTiles = !!replica && !!own.view && isTileGame(replica.table.game);

  // While the person looks around, this hook gets no scene; useBoard below keeps the scene and
  // learns of the change by isCovered.
  useTableFocus({ scene: isInRoom ? null : scene, layout, seat, hasPanel });
  useBoard({ scene, layout, replica, own, isCovered: !isInRoom });
  useTableSounds(scene, replica, own);
  useTimeouts(games, tableId, actions, own);
  useEffect(() => {
    // What is hidden takes the focus along, and outside the room, Escape does nothing.
    if (tvFocused && !document.activeElement?.getClientRects().length) keysToRoom();
  }, [tvFocused]);

  // The separate note stands in where neither the panel nor the tiles are to be seen. With the
  // panel hidden at a game without tiles, both flags are false and the note appears; with tiles it
  // stays away. Looking around or watching television brings it up in either case.
  const isTurnShown = !isInRoom && !tvFocused && (hasPanel || hasTiles);
  const turnNote = replica && !isTurnShown && <TurnNote games={games} replica={replica} players={players} />;

  // This branch leaves out the panel and the tiles altogether, so their local state is lost,
  // unlike under the television, where Activity hides them and keeps it. What must outlast a look
  // around the room belongs in this component or in the store.
  if (isInRoom) {
    if (tvFocused) return turnNote;
    const goBack = () => {
      setInRoom(false);
      // The panel opens again on the way back, even if it was hidden before.
      setHasPanel(true);
    };
    return (
      <>
        {turnNote}
        <FloatingLabel
          scene={scene}
          layout={layout}
          table={replica?.table}
          number={tableId + 1}
          onBack={goBack}
        />
      </>
    );
  }
  // The seed is the key of the tile game, so a new seed starts it with fresh local state. With the
  // panel hidden, its error line is gone too, which is why the error then gets a note of its own.
  return (
    <>
      {turnNote}
      {/* Away while the person watches television, with all that they have begun. */}
      <Activity mode={tvFocused ? 'hidden' : 'visible'}>
        {hasTiles && <OkeyGame key={replica.table.seed} {...{ games, replica, own, players, hasPanel }} />}
        {hasPanel ? (
          <TablePanel
            games={games}
            replica={replica}
            number={tableId + 1}
            layout={layout}
            players={players}
            usersById={usersById}
            actions={actions}
            onTakeSeat={(wanted) => scene?.changeSeat(wanted)}
            onLeave={() => scene?.sitOrStand()}
            onHide={() => setHasPanel(false)}
          />
        ) : (
          actions.error && <ErrorNote className={styles.error}>{actions.error}</ErrorNote>
        )}
        <div
          className={cx(
            styles.views,
            hasTiles && styles.overTiles,
            replica && games.ownGame === replica && styles.playing,
          )}
        >
          <Button
            size="s"
            variant="quiet"
            title="Back to room"
            data-testid="back-to-room"
            onClick={() => setInRoom(true)}
          >
            <Armchair className="s" aria-hidden />
            <span>Back to room</span>
          </Button>
          <Button
            size="s"
            variant="quiet"
            className={hasPanel ? styles.on : undefined}
            title="Table panel"
            aria-pressed={hasPanel}
            data-testid="table-panel-toggle"
            onClick={() => setHasPanel(!hasPanel)}
          >
            <PanelLeft className="s" aria-hidden />
            <span>Table panel</span>
          </Button>
        </div>
      </Activity>
    </>
  );
}
