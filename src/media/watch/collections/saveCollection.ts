import { addOnce } from '@/core/messages/addOnce';
import type { NewWatchEntry, WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';

/** Changes what a collection is. All of that is sent, and another device may have changed the rest. */
export async function saveCollection(
  id: string,
  changes: Partial<Pick<WatchCollection, 'name' | 'description' | 'shared'>>,
): Promise<WatchCollection> {
  const { name, description, shared } = { ...(await watchApi.list(id)), ...changes };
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
