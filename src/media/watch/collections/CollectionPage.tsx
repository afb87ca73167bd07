/*
 * Loads one collection, shows its titles under a filter and carries out what is done to them. Data
 * comes in through `useFresh`, and the answer to a write is put back into the same value with
 * `put`, so the page shows it without loading again. Writes share one `useAction`, whose error
 * appears on a card, in the open question or above the list, depending on `actedOn` and `opened`.
 * Marking titles as watched goes through a promise chain, so those saves run one after another and
 * wait for other writes begun before them. At most one dialog is open at a time, held in `opened`.
 */
import { ArrowLeft, Check, Info, Plus, Trash2 } from 'lucide-react';
import { memo, useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import { IconButton } from '@/core/ui/IconButton';
import { OVERLAY_SELECTOR } from '@/core/ui/overlays';
import { onWriting } from '@/core/ui/writesDuring';
import type { WatchCollection, WatchEntry, WatchKind } from '@/core/wire/watch';
import { openWatchTitle } from '@/media/watchTarget';
import { askTogether } from '../askTogether';
import { defaultWatchFilters, filterWatchLibrary } from '../filterWatchLibrary';
import { ConfirmModal } from '../kit/ConfirmModal';
import { EntryCard } from '../kit/EntryCard';
import { LibraryFilterBar } from '../kit/LibraryFilterBar';
import { WatchGenreGroups } from '../kit/WatchGenreGroups';
import { WatchShareDialog } from '../kit/WatchShareDialog';
import { saveProgress } from '../tracker/saveProgress';
import { WatchProgressTracker } from '../tracker/WatchProgressTracker';
import { useFresh } from '../useFresh';
import { LIBRARY_FAILURE, watchApi } from '../watchApi';
import { listShareText } from '../watchLinks';
import { AddTitleDialog } from './AddTitleDialog';
import { CollectionEditor } from './CollectionEditor';
import { CollectionHead } from './CollectionHead';
import styles from './CollectionPage.module.css';
import { saveCollection } from './saveCollection';

interface CollectionPageProps {
  id: string;
  /** The entry whose tracker opens once the collection is there. */
  trackedEntryId?: string;
  onBack: () => void;
  onCreate: () => void;
  onDiscover: () => void;
}

/**
 * What the confirmation dialog says, together with the write that runs once the person agrees.
 * Nothing is sent while the question is merely open.
 */
interface Question {
  title: string;
  text: string;
  action: string;
  danger?: boolean;
  write: () => Promise<unknown>;
}

/**
 * A single value instead of a flag per dialog, so two of them can't be open together and each
 * brings along just the data it needs.
 */
type Opened =
  | { what: 'add' | 'edit' }
  | { what: 'track'; entry: WatchEntry }
  | { what: 'share'; text: string }
  | { what: 'ask'; question: Question };

/**
 * `track` opens the tracker, `finish` saves at once without a question, and `remove` asks first.
 */
type EntryAction = 'track' | 'finish' | 'remove';

/** One of the person's collections. */
export function CollectionPage({ id, trackedEntryId, onBack, onCreate, onDiscover }: CollectionPageProps) {
  // Kept for as long as the id stays the same, so that a render doesn't hand `useFresh` a new
  // function to load with.
  const ask = useMemo(() => askTogether<WatchCollection | null>(() => watchApi.list(id)), [id]);
  const { value: collection, error: loadError, reload, put } = useFresh(ask, null);
  // One busy state and one error for the whole page. A new failure replaces the one before, which
  // is why `actedOn` has to tell where it belongs.
  const { busy, error, run, setError } = useAction();
  const [opened, setOpened] = useState<Opened | null>(null);
  /** The card that the last thing was done on, and that says if it failed. */
  const [actedOn, setActedOn] = useState<string>();
  // Held here and not in the dialog, which is unmounted on closing, so the next title added by
  // hand starts with the kind chosen last.
  const [manualKind, setManualKind] = useState<WatchKind>('tv');
  // The filter bar and the "No matching titles" note use this value directly, so the field keeps
  // up with the typing even while the cards lag behind.
  const [filter, setFilter] = useState(defaultWatchFilters);
  // The cards follow the typing when there is time.
  const shownFilter = useDeferredValue(filter);
  /** No longer once somebody writes meanwhile: its tracker would get the rest of their words. */
  const pendingEntryId = useRef(trackedEntryId);
  /** Several titles may be marked before the first has arrived, or while the catalogue is asked for genres. */
  const finished = useRef<Promise<unknown>>(Promise.resolve());

  useEffect(() => {
    const forget = () => {
      pendingEntryId.current = undefined;
    };
    // Listens from the first mount on, including the time in which the collection is still
    // loading.
    const stopListening = onWriting(forget);
    return () => {
      stopListening();
      // A phone's "Back" only hides the page.
      forget();
    };
  }, []);
  useEffect(() => {
    // With nothing pending the ref is `undefined`, which matches no entry, so later changes of the
    // collection pass through here without effect.
    const entry = collection?.entries.find((one) => one.id === pendingEntryId.current);
    if (!entry) return;
    // Cleared before the check for an overlay, not after it. The chance is used up either way, and
    // the tracker doesn't spring open at a later update once the overlay has gone.
    pendingEntryId.current = undefined;
    // Whoever has opened something else meanwhile, such as the ideas board, goes on there.
    if (!document.querySelector(OVERLAY_SELECTOR)) setOpened({ what: 'track', entry });
  }, [collection]);

  // Runs a write that starts right away, unlike `finish`, which waits its turn. The result tells
  // the caller whether it went through, and the confirmation dialog closes on that.
  const write = (task: () => Promise<unknown>) => {
    // While something is still running, its card stays the one acted on, so that a failure of it
    // would still be shown there.
    if (!busy) setActedOn(undefined);
    const written = run(task, ...LIBRARY_FAILURE);
    // Joined with what was already waiting, not put behind it. If genres are being loaded when
    // "Mark watched" is pressed, the mark waits for the genres and for any marks before them.
    finished.current = Promise.all([finished.current, written]);
    return written;
  };
  const open = (next: Opened) => {
    // The error is shared, so without this a new dialog could open with the failure of the
    // previous action in it.
    setError(null);
    setOpened(next);
  };
  const close = () => {
    setError(null);
    setOpened(null);
  };
  const confirm = (question: Question) => open({ what: 'ask', question });

  const actOn = (entry: WatchEntry, action: EntryAction) => {
    if (!collection) return;
    if (action === 'track') open({ what: 'track', entry });
    else if (action === 'finish')
      finished.current = finished.current.then(() => {
        // Set when the save starts, not when the button is pressed. Otherwise a failure of the
        // title before it in the chain would be shown on this card.
        setActedOn(entry.id);
        // The entry is copied, not altered, because the untouched original goes to `saveProgress`
        // as well, as the state the change was made from.
        const change = { ...entry, status: 'finished' } as const;
        return run(async () => put(await saveProgress(id, change, entry)), ...LIBRARY_FAILURE);
      });
    else
      confirm({
        title: 'Remove title?',
        text: `Remove "${entry.title}" from "${collection.name}"? Progress, rating and notes in this collection will be deleted.`,
        action: 'Remove title',
        danger: true,
        // If the removal fails, the exception skips `put`: the title stays in the list and the
        // question stays open with the error.
        write: async () => {
          await watchApi.removeEntry(id, entry.id);
          const entries = collection.entries.filter((one) => one.id !== entry.id);
          put({ ...collection, entries });
        },
      });
  };
  // The cards get an `onAct` whose identity doesn't change, while the ref leads it to the `actOn`
  // of the latest render. A plain `useCallback` on `actOn` would either hold an outdated
  // collection or change with it and render the cards again.
  const latest = useRef(actOn);
  latest.current = actOn;
  const onAct = useCallback<typeof actOn>((entry, action) => latest.current(entry, action), []);
  // Changes only with the card acted on or the error, and that lets the memoised list render
  // again. Cards whose `error` stays null and whose entry is the same are then skipped by their
  // own `memo`.
  const card = useCallback(
    (entry: WatchEntry) => (
      <CollectionEntry entry={entry} error={entry.id === actedOn ? error : null} onAct={onAct} />
    ),
    [onAct, actedOn, error],
  );

  const crumbs = (
    <div className={styles.crumbs}>
      <Button variant="quiet" size="s" onClick={onBack}>
        <ArrowLeft className="s" aria-hidden />
        All my collections
      </Button>
      <span className="grow" />
      <Button
        variant="quiet"
        size="s"
        onClick={() => {
          // Still to be loaded, the tracker would open over it.
          pendingEntryId.current = undefined;
          onCreate();
        }}
      >
        <Plus className="s" aria-hidden />
        New collection
      </Button>
    </div>
  );
  // Used in two places: instead of the loading text when there is no collection yet, and above a
  // collection that is already there when loading it again fails.
  const loadFailure = loadError && (
    <ErrorNote className={styles.note} onRetry={() => void reload()}>
      {loadError}
    </ErrorNote>
  );
  // The hooks are called above this return, since React needs the same ones in the same order on
  // each render. Below it `collection` is known to be there.
  if (!collection) {
    return (
      <>
        {crumbs}
        {loadFailure || <p className={styles.waiting}>Loading collection...</p>}
      </>
    );
  }

  const { name, shareToken, entries } = collection;
  // Returns a function and sends nothing by itself, so the same write can be run at once to end
  // sharing or handed to a question to enable it.
  const update = (next: boolean) => async () => put(await saveCollection(id, { shared: next }));
  const actions = {
    add: () => open({ what: 'add' }),
    discover: onDiscover,
    edit: () => open({ what: 'edit' }),
    share: () => open({ what: 'share', text: listShareText(name, shareToken ?? '') }),
    endSharing: () => void write(update(false)),
    // Draws one planned title at random. With three planned and a draw of 0.7 the index is
    // floor(2.1) = 2, the last one. With none planned the index is 0 in an empty array, so `entry`
    // is undefined and nothing opens.
    pick: () => {
      const planned = entries.filter(({ status }) => status === 'planned');
      const entry = planned[Math.floor(Math.random() * planned.length)];
      if (entry && !busy) open({ what: 'track', entry });
    },
    enableSharing: () =>
      confirm({
        title: 'Share this collection?',
        text: `Enable a read-only link for "${name}". Any signed-in Velmora user with the link can view titles, progress and ratings. Private notes stay private. You can revoke access anytime.`,
        action: 'Enable shared link',
        write: update(true),
      }),
    remove: () =>
      confirm({
        title: 'Delete collection?',
        text: `"${name}" and all ${entries.length} saved titles will be permanently deleted. Any shared link will stop working. This cannot be undone.`,
        action: 'Delete collection',
        danger: true,
        // `onBack` follows the deletion, so after a failure the person is still on the page and
        // sees the error in the question.
        write: async () => {
          await watchApi.remove(id);
          onBack();
        },
      }),
  };
  // `null` means that genres have not been loaded; an empty list counts as loaded. Titles without
  // a `tmdbId` are left out, as there is no catalogue entry to ask about.
  const lacksGenres = entries.some(({ tmdbId, genres }) => tmdbId !== null && genres === null);

  return (
    <>
      {crumbs}
      {loadFailure}
      <CollectionHead collection={collection} busy={busy} actions={actions} />
      {error && !actedOn && opened?.what !== 'ask' && <ErrorNote className={styles.note}>{error}</ErrorNote>}
      {lacksGenres && (
        <p className={styles.genres}>
          Some older titles need their catalog genres loaded.
          <Button
            size="s"
            aria-disabled={busy}
            onClick={() => void write(async () => put(await watchApi.refreshGenres(id)))}
          >
            {busy ? 'Loading genres...' : 'Load missing genres'}
          </Button>
        </p>
      )}
      {entries.length === 0 ? (
        <p className={styles.waiting}>
          No titles yet. Use Add title for a manual entry, or Browse Discover for catalog titles.
        </p>
      ) : (
        <>
          <LibraryFilterBar
            entries={entries}
            value={filter}
            onChange={setFilter}
            label="Collection"
            status
            collapseOnPhone
          />
          <Entries entries={entries} filters={shownFilter} render={card} />
          {filterWatchLibrary(entries, filter).length === 0 && (
            <EmptyState
              title="No matching titles"
              text="Change or reset your filters to see more of your collection."
            />
          )}
        </>
      )}

      {opened?.what === 'add' && (
        <AddTitleDialog
          collection={collection}
          kind={manualKind}
          onKind={setManualKind}
          onAdded={(next) => {
            put(next);
            close();
          }}
          onClose={close}
        />
      )}
      {opened?.what === 'edit' && (
        <CollectionEditor
          collection={collection}
          onSaved={(next) => {
            put(next);
            close();
          }}
          onClose={close}
        />
      )}
      {opened?.what === 'track' && (
        <WatchProgressTracker
          key={opened.entry.id}
          collectionId={id}
          entry={opened.entry}
          onSaved={put}
          onClose={close}
        />
      )}
      {opened?.what === 'share' && <WatchShareDialog content={opened.text} onClose={close} />}
      {opened?.what === 'ask' && (
        <ConfirmModal
          {...opened.question}
          busy={busy}
          error={error}
          onConfirm={async () => {
            // After a failure the question stays open and shows the error, so the same button can
            // be pressed again.
            if (await write(opened.question.write)) close();
          }}
          onClose={close}
        />
      )}
    </>
  );
}

/**
 * While somebody types, `shownFilter`, `entries` and `card` are still the old ones in the urgent
 * render, so the whole list is skipped. Without `memo` deferring the filter would save nothing.
 */
const Entries = memo(WatchGenreGroups);

interface CollectionEntryProps {
  entry: WatchEntry;
  /** Why what was done on it failed. */
  error: string | null;
  onAct: (entry: WatchEntry, action: EntryAction) => void;
}

/**
 * Memoised so that a failure or a new `actedOn` renders the cards it concerns and not the whole
 * collection. That depends on `onAct` staying the same function.
 */
const CollectionEntry = memo(function CollectionEntry({ entry, error, onAct }: CollectionEntryProps) {
  return (
    <EntryCard
      entry={entry}
      corner={
        <IconButton
          size="s"
          label="Remove"
          icon={<Trash2 className="s" />}
          onClick={() => onAct(entry, 'remove')}
        />
      }
    >
      <Button size="s" onClick={() => onAct(entry, 'track')}>
        Track progress
      </Button>
      {entry.status !== 'finished' && (
        <IconButton
          size="s"
          label="Mark watched"
          icon={<Check className="s" />}
          onClick={() => onAct(entry, 'finish')}
        />
      )}
      {entry.tmdbId !== null && (
        <IconButton
          size="s"
          label="Details / share title"
          icon={<Info className="s" />}
          onClick={() => openWatchTitle(entry)}
        />
      )}
      {error && <ErrorNote className={styles.failure}>{error}</ErrorNote>}
    </EntryCard>
  );
});
