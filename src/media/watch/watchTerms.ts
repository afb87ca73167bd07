import type { WatchEntry, WatchKind, WatchStatus } from '@/core/wire/watch';

export const WATCH_STATUSES: readonly (readonly [id: WatchStatus, label: string])[] = [
  ['planned', 'Want to watch'],
  ['watching', 'Watching'],
  ['finished', 'Watched'],
  ['paused', 'On hold'],
  ['dropped', 'Dropped'],
];

const LABELS = new Map(WATCH_STATUSES);
export const statusLabel = (status: WatchStatus): string => LABELS.get(status) ?? '';

export interface WatchCategory {
  id: string;
  label: string;
  description: string;
}

/** What Discover can be narrowed to; the server decides what belongs to each. */
export const WATCH_CATEGORIES: readonly WatchCategory[] = [
  { id: 'all', label: 'Everything', description: '' },
  { id: 'k-drama', label: 'K-drama', description: 'Drama TV shows from South Korea.' },
  {
    id: 'indian-drama',
    label: 'Indian drama',
    description: 'Drama TV shows from India, across all original languages.',
  },
  { id: 'pakistani-drama', label: 'Pakistani drama', description: 'Drama TV shows from Pakistan.' },
  { id: 'c-drama', label: 'C-drama', description: 'Drama TV shows from China.' },
  { id: 'j-drama', label: 'J-drama', description: 'Drama TV shows from Japan.' },
  { id: 'thai-drama', label: 'Thai drama', description: 'Drama TV shows from Thailand.' },
  {
    id: 'anime',
    label: 'Anime',
    description: 'Japanese-origin animation. Switch Type for anime movies or TV shows.',
  },
];

export const titleKey = (kind: WatchKind, id: number): string => `${kind}:${id}`;

/** The same for one title in every collection. What was typed in is a title of its own each time. */
export const watchEntryKey = ({ id, kind, tmdbId }: Pick<WatchEntry, 'id' | 'kind' | 'tmdbId'>): string =>
  tmdbId === null ? id : titleKey(kind, tmdbId);

export const countText = (count: number, one: string, many = `${one}s`): string =>
  `${count} ${count === 1 ? one : many}`;

/** An empty list means that nothing was marked. */
export const markCount = ({ watchedEpisodes }: Pick<WatchEntry, 'watchedEpisodes'>): number =>
  watchedEpisodes?.length ?? 0;

/** Names as they were typed, between commas. */
export const splitGenres = (text: string): string[] =>
  text
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean);
