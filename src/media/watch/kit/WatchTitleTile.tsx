/*
 * Draws one catalogue title as a button with its poster, a mark and a line of facts. It takes no
 * click handler: a click puts the kind and id into the shared target store. Both are needed there,
 * as the id is passed on together with its kind.
 */
import { Check, Plus } from 'lucide-react';
import type { WatchTitleSummary } from '@/core/wire/watch';
import { useWatchTargetStore } from '@/media/watchTarget';
import { WatchPoster } from './WatchPoster';
import styles from './WatchTitleTile.module.css';

interface WatchTitleTileProps {
  title: WatchTitleSummary;
  /**
   * Wins over `saved`: a title that is both gets the "Watched" mark alone.
   */
  watched?: boolean;
  saved?: boolean;
}

/** A title of the catalogue, which opens its details. */
export function WatchTitleTile({ title: shown, watched = false, saved = false }: WatchTitleTileProps) {
  const { id, kind, title, poster, year, score } = shown;
  // A score of 0 becomes `false` and is filtered out below, so an unrated title doesn't read
  // "0.0/10". A show without a year and with a score of 7.84 gives "Date TBA · TV · 7.8/10".
  const facts = [year || 'Date TBA', kind === 'tv' ? 'TV' : 'Movie', score > 0 && `${score.toFixed(1)}/10`];
  return (
    <button
      type="button"
      className={styles.tile}
      title={title}
      onClick={() => useWatchTargetStore.getState().open({ type: 'title', kind, id })}
    >
      <span className={styles.box}>
        <WatchPoster poster={poster} title={title} />
        {watched ? (
          <span className={`${styles.mark} ${styles.watched}`} role="img" aria-label="Already watched">
            <Check aria-hidden />
            Watched
          </span>
        ) : (
          saved && (
            <span className={styles.mark} role="img" aria-label="In your collection">
              <Plus aria-hidden />
              Saved
            </span>
          )
        )}
      </span>
      <b className="cut">{title}</b>
      <small className="num cut">{facts.filter(Boolean).join(' · ')}</small>
    </button>
  );
}
