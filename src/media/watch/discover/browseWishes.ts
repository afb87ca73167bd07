/*
 * Holds what the Discover page can be asked for and the rules that keep one wish in step with
 * another. The functions are pure: each change returns a new object, and changing the kind or the
 * category clears what would no longer fit it.
 */
import type { WatchKind } from '@/core/wire/watch';
import { WATCH_CATEGORIES } from '../watchTerms';

const POPULAR = 'popularity.desc';
const TOP_RATED = 'vote_average.desc';

/** What Discover is asked for. */
export interface BrowseWishes {
  kind: WatchKind;
  category: string;
  /** As typed. */
  query: string;
  /**
   * A genre id as text, or empty for no narrowing.
   */
  genre: string;
  sort: string;
  page: number;
}

export const FIRST_WISHES: BrowseWishes = {
  kind: 'movie',
  category: 'all',
  query: '',
  genre: '',
  sort: POPULAR,
  page: 1,
};

/**
 * The value for the newest releases depends on the kind, so a sort taken from one kind may be
 * missing from the other's list.
 */
export const sortsOf = (kind: WatchKind) =>
  [
    [POPULAR, 'Popular now'],
    [TOP_RATED, 'Top rated'],
    [kind === 'tv' ? 'first_air_date.desc' : 'primary_release_date.desc', 'Newest releases'],
  ] as const;

export function headingOf({ query, category, sort }: BrowseWishes): string {
  const wanted = query.trim();
  if (wanted) return `Results for "${wanted}"`;
  // A sort that is neither of the two constants is taken for a date order, which covers the values
  // of both kinds.
  const order =
    sort === TOP_RATED ? 'Crowd favourites' : sort === POPULAR ? 'Popular right now' : 'New arrivals';
  const { label } = WATCH_CATEGORIES.find(({ id }) => id === category) ?? {};
  return category === 'all' ? order : `${label} · ${order}`;
}

/** Of the categories, only anime has films. */
const hasFilms = (category: string) => category === 'all' || category === 'anime';

export function withCategory(wishes: BrowseWishes, category: string): BrowseWishes {
  const next = { ...wishes, category, genre: '', page: 1 };
  // A category without films moves the kind to TV. The sort goes back to popular with it, because
  // 'primary_release_date.desc' is no option for TV. If the kind can stay, so does the sort.
  return hasFilms(category) || wishes.kind === 'tv' ? next : { ...next, kind: 'tv', sort: POPULAR };
}

export const withKind = (wishes: BrowseWishes, kind: WatchKind): BrowseWishes => ({
  ...wishes,
  kind,
  category: kind === 'movie' && !hasFilms(wishes.category) ? 'all' : wishes.category,
  genre: '',
  sort: POPULAR,
  page: 1,
});
