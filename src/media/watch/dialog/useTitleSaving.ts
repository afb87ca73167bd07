/*
 * Saves a title into a collection and holds the form state around it: the choice of collection,
 * the name for a new one, the outcome message and the title being tracked. A save first settles
 * the collection id, creating a collection when there is none to use, then reads that collection
 * afresh and adds the title if it isn't in there. It runs through one shared action, whose `busy`
 * and `error` are returned next to the message.
 */
import { useCallback, useState } from 'react';
import { addOnce } from '@/core/messages/addOnce';
import { useAction } from '@/core/ui/hooks/useAction';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { writesDuring } from '@/core/ui/writesDuring';
import type { NewWatchEntry, WatchCollectionSummary, WatchEntry } from '@/core/wire/watch';
import { addTitle } from '../collections/saveCollection';
import { LIBRARY_FAILURE, watchApi } from '../watchApi';

const DEFAULT_NAME = 'My watchlist';

/**
 * Kind counts as well as id, so movie 5 and show 5 are different titles. A title with a null
 * `tmdbId` matches nothing: `keep` then adds it without finding an earlier copy, and has no entry
 * to return.
 */
const isTitle = (entry: WatchEntry, { kind, tmdbId }: NewWatchEntry) =>
  tmdbId !== null && entry.kind === kind && entry.tmdbId === tmdbId;

interface TrackedTitle {
  collectionId: string;
  entry: WatchEntry;
}

/** What can be done with a title that is not in view of its collection: one thing at a time, with its outcome. */
export function useTitleSaving() {
  const action = useAction();
  const [message, setMessage] = useState('');
  const lists = useLoaded(watchApi.lists);
  /** Made here, and not in the answer yet. */
  const [created, setCreated] = useState<WatchCollectionSummary[]>([]);
  /** Undefined until somebody chooses: then the first one holds. Empty for a new one. */
  const [chosen, setChosen] = useState<string>();
  const [newName, setNewName] = useState('');
  const [tracked, setTracked] = useState<TrackedTitle | null>(null);

  const collections = lists.state === 'ready' ? [...lists.value, ...created] : [];
  // `??` and not `||`, because an empty choice has to stand. Undefined falls back to the first
  // collection's id, while '' stays '' and sends `targetId` on to create one.
  const collectionId = chosen ?? collections[0]?.id ?? '';

  const run = useCallback(
    (task: () => Promise<string>) => {
      // Clears the outcome of the last task, which would otherwise stay on screen beside the
      // progress or error of this one.
      setMessage('');
      return action.run(async () => setMessage(await task()), ...LIBRARY_FAILURE);
    },
    [action.run],
  );

  async function targetId(): Promise<string> {
    if (collectionId) return collectionId;
    const wanted = newName.trim() || DEFAULT_NAME;
    const { id, name, description } = await addOnce(() => watchApi.create(wanted, ''), {
      known: collections,
      load: watchApi.lists,
      isThis: (one) => one.name === wanted,
    });
    // `lists` isn't reloaded here, so the new collection is kept beside it, with a count of 0
    // because the title is added later. Choosing its id makes the next save use it, also when
    // adding the title fails after this point.
    setCreated((list) => [...list, { id, name, description, shared: false, count: 0 }]);
    setChosen(id);
    setNewName('');
    return id;
  }

  // Reads the collection before writing, so a title that is already there keeps its entry and
  // progress as they are.
  async function keep(title: NewWatchEntry) {
    const collectionId = await targetId();
    const before = await watchApi.list(collectionId);
    const isKnown = before.entries.some((entry) => isTitle(entry, title));
    const { entries } = isKnown ? before : await addTitle(before, title);
    return { collectionId, isKnown, entry: entries.find((one) => isTitle(one, title)) };
  }

  const save = (title: NewWatchEntry, track = false) =>
    run(async () => {
      // Not awaited yet: `writesDuring` gets the running promise, and the await two lines on takes
      // its result or passes on its failure.
      const keeping = keep(title);
      const isWriting = await writesDuring(keeping);
      const { collectionId, isKnown, entry } = await keeping;
      if (track && !entry) {
        throw new Error(
          'Saved title could not be loaded for episode tracking. Reopen the title and try again.',
        );
      }
      if (track && entry && !isWriting) setTracked({ collectionId, entry });
      return isKnown
        ? `"${title.title}" is already in this collection. Your progress is unchanged.`
        : `Saved "${title.title}" to your collection.`;
    });

  return {
    busy: action.busy,
    error: action.error,
    message,
    run,
    save,
    /** Before it is known which collections there are, saving would make a needless one. */
    canSave: lists.state === 'ready',
    lists,
    collections,
    collectionId,
    choose: setChosen,
    newName,
    setNewName,
    tracked,
    stopTracking: () => setTracked(null),
  };
}

export type TitleSaving = ReturnType<typeof useTitleSaving>;
