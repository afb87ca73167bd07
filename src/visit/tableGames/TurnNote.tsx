import type { TableReplica } from '@/core/tableGames/tableReplica';
import { Button } from '@/core/ui/Button';
import type { RoomTables } from '@/rooms/session/roomTables';
import styles from './TurnNote.module.css';
import { TurnTimer } from './TurnTimer';
import type { TablePlayer } from './tablePlayers';

interface TurnNoteProps {
  games: RoomTables;
  replica: TableReplica;
  players: readonly TablePlayer[];
  /** For whoever has got up. */
  onBack?: () => void;
}

/** Whose turn it is in the own game, and for how long, wherever nothing else tells it. */
export function TurnNote({ games, replica, players, onBack }: TurnNoteProps) {
  const player = players[replica.turn ?? -1];
  if (!player || replica.myPlayerIndex === null) return null;
  return (
    <section className={styles.note} aria-label="Your game">
      <TurnTimer games={games} replica={replica} />
      <b className="cut">{player.isSelf ? 'Your turn' : `${player.name}'s turn`}</b>
      {onBack && (
        <Button size="s" onClick={onBack}>
          Back to table
        </Button>
      )}
    </section>
  );
}
