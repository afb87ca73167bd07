/*
 * Puts a saved title into a few short lines: kind, year and status, then the position and episode
 * count of a series, its genres and the personal rating. Lines with nothing to tell are left out,
 * except that missing genres read "Uncategorized".
 */
import type { WatchEntry } from '@/core/wire/watch';
import { countText, markCount, statusLabel } from '../watchTerms';
import styles from './WatchEntrySummary.module.css';

/** What is known of a saved title, in words. */
export function WatchEntrySummary({ entry }: { entry: WatchEntry }) {
  const { kind, title, year, status, season, episode, genres, rating } = entry;
  // Decides what the position is called. A series at season 2, episode 5 reads "Last watched: S2
  // E5" without marks, and "Highest tracked: S2 E5" with them, followed by their number.
  const marks = markCount(entry);
  const isSeries = kind === 'tv';
  return (
    <div className={styles.summary}>
      <b>{title}</b>
      <small className="num">
        {[isSeries ? 'TV' : 'Movie', year, statusLabel(status)].filter(Boolean).join(' · ')}
      </small>
      {isSeries && (season > 0 || episode > 0) && (
        <small className="num">
          {marks > 0 ? 'Highest tracked' : 'Last watched'}: S{season} E{episode}
        </small>
      )}
      {isSeries && marks > 0 && <small className="num">{countText(marks, 'episode')} tracked</small>}
      <span className={styles.genres}>
        {(genres?.length ? genres : ['Uncategorized']).map((name) => (
          <span key={name} className="pill">
            {name}
          </span>
        ))}
      </span>
      {rating !== null && <small className="num">Personal rating: {rating}/10</small>}
    </div>
  );
}
