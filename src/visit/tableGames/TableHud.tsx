/*
 * Shows a running game from its replica: the players with the mover marked, the chess moves, and
 * the way to resign. A player's place in the list is their index in the game, so the same number
 * finds the turn, the passes and the timer's row. Nothing is changed here: a confirmed resignation
 * goes out through the callback.
 */
import { Flag } from 'lucide-react';
import { useState } from 'react';
import type { BackgammonState } from '@/core/tableGames/backgammon/backgammon';
import type { ChessState } from '@/core/tableGames/chess/chess';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { RoomTables } from '@/rooms/session/roomTables';
import { ChessMoves } from './ChessMoves';
import { PlayerFace } from './PlayerFace';
import styles from './TableHud.module.css';
import { TurnTimer } from './TurnTimer';
import type { TablePlayer } from './tablePlayers';
import { diceText, usePassed } from './usePassed';

interface TableHudProps {
  games: RoomTables;
  replica: TableReplica;
  players: readonly TablePlayer[];
  onResign: () => void;
}

/** A running game: who plays, whose turn it is and for how long. */
export function TableHud({ games, replica, players, onResign }: TableHudProps) {
  // Resigning takes two presses: the first just swaps the button for a confirmation, and the
  // second calls onResign. Who only watches has a null myPlayerIndex and gets neither.
  const [isResigning, setResigning] = useState(false);
  const passed = usePassed(replica);
  // The state has a roll only in backgammon, so the game is checked before the cast. For other
  // games this is false, and the row of the mover shows no dice.
  const roll = replica.table.game === 'backgammon' && diceText((replica.state as BackgammonState).roll);
  return (
    <>
      <ul className={styles.players}>
        {players.map((player, index) => (
          <li key={index} className={cx(index === replica.turn && styles.toMove)}>
            <PlayerFace player={player} size={34} />
            <span className="grow">
              <b className="cut">
                {player.name}
                {player.isSelf && ' (you)'}
              </b>
              {passed.has(index) && <small className={styles.passed}>passed ({passed.get(index)})</small>}
              {index === replica.turn && roll && <small>rolled {roll}</small>}
            </span>
            {index === replica.turn && <TurnTimer games={games} replica={replica} data-testid="turn-timer" />}
          </li>
        ))}
      </ul>
      {replica.table.game === 'chess' && replica.view !== null && (
        <ChessMoves history={(replica.view as ChessState).history} />
      )}
      {replica.myPlayerIndex !== null &&
        (isResigning ? (
          <div className={styles.confirm}>
            <Button variant="danger" data-testid="resign" onClick={onResign}>
              Confirm resign
            </Button>
            <Button onClick={() => setResigning(false)}>Cancel</Button>
          </div>
        ) : (
          <Button data-testid="resign" onClick={() => setResigning(true)}>
            <Flag className="s" aria-hidden />
            Resign
          </Button>
        ))}
    </>
  );
}
