/*
 * Builds two lists from the person's own collections: the titles, and up to three that are being
 * watched. Both come from one sorted list, so the first copy met of a title is its latest.
 */
import type { WatchCollection, WatchCollectionSummary, WatchEntry } from '@/core/wire/watch';
import { watchEntryKey } from '../watchTerms';

const MAX_CONTINUED = 3;

interface KeptEntry {
  entry: WatchEntry;
  collection: WatchCollection;
}

/** Every title once: where it changed last. The latest come first. */
export function uniqueTitles(
  lists: readonly WatchCollectionSummary[],
  collections: readonly WatchCollection[],
): { titles: KeptEntry[]; continued: KeptEntry[] } {
  const own = new Set(lists.map(({ id }) => id));
  const all = collections
    .filter(({ id, history }) => !history && own.has(id))
    .flatMap((collection) => collection.entries.map((entry) => ({ entry, collection })))
    .sort((a, b) =>
      a.entry.updatedAt < b.entry.updatedAt ? 1 : a.entry.updatedAt > b.entry.updatedAt ? -1 : 0,
    );
  const once = (list: readonly KeptEntry[]) => {
    const first = new Map<string, KeptEntry>();
    for (const kept of list) {
      const key = watchEntryKey(kept.entry);
      if (!first.has(key)) first.set(key, kept);
    }
    return [...first.values()];
  };
  // Filtered before duplicates go: a title whose latest copy is planned still appears here if an
  // older copy of it is being watched.
  const watching = all.filter(({ entry }) => entry.status === 'watching');
  return { titles: once(all), continued: once(watching).slice(0, MAX_CONTINUED) };
}
