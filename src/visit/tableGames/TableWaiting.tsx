import { Fragment } from 'react';
import { gameTitle } from '@/core/tableGames/tableGames';
import { Button } from '@/core/ui/Button';
import type { GameTable } from '@/core/wire/lounge';
import type { PersonSummary } from '@/core/wire/people';
import { useVisitStore } from '../visitStore';
import { PlayerFace } from './PlayerFace';
import { TableGameIcon } from './TableGameIcon';
import styles from './TableWaiting.module.css';
import { tablePlayer } from './tablePlayers';

interface TableWaitingProps {
  table: GameTable;
  hasStools: boolean;
  usersById: ReadonlyMap<string, PersonSummary>;
  selfId: string;
  /** Moves the person to one of the players' seats. */
  onTakeSeat: (seat: number) => void;
  onLeave: () => void;
  onClose: () => void;
}

function seatingNote(players: number, hasStools: boolean): string {
  if (players === 2) {
    return hasStools
      ? 'Players sit in any two armchairs facing each other across the table. The other two armchairs and the stools are for spectators.'
      : 'Players sit in two chairs facing each other across the table. The other two chairs are for spectators.';
  }
  return hasStools
    ? 'All four armchairs are player seats. Stools are for spectators.'
    : 'All four chairs are player seats.';
}

/** A table that was set up, until its players sit. */
export function TableWaiting({
  table,
  hasStools,
  usersById,
  selfId,
  onTakeSeat,
  onLeave,
  onClose,
}: TableWaitingProps) {
  const { game, playerSeats } = table;
  const people = useVisitStore((state) => state.people);
  const isOnlooker = !people.some(
    ({ userId, seat }) => userId === selfId && playerSeats.includes(seat ?? -1),
  );
  const middle = Math.ceil(playerSeats.length / 2);
  return (
    <>
      <div className={styles.seats}>
        {playerSeats.map((seat, index) => {
          const sitter = people.find((person) => person.seat === seat);
          const player = sitter && tablePlayer(sitter.userId, usersById, '');
          return (
            <Fragment key={seat}>
              {index === middle && game && (
                <span className={styles.game} title={gameTitle(game)}>
                  <TableGameIcon game={game} />
                </span>
              )}
              <span className={styles.seat} title={player?.name}>
                {player ? <PlayerFace player={player} size={44} /> : <i className={styles.open} />}
                <small className="cut">{player?.name ?? 'Open seat'}</small>
                {!player && isOnlooker && (
                  <Button size="s" className={styles.take} onClick={() => onTakeSeat(seat)}>
                    Take this seat
                  </Button>
                )}
              </span>
            </Fragment>
          );
        })}
      </div>
      <p>
        <b>The game starts when every seat is taken.</b>
      </p>
      <p className={styles.note}>{seatingNote(table.players, hasStools)}</p>
      <div className={styles.actions}>
        <Button data-testid="leave-table" onClick={onLeave}>
          Leave table
        </Button>
        <Button variant="quiet" data-testid="close-table" onClick={onClose}>
          Close table
        </Button>
      </div>
    </>
  );
}
