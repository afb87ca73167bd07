import { usePicture } from '@/core/ui/hooks/usePicture';
import type { WatchActivityRecord } from '@/core/wire/activity';
import styles from './WatchActivityArt.module.css';

/** A title's poster, or a sign for its kind. The surrounding styles set `--art-width`. */
export function WatchActivityArt({ activity: { poster, kind } }: { activity: WatchActivityRecord }) {
  const picture = usePicture(poster);
  return (
    <span className={styles.art} aria-hidden>
      {picture ? <img {...picture} alt="" loading="lazy" decoding="async" /> : kind === 'tv' ? '📺' : '🎬'}
    </span>
  );
}
