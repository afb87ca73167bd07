import { addOnce } from '@/core/messages/addOnce';
import type { NewWatchEntry, WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';

/**
 * Changes what a collection is. All of that is sent, and another device may have changed the rest: `check` may refuse to
 * save once it sees the collection as it is by then.
 */
export async function saveCollection(
  id: string,
  changes: Partial<Pick<WatchCollection, 'name' | 'description' | 'shared'>>,
  check?: (now: WatchCollection) => void,
): Promise<WatchCollection> {
  const now = await watchApi.list(id);
  check?.(now);
  const { name, description, shared } = { ...now, ...changes };
  return watchApi.update(id, name, description, shared);
}

/** Adds a title to a collection, and answers with that as it is then. */
export function addTitle({ id, entries }: WatchCollection, wanted: NewWatchEntry): Promise<WatchCollection> {
  const isNew = (entry: WatchEntry) => !entries.some((one) => one.id === entry.id);
  return addOnce(() => watchApi.add(id, wanted), {
    // What is looked for is the collection with the title in it.
    known: [],
    load: async () => [await watchApi.list(id)],
    isThis: (now) => now.entries.some((entry) => isNew(entry) && entry.title === wanted.title.trim()),
  });
}
