/*
 * Switches between the overview of the collections and the page of a single one, depending on
 * whether `selectedId` is empty. The summaries are loaded here, whereas the full contents come
 * from outside in `library`, so either can be loading or have failed while the other is there. The
 * editor for a new collection belongs to both views, and saving in it leads straight to the new
 * collection's page.
 */
import { useState } from 'react';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { WatchCollectionSummary } from '@/core/wire/watch';
import { askTogether } from '../askTogether';
import { useFresh } from '../useFresh';
import type { WatchLibrary } from '../useWatchLibrary';
import { watchApi } from '../watchApi';
import { CollectionEditor } from './CollectionEditor';
import { CollectionPage } from './CollectionPage';
import styles from './CollectionPage.module.css';
import { LibraryOverview } from './LibraryOverview';

/** A collection to start with, and perhaps the entry whose tracker opens in it. */
export interface Opening {
  collectionId: string;
  entryId?: string;
}

interface CollectionsViewProps {
  library: WatchLibrary;
  opening: Opening | null;
  onDiscover: () => void;
}

/**
 * Made once for the module, so `useFresh` gets the same function on each render and from each
 * mount of the view.
 */
const askLists = askTogether(watchApi.lists);
/**
 * One shared array, so the list keeps its identity while nothing has been loaded and doesn't upset
 * the `useMemo` calls that depend on it in the overview.
 */
const NO_LISTS: WatchCollectionSummary[] = [];

/** All of the person's collections, or one of them. */
export function CollectionsView({ library, opening, onDiscover }: CollectionsViewProps) {
  const { value: lists, loading, error, reload } = useFresh(askLists, NO_LISTS);
  // `opening` is read on the first render alone. Going back empties the id, and the opening
  // doesn't choose the collection again.
  const [selectedId, setSelectedId] = useState(opening?.collectionId ?? '');
  const [creating, setCreating] = useState(false);

  // Without a complete library `others` is `undefined`, not an empty list, so that "not known" can
  // be told from "there are no others".
  const editor = creating && (
    <CollectionEditor
      others={library.loading || library.error ? undefined : library.collections}
      onSaved={({ id }) => {
        setSelectedId(id);
        setCreating(false);
      }}
      onClose={() => setCreating(false)}
    />
  );
  // The key gives each collection a fresh page, so filters, open dialogs and pending marks don't
  // carry over from one to the next. The tracked entry is passed on only to the collection it was
  // named with.
  if (selectedId) {
    return (
      <>
        <CollectionPage
          key={selectedId}
          id={selectedId}
          trackedEntryId={opening?.collectionId === selectedId ? opening.entryId : undefined}
          onBack={() => setSelectedId('')}
          onCreate={() => setCreating(true)}
          onDiscover={onDiscover}
        />
        {editor}
      </>
    );
  }
  // An error doesn't hide lists that are already there: both are shown. Only when an error comes
  // with no lists is the overview left out, since it would otherwise look like an empty library.
  return (
    <>
      {error && (
        <ErrorNote className={styles.note} onRetry={() => void reload()}>
          {error}
        </ErrorNote>
      )}
      {loading && <p className={styles.waiting}>Loading collections...</p>}
      {!loading && (!error || lists.length > 0) && (
        <LibraryOverview
          lists={lists}
          collections={library.collections}
          loading={library.loading}
          unavailable={!!library.error}
          onChoose={setSelectedId}
          onCreate={() => setCreating(true)}
          onDiscover={onDiscover}
        />
      )}
      {editor}
    </>
  );
}
