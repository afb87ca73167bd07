import { type CSSProperties, useEffect, useReducer } from 'react';
import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { RoomTables } from '@/rooms/session/roomTables';
import styles from './TurnTimer.module.css';

const LOOK_EVERY_MS = 250;

export const secondsLeft = (deadline: number | null, serverNow: number): number =>
  deadline === null ? 0 : Math.max(0, Math.ceil((deadline - serverNow) / 1000));

interface TurnTimerProps {
  games: RoomTables;
  replica: TableReplica;
  'data-testid'?: string;
}

/** A ring that empties as the turn's time runs out. It keeps its own time, so that nothing around it is drawn anew. */
export function TurnTimer({ games, replica, ...rest }: TurnTimerProps) {
  const read = () => secondsLeft(replica.deadline(), performance.now() + games.clockOffset);
  const [, look] = useReducer(read, 0);
  useEffect(() => {
    const timer = setInterval(look, LOOK_EVERY_MS);
    return () => clearInterval(timer);
  }, []);

  const seconds = read();
  const share = Math.min(1, seconds / replica.table.moveSeconds);
  return (
    <span className={styles.timer} style={{ '--share': share } as CSSProperties} role="timer" {...rest}>
      {seconds}
    </span>
  );
}
