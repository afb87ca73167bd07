import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { useFieldAtRest } from '@/core/ui/lazyPanel';
import styles from './OpeningCard.module.css';

interface OpeningCardProps {
  icon: ReactNode;
  title: string;
  note: ReactNode;
  /** A way out, where there is one. */
  children?: ReactNode;
}

/** Says over a first sketch of a room that the real one is on its way. */
export function OpeningCard({ icon, title, note, children }: OpeningCardProps) {
  // Whoever walks or presses Enter already would write in a half-written message behind it, and send that.
  useFieldAtRest('.scrim');
  return (
    <div className={cx('on-picture', styles.card)} role="status">
      <span className={styles.ring}>{icon}</span>
      <b>{title}</b>
      <small>{note}</small>
      {children}
    </div>
  );
}
