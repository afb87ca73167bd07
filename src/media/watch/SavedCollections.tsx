/*
 * Lists the bookmarked collections of other people, to be opened or removed. The list comes from
 * useWatchBookmarks, while opening goes through the watch target store and so leaves this
 * component's state alone. A removal runs as an action that deletes on the server and then
 * reloads, so a row goes when the fresh list arrives and not before. Loading errors and removal
 * errors share one note, where the loading error comes first.
 */
import { Bookmark, X } from 'lucide-react';
import { useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { settleMoved } from '@/core/ui/settleMoved';
import type { WatchBookmark } from '@/core/wire/watch';
import { useWatchTargetStore } from '@/media/watchTarget';
import styles from './SavedCollections.module.css';
import { useWatchBookmarks } from './useWatchLibrary';
import { LIBRARY_FAILURE, watchApi } from './watchApi';
import { countText } from './watchTerms';

const open = (token: string) => useWatchTargetStore.getState().open({ type: 'list', token });

/** Collections of others that the person keeps at hand. */
export function SavedCollections() {
  const { bookmarks, loading, error: loadError, reload } = useWatchBookmarks();
  const { error, run, setError } = useAction();
  // Token of the bookmark being removed. While it is set, the remove buttons of all rows are
  // marked disabled, and the row it belongs to shows "…" in place of the cross.
  const [removing, setRemoving] = useState<string>();

  async function remove({ token }: WatchBookmark) {
    // A plain button still fires onClick when it is just aria-disabled, so this check is what
    // keeps a second removal from starting beside the first.
    if (removing) return;
    setRemoving(token);
    await run(
      async () => {
        await watchApi.removeBookmark(token);
        await reload();
      },
      ...LIBRARY_FAILURE,
    );
    // Runs after a failure as well, since run hands back control and leaves the message in error.
    // Otherwise no bookmark could be removed until the component is mounted anew.
    setRemoving(undefined);
  }

  return (
    <section aria-label="Saved">
      <p className={styles.intro}>
        Collections friends shared with you. They stay up to date with the owner; your own progress is
        separate.
      </p>
      {(loadError || error) && (
        <ErrorNote
          retryLabel="Retry saved collections"
          onRetry={() => {
            // A retry loads the list again but does not repeat a failed removal. The old message
            // has to be cleared by hand, because reload is called outside the action that set it.
            setError(null);
            void reload();
          }}
        >
          {loadError || error}
        </ErrorNote>
      )}
      {loading && <p className={styles.intro}>Loading saved collections...</p>}
      <div ref={settleMoved} className={styles.list}>
        {bookmarks.map((bookmark) => {
          // A row that is no longer available cannot be opened but can still be removed. Its glyph
          // is the first character of the trimmed name, taken by code point so that an emoji is
          // not cut in half: " moss" gives "M", and a blank name gives "★".
          const { token, name, ownerName, count, available } = bookmark;
          return (
            <article key={token} className={cx(styles.card, !available && styles.gone)} aria-label={name}>
              <span className={styles.glyph} aria-hidden>
                {[...name.trim()][0]?.toUpperCase() ?? '★'}
              </span>
              <span className="two grow">
                <b className="cut">{name}</b>
                <small className="cut">
                  {ownerName} · {available ? countText(count, 'title') : 'Link unavailable'}
                </small>
              </span>
              <Button aria-label="Open collection" disabled={!available} onClick={() => open(token)}>
                Open
              </Button>
              <button
                type="button"
                className="ib"
                title="Remove bookmark"
                aria-label={`Remove saved collection ${name}`}
                aria-disabled={!!removing}
                onClick={() => void remove(bookmark)}
              >
                {removing === token ? '…' : <X aria-hidden />}
              </button>
            </article>
          );
        })}
      </div>
      {!loading && !loadError && bookmarks.length === 0 && (
        <EmptyState
          art={<Bookmark className={styles.art} aria-hidden />}
          title="Nothing saved yet"
          text="Open a collection someone shared and choose Save collection to keep it here."
        />
      )}
    </section>
  );
}
