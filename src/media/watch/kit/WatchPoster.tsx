import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import { usePicture } from '@/core/ui/hooks/usePicture';
import styles from './WatchPoster.module.css';

interface WatchPosterProps {
  poster: string | null;
  title: string;
  className?: string;
}

const hueOf = (title: string) => [...title].reduce((sum, letter) => sum + letter.charCodeAt(0) * 7, 0) % 360;

/** Always of one shape. Without a picture it gets the title's letter, on a colour made from the title. */
export function WatchPoster({ poster, title, className }: WatchPosterProps) {
  const picture = usePicture(poster);
  return (
    <span className={cx(styles.poster, className)}>
      {picture ? (
        <img {...picture} alt="" loading="lazy" decoding="async" />
      ) : (
        <span className={styles.letter} style={{ '--hue': hueOf(title) } as CSSProperties} aria-hidden>
          {[...title.trim()][0]}
        </span>
      )}
    </span>
  );
}
