/*
 * Filters, sorts and groups saved titles in memory, without changing the list it is given. A
 * caller first gets the filtered and ordered entries, and can then split them by genre; the groups
 * keep that order inside them.
 */
import type { WatchEntry, WatchKind, WatchStatus } from '@/core/wire/watch';

/** In place of a genre's name: titles that have none. */
export const NO_GENRE = '__none';

type WatchSort = 'recent' | 'title' | 'rating' | 'year';

export interface WatchLibraryFilter {
  query: string;
  kind: 'all' | WatchKind;
  /** Empty for all of them. */
  genre: string;
  status: 'all' | WatchStatus;
  sort: WatchSort;
  /** In sections by genre. */
  group: boolean;
}

export const defaultWatchFilters = (): WatchLibraryFilter => ({
  query: '',
  kind: 'all',
  genre: '',
  status: 'all',
  sort: 'recent',
  group: false,
});

export const SORT_LABELS: readonly (readonly [id: WatchSort, label: string])[] = [
  ['recent', 'Recently updated'],
  ['title', 'Title A–Z'],
  ['rating', 'My highest rated'],
  ['year', 'Newest release year'],
];

/**
 * Plain string order, for dates and years. It matches the order in time as long as the strings
 * share a format that sorts that way; titles go through the collator instead.
 */
const compareText = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);
const { compare: compareTitles } = new Intl.Collator();

const ORDERS: Record<WatchSort, (a: WatchEntry, b: WatchEntry) => number> = {
  recent: (a, b) => compareText(b.updatedAt, a.updatedAt),
  // Leaves it to the comparison by title in `filterWatchLibrary`, which also settles ties in the
  // other orders.
  title: () => 0,
  // No rating counts as 0, so unrated titles come after the rated ones.
  rating: (a, b) => (b.rating ?? 0) - (a.rating ?? 0),
  year: (a, b) => compareText(b.year ?? '', a.year ?? ''),
};

export function filterWatchLibrary(entries: readonly WatchEntry[], filter: WatchLibraryFilter): WatchEntry[] {
  const query = filter.query.trim().toLowerCase();
  const genre = filter.genre.toLowerCase();
  // An empty genre lets everything through, NO_GENRE takes entries whose list is missing or empty,
  // and other values match a whole name regardless of case: "drama" finds "Drama" but not
  // "Melodrama".
  const hasGenre = ({ genres }: WatchEntry) => {
    if (!genre) return true;
    if (genre === NO_GENRE) return !genres?.length;
    return !!genres?.some((name) => name.toLowerCase() === genre);
  };
  // `filter` makes a new array, so sorting in place doesn't reorder the caller's entries.
  return entries
    .filter(
      (entry) =>
        entry.title.toLowerCase().includes(query) &&
        (filter.kind === 'all' || filter.kind === entry.kind) &&
        (filter.status === 'all' || filter.status === entry.status) &&
        hasGenre(entry),
    )
    .sort((a, b) => ORDERS[filter.sort](a, b) || compareTitles(a.title, b.title));
}

const UNCATEGORIZED = 'Uncategorized';

/** Filtered entries by genre; one with several genres is in each of them. */
export function groupByGenre(
  entries: readonly WatchEntry[],
  genre: string,
): [name: string, entries: WatchEntry[]][] {
  // One section for a chosen genre. Otherwise an entry with Drama and Crime, filtered by Drama,
  // would open a Crime section as well.
  if (genre && genre !== NO_GENRE) return entries.length > 0 ? [[genre, [...entries]]] : [];
  const groups = new Map<string, WatchEntry[]>();
  for (const entry of entries) {
    // The Set keeps an entry from appearing twice in a section when its list repeats a genre.
    for (const name of entry.genres?.length ? new Set(entry.genres) : [UNCATEGORIZED]) {
      const group = groups.get(name);
      if (group) group.push(entry);
      else groups.set(name, [entry]);
    }
  }
  return [...groups].sort(([a], [b]) => compareTitles(a, b));
}
