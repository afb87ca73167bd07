/*
 * Frames the panel of one table and picks its content by how far the game has come. Without a
 * replica it offers to load the games; with one, the table's status leads to the waiting view, the
 * running game or the setup card. What the person does there goes back up through the actions and
 * callbacks in the props, and an error of those actions shows below whatever the content is.
 */
import { ArrowLeft } from 'lucide-react';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { gameTitle } from '@/core/tableGames/tableGames';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { IconButton } from '@/core/ui/IconButton';
import { settleTurned } from '@/core/ui/settleTurned';
import type { PersonSummary } from '@/core/wire/people';
import type { RoomTables } from '@/rooms/session/roomTables';
import { TableHud } from './TableHud';
import styles from './TablePanel.module.css';
import { TableSetupCard } from './TableSetupCard';
import { TableWaiting } from './TableWaiting';
import type { TablePlayer } from './tablePlayers';
import type { TableActions } from './useTableActions';

interface TablePanelProps {
  games: RoomTables;
  replica: TableReplica | undefined;
  /** As people count tables. */
  number: number;
  layout: RoomTableLayout;
  players: readonly TablePlayer[];
  usersById: ReadonlyMap<string, PersonSummary>;
  actions: TableActions;
  /**
   * Gets a seat of the room, not a player's index in the game. The panel only asks; the move
   * itself is left to the caller.
   */
  onTakeSeat: (seat: number) => void;
  onLeave: () => void;
  onHide: () => void;
}

/** Where a table's game is chosen, waited for, followed and ended. */
export function TablePanel(props: TablePanelProps) {
  const { replica, number, actions, onHide } = props;
  // One error serves loading and the other actions alike. Before there is a replica it takes the
  // place of the loading text, while the retry button stays in both cases.
  const { error, load } = actions;
  return (
    <section className={styles.panel} aria-label={`Table ${number} panel`} data-testid="table-panel">
      <header>
        <IconButton icon={<ArrowLeft />} label="Hide table panel" onClick={onHide} />
        <h2>Table {number}</h2>
        {replica?.table.game && <span className="dim">{gameTitle(replica.table.game)}</span>}
      </header>
      <div ref={settleTurned} className={styles.content}>
        {replica ? (
          <TableState {...props} replica={replica} />
        ) : (
          <>
            {!error && <p role="status">Loading table games...</p>}
            <Button onClick={() => void load()}>Retry loading games</Button>
          </>
        )}
        {replica?.desynced && <p role="status">Resyncing the game…</p>}
        {error && <ErrorNote>{error}</ErrorNote>}
      </div>
    </section>
  );
}

/**
 * Rendered only once there is a replica, and the narrower type says so, which spares the branches
 * below a check for undefined.
 */
function TableState(props: TablePanelProps & { replica: TableReplica }) {
  const { games, replica, layout, players, usersById, actions, onTakeSeat, onLeave } = props;
  const { table } = replica;
  // The status comes from the replica's table, so the view changes when the table does and not at
  // once when a button is pressed.
  switch (table.status) {
    case 'waiting':
      return (
        <TableWaiting
          table={table}
          hasStools={layout.stools.length > 0}
          usersById={usersById}
          selfId={replica.userId}
          onTakeSeat={onTakeSeat}
          onLeave={onLeave}
          onClose={() => void actions.close()}
        />
      );
    case 'playing':
      return (
        <TableHud games={games} replica={replica} players={players} onResign={() => void actions.resign()} />
      );
    default:
      // Any status but the two above ends up here, so a table whose game is over shows its result
      // and the next choice together. setUp is handed on as it is, because the card awaits its
      // promise to know how long to look busy.
      return <TableSetupCard replica={replica} players={players} onSetUp={actions.setUp} />;
  }
}
