/*
 * Gathers the entries of the history collections into one list and shows it with counts, filters
 * and genre groups. The entries come from the shared library and are not copied into state, so
 * each change is made on the server and seen after a reload. Loading genres and removing an entry
 * share a single action, and with it one busy flag and one error. That error is shown in the
 * confirmation while it is open, and on the page otherwise.
 */
import { History } from 'lucide-react';
import { useDeferredValue, useMemo, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { WatchEntry } from '@/core/wire/watch';
import { openWatchTitle } from '@/media/watchTarget';
import { defaultWatchFilters, filterWatchLibrary } from './filterWatchLibrary';
import { ConfirmModal } from './kit/ConfirmModal';
import { EntryCard } from './kit/EntryCard';
import { LibraryFilterBar } from './kit/LibraryFilterBar';
import { WatchGenreGroups } from './kit/WatchGenreGroups';
import type { WatchLibrary } from './useWatchLibrary';
import styles from './WatchedHistory.module.css';
import { watchApi, watchErrorText } from './watchApi';

/** Everything the person has marked as watched, whatever became of their collections. */
export function WatchedHistory({ library }: { library: WatchLibrary }) {
  const { collections, loading, error: loadError, reload } = library;
  // Keeps the same array until the collections change, so that typing in the filter does not hand
  // a new list to the parts below on every render.
  const entries = useMemo(
    () => collections.filter(({ history }) => history).flatMap((history) => history.entries),
    [collections],
  );
  const [filter, setFilter] = useState(defaultWatchFilters);
  // Lags behind the filter while React is busy, so the filter bar answers at once and the longer
  // work of regrouping the cards follows.
  const shownFilter = useDeferredValue(filter);
  const { busy, error, run, setError } = useAction();
  // The entry whose removal is being confirmed; null means the dialog is closed.
  const [leaving, setLeaving] = useState<WatchEntry | null>(null);

  const count = (kind: WatchEntry['kind']) => entries.filter((entry) => entry.kind === kind).length;
  // Null genres mean they were never loaded, whereas an empty list is an answer and does not bring
  // up the offer. Manual titles have no tmdbId and are left out, as there is nothing to look them
  // up by.
  const lacksGenres = entries.some(({ tmdbId, genres }) => tmdbId !== null && genres === null);
  // Keeps "0 watched" from being shown while the first load runs or after it failed. With 12
  // entries at hand the counts stay, even during a reload or after one that failed.
  const isKnown = entries.length > 0 || !(loading || loadError);
  // True for an empty history as well as for filters that match nothing; the empty state tells the
  // two apart by entries.length.
  const nothingShown = filterWatchLibrary(entries, filter).length === 0;

  const loadGenres = () =>
    run(async () => {
      // The reload is part of the action, because the refreshed genres reach the page only with
      // the library.
      await watchApi.refreshHistoryGenres();
      await reload();
    }, watchErrorText);
  async function remove(entry: WatchEntry) {
    // A falsy result means that the removal failed. The dialog then stays open with the error in
    // it, and the person can confirm again. After a success it closes at once, without waiting for
    // the reload.
    if (!(await run(() => watchApi.removeWatched(entry.id), watchErrorText))) return;
    setLeaving(null);
    void reload();
  }

  return (
    <section aria-label="Watched">
      <header className={styles.head}>
        <span className={styles.eyebrow}>YOUR WATCH HISTORY</span>
        <h2>Watched & loved</h2>
        <p>
          Your private movie and TV history. No collection needed. Collections are optional lists you curate
          and share; deleting one will not erase your history.
        </p>
        {isKnown && (
          <div className={styles.metrics}>
            <span>
              <b className="num">{entries.length}</b> watched
            </span>
            <span>
              <b className="num">{count('movie')}</b> movies
            </span>
            <span>
              <b className="num">{count('tv')}</b> TV shows
            </span>
          </div>
        )}
      </header>
      {isKnown && (
        <LibraryFilterBar
          entries={entries}
          value={filter}
          onChange={setFilter}
          label="Watched"
          collapseOnPhone
        />
      )}
      {lacksGenres && (
        <p className={styles.genres}>
          Load genres for older saved titles to categorize your history.
          <Button size="s" aria-disabled={busy} onClick={loadGenres}>
            {busy ? 'Loading genres...' : 'Load missing genres'}
          </Button>
        </p>
      )}
      {error && !leaving && <ErrorNote className={styles.note}>{error}</ErrorNote>}
      {loading && <p className={styles.genres}>Loading your watch history...</p>}
      {!loading && !loadError && nothingShown && (
        <EmptyState
          art={<History className={styles.art} aria-hidden />}
          title={entries.length > 0 ? 'No matching titles' : 'Your story so far'}
          text={
            entries.length > 0
              ? 'Try another search or reset the filters.'
              : 'Use Already watched on a movie or show, or mark a collection title as watched. Your history will appear here.'
          }
        />
      )}
      <WatchGenreGroups
        entries={entries}
        filters={shownFilter}
        render={(entry) => (
          <EntryCard entry={entry}>
            {entry.tmdbId !== null && (
              <Button size="s" onClick={() => openWatchTitle(entry)}>
                Details / share title
              </Button>
            )}
            <Button
              size="s"
              variant="quiet"
              aria-disabled={busy}
              onClick={() => {
                // Clears what an earlier action left behind, such as a failed genre load, which
                // would otherwise appear in the dialog as if this removal had failed.
                setError(null);
                setLeaving(entry);
              }}
            >
              Remove from history
            </Button>
          </EntryCard>
        )}
      />
      {leaving && (
        <ConfirmModal
          title="Remove from watched history?"
          text={`Remove "${leaving.title}" from your private watched history? Your collections and their progress will not change.`}
          action="Remove from history"
          busyText="Removing..."
          danger
          busy={busy}
          error={error}
          onConfirm={() => void remove(leaving)}
          onClose={() => setLeaving(null)}
        />
      )}
    </section>
  );
}
