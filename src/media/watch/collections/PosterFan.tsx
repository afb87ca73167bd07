/*
 * Lays posters side by side and gives each its distance from the middle as `--turn`, hidden from
 * screen readers.
 */
import { cx } from '@/core/ui/cx';
import type { WatchEntry } from '@/core/wire/watch';
import { WatchPoster } from '../kit/WatchPoster';
import styles from './PosterFan.module.css';

interface PosterFanProps {
  entries: readonly WatchEntry[];
  small?: boolean;
}

/** Posters held like cards. They open a little further under the pointer. */
export function PosterFan({ entries, small }: PosterFanProps) {
  // The values are symmetrical around 0: four posters get -1.5, -0.5, 0.5 and 1.5, and a single
  // one gets 0.
  return (
    <div className={cx(styles.fan, small && styles.small)} aria-hidden>
      {entries.map(({ id, poster, title }, index) => (
        <span key={id} style={{ '--turn': index - (entries.length - 1) / 2 } as React.CSSProperties}>
          <WatchPoster poster={poster} title={title} />
        </span>
      ))}
    </div>
  );
}
