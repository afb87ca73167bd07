/*
 * Shows a shared collection read-only, with ways to bookmark it, share its link and copy single
 * titles. Bookmarking and copying both go through `saving`, which tells the buttons when it is
 * busy and holds the outcome shown here. The filter bar and the genre groups work from one filter
 * state. Each card compares its entry with the collection chosen in `saving`, to tell whether the
 * title is there already.
 */
import { Bookmark, BookmarkCheck, Check, ChevronDown, Link, Plus } from 'lucide-react';
import { useState } from 'react';
import { Button } from '@/core/ui/Button';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useLeaveDialog } from '@/core/ui/leaveDialog';
import type { SharedWatchCollection, WatchCollection, WatchEntry } from '@/core/wire/watch';
import { openWatchTitle } from '@/media/watchTarget';
import { defaultWatchFilters } from '../filterWatchLibrary';
import { EntryCard } from '../kit/EntryCard';
import { LibraryFilterBar } from '../kit/LibraryFilterBar';
import { WatchGenreGroups } from '../kit/WatchGenreGroups';
import type { useWatchBookmarks, WatchLibrary } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { listShareText } from '../watchLinks';
import { SaveControls } from './SaveControls';
import { SavingOutcome } from './SavingOutcome';
import styles from './SharedView.module.css';
import type { TitleSaving } from './useTitleSaving';

interface SharedViewProps {
  collection: SharedWatchCollection;
  token: string;
  marks: ReturnType<typeof useWatchBookmarks>;
  /** What the person has saved so far. */
  library: WatchLibrary;
  saving: TitleSaving;
  /**
   * Gets the finished text; the caller opens the dialog for it.
   */
  onShare: (text: string) => void;
}

/** A collection as its owner keeps it, for others to read and to take titles from. */
export function SharedView({ collection, token, marks, library, saving, onShare }: SharedViewProps) {
  const { name, ownerName, description, mine, entries } = collection;
  const [filter, setFilter] = useState(defaultWatchFilters);
  // Stands between a click on Details and opening the title: with a new collection's name typed
  // in, the person is asked first and can keep editing.
  const leave = useLeaveDialog();
  // Undefined while no collection is chosen or the chosen one isn't among those loaded; no card
  // then shows its title as kept.
  const own = library.collections.find(({ id }) => id === saving.collectionId);
  // Upper and lower case count as the same, so a token opened as `AbC` matches a bookmark kept as
  // `abc`.
  const isKept = marks.bookmarks.some((one) => one.token.toLowerCase() === token.toLowerCase());

  // The button is disabled while the bookmarks load or have failed, because `isKept` can't be
  // relied on then to choose between adding and removing.
  const toggleBookmark = () =>
    saving.run(async () => {
      await (isKept ? watchApi.removeBookmark(token) : watchApi.bookmark(token));
      // `isKept` comes from the bookmarks, so without this reload the button would go on offering
      // what was just done. The constant itself keeps its value from the click, so the message
      // below still tells what happened.
      await marks.reload();
      return isKept
        ? 'Bookmark removed. The original collection is unchanged.'
        : 'Saved to Watch → Saved. Reopen it there to see the owner’s latest updates.';
    });

  return (
    <>
      <p className={styles.owner}>
        {ownerName}'s collection · {entries.length} titles · Read-only
      </p>
      {description && <p>{description}</p>}
      <div className={styles.actions}>
        {!mine && (
          <Button
            variant={isKept ? 'plain' : 'primary'}
            aria-pressed={isKept}
            aria-disabled={saving.busy}
            disabled={marks.loading || !!marks.error}
            onClick={toggleBookmark}
          >
            {isKept ? <BookmarkCheck className="s" aria-hidden /> : <Bookmark className="s" aria-hidden />}
            {isKept ? 'Remove saved collection' : 'Save collection'}
          </Button>
        )}
        <Button onClick={() => onShare(listShareText(name, token))}>
          <Link className="s" aria-hidden />
          Share link
        </Button>
      </div>
      <details className={styles.fold}>
        <summary>
          <span className="grow">Save individual titles to my collection</span>
          <ChevronDown className="s" aria-hidden />
        </summary>
        <div className="stack">
          <SaveControls label="Save individual titles to" saving={saving} />
          <small>Individual saves keep your own progress. Private notes are never shared.</small>
        </div>
      </details>
      {marks.error && (
        <ErrorNote retryLabel="Retry bookmarks" onRetry={() => void marks.reload()}>
          Saved collections unavailable: {marks.error}
        </ErrorNote>
      )}
      <SavingOutcome saving={saving} />
      {entries.length === 0 && <p className={styles.owner}>This collection is empty.</p>}
      <LibraryFilterBar
        entries={entries}
        value={filter}
        onChange={setFilter}
        label="Shared collection"
        status
        collapseOnPhone
      />
      <WatchGenreGroups
        entries={entries}
        filters={filter}
        render={(entry) => (
          <EntryCard entry={entry}>
            <TakeButton entry={entry} own={own} saving={saving} />
            {entry.tmdbId !== null && (
              <Button size="s" variant="quiet" onClick={() => leave(() => openWatchTitle(entry))}>
                Details
              </Button>
            )}
          </EntryCard>
        )}
      />
    </>
  );
}

interface TakeButtonProps {
  entry: WatchEntry;
  /** The collection that titles go to; none while there is no such. */
  own: WatchCollection | undefined;
  saving: TitleSaving;
}

/**
 * Copies one entry into the chosen collection, or shows that it is there already.
 */
function TakeButton({ entry, own, saving }: TakeButtonProps) {
  const { kind, tmdbId, title, genres } = entry;
  // Kind and TMDB id decide; the title counts only where there is no id. Two movies with id 7
  // match even if their titles differ, while two without an id need exactly the same title. With
  // no `own` the result is undefined, which counts as not in.
  const isIn = own?.entries.some(
    (one) => one.kind === kind && one.tmdbId === tmdbId && (tmdbId !== null || one.title === title),
  );
  return (
    <Button
      size="s"
      aria-disabled={saving.busy || isIn}
      disabled={!saving.canSave}
      onClick={() => {
        // `aria-disabled` doesn't stop clicks, so this check keeps a title that is in the
        // collection from being saved again. An entry may come without genres, and an empty list
        // is sent then.
        if (!isIn) void saving.save({ kind, tmdbId, title, genres: genres ?? [] });
      }}
    >
      {isIn ? <Check className="s" aria-hidden /> : <Plus className="s" aria-hidden />}
      <span className="cut">{isIn ? `In ${own?.name}` : 'Save to mine'}</span>
    </Button>
  );
}
