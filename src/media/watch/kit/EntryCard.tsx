import type { ReactNode } from 'react';
import type { WatchEntry } from '@/core/wire/watch';
import styles from './EntryCard.module.css';
import { WatchEntrySummary } from './WatchEntrySummary';
import { WatchPoster } from './WatchPoster';

interface EntryCardProps {
  entry: WatchEntry;
  /** Stands in the corner, apart from the others. */
  corner?: ReactNode;
  /** What can be done with it. */
  children: ReactNode;
}

/** A saved title. */
export function EntryCard({ entry, corner, children }: EntryCardProps) {
  return (
    <article className={styles.card} aria-label={entry.title}>
      <WatchPoster poster={entry.poster} title={entry.title} />
      <div className={styles.side}>
        <WatchEntrySummary entry={entry} />
        <div className={styles.actions}>{children}</div>
      </div>
      {corner && <span className={styles.corner}>{corner}</span>}
    </article>
  );
}
