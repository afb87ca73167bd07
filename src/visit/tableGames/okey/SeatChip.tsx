import type { ReactNode } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import type { PersonSummary } from '@/core/wire/people';
import styles from './SeatChip.module.css';

interface SeatChipProps {
  name: string;
  person: PersonSummary | undefined;
  isSelf: boolean;
  tiles: number;
  hasOpened: boolean;
  isToMove: boolean;
  /** Shown while the player is to move. */
  timer: ReactNode;
}

export function SeatChip({ name, person, isSelf, tiles, hasOpened, isToMove, timer }: SeatChipProps) {
  return (
    <div className={cx(styles.chip, isToMove && styles.toMove)} aria-current={isToMove || undefined}>
      <Avatar name={name} url={person?.avatarUrl} color={person?.accentColor} size={30} />
      <span className={styles.words}>
        <b className="cut">
          {name}
          {isSelf && ' (you)'}
        </b>
        <small className="num">
          {tiles} tiles{hasOpened && ' - opened'}
        </small>
      </span>
      {isToMove && timer}
    </div>
  );
}
