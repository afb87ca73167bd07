/** The films and series that can be looked up: all invented, in the place of an outside catalogue. */
import type {
  WatchBrowsePage,
  WatchGenre,
  WatchKind,
  WatchSeason,
  WatchTitleDetails,
} from '@/core/wire/watch';
import type { Draw } from '../posters/drawing';
import type { Motif, PaletteName } from '../posters/motifs';
import { posterFor } from '../posters/posterFor';
import { FILMS } from './films';
import { SERIES } from './series';

/**
 * Reads two text tables into lists of titles when the module loads, and answers every lookup and
 * search from memory. A title's id is its row number added to the first id of its kind, so titleIn
 * can go straight to the row. Genres get their numbers from one sorted list, which genresOf hands
 * out and browse reads back. The lists must therefore keep their order, and the functions here
 * filter and map into new arrays.
 */
const PER_PAGE = 60;
/**
 * The third film is 1003. A row inserted in the middle of a table changes the id, release day and
 * trailer of the rows below it, so new titles belong at the end.
 */
const FIRST_ID: Record<WatchKind, number> = { movie: 1001, tv: 5001 };

export interface CatalogueTitle {
  id: number;
  kind: WatchKind;
  title: string;
  year: string;
  /** Year, month and day. */
  released: string;
  score: number;
  genres: string[];
  country: string;
  overview: string;
  trailer: string | null;
  /** How many episodes each season has; empty for a film. */
  seasons: number[];
  /**
   * Set by a plus sign at the end of the season cell: "10 8+" gives the seasons 10 and 8, and
   * running is true.
   */
  running: boolean;
  drawPoster: Draw;
}

/** Films that anyone may show, in the place of trailers that nobody has made. */
const TRAILERS = ['aqz-KE-bpKQ', 'eRsGyueVLvQ', 'R6MlUcmOul8', 'WhWc3b3KhnY', null];

const twoDigits = (value: number) => String(value).padStart(2, '0');

function read(kind: WatchKind, table: string): CatalogueTitle[] {
  return table
    .trim()
    .split('\n')
    .map((row, index) => {
      // A series has a season cell that a film lacks. The first five cells are therefore counted
      // from the left, and the drawing and overview from the right.
      const cells = row.split('|').map((cell) => cell.trim());
      const [title = '', year = '', score = '', genres = '', country = ''] = cells;
      const seasons = kind === 'tv' ? (cells[5] ?? '') : '';
      const [motif, palette] = (cells.at(-2) ?? '').split(' ') as [Motif, PaletteName];
      // Month and day come from the row's index: index 2 gives month 1 + 14 % 12 = 3 and day 1 +
      // 22 % 28 = 23. Days end at 28, so the date exists in every month.
      return {
        id: FIRST_ID[kind] + index,
        kind,
        title,
        year,
        released: `${year}-${twoDigits(1 + ((index * 7) % 12))}-${twoDigits(1 + ((index * 11) % 28))}`,
        score: Number(score),
        genres: genres.split(', '),
        country,
        overview: cells.at(-1) ?? '',
        trailer: TRAILERS[index % TRAILERS.length] ?? null,
        seasons: seasons ? seasons.split(' ').map((count) => Number.parseInt(count, 10)) : [],
        running: seasons.endsWith('+'),
        drawPoster: posterFor(title, motif, palette),
      };
    });
}

const titles: Record<WatchKind, CatalogueTitle[]> = { movie: read('movie', FILMS), tv: read('tv', SERIES) };

/**
 * Films and series are numbered together, so a genre has the same id for both. A new genre name
 * shifts the ids of those sorted after it.
 */
const genreNames = [...new Set([...titles.movie, ...titles.tv].flatMap(({ genres }) => genres))].sort();

/**
 * An id outside the table gives undefined, not an error: film 1000 looks at index -1.
 */
export const titleIn = (kind: WatchKind, id: number | null): CatalogueTitle | undefined =>
  id === null ? undefined : titles[kind][id - FIRST_ID[kind]];

export const titleNamed = (name: string): CatalogueTitle | undefined =>
  [...titles.movie, ...titles.tv].find(({ title }) => title === name);

export const posterPath = ({ kind, id }: Pick<CatalogueTitle, 'kind' | 'id'>): string =>
  `/api/stand-in/posters/${kind}-${id}.svg`;

/**
 * The index is that of the full list, so genres which this kind lacks leave gaps in the ids.
 * Numbering after filtering would break the way back in browse.
 */
export const genresOf = (kind: WatchKind): WatchGenre[] =>
  genreNames.flatMap((name, index) =>
    titles[kind].some(({ genres }) => genres.includes(name)) ? [{ id: index + 1, name }] : [],
  );

const dramaFrom = (wanted: string) => (title: CatalogueTitle) =>
  title.kind === 'tv' && title.country === wanted && title.genres.includes('Drama');

const CATEGORIES = new Map<string, (title: CatalogueTitle) => boolean>([
  ['k-drama', dramaFrom('KR')],
  ['indian-drama', dramaFrom('IN')],
  ['pakistani-drama', dramaFrom('PK')],
  ['c-drama', dramaFrom('CN')],
  ['j-drama', dramaFrom('JP')],
  ['thai-drama', dramaFrom('TH')],
  ['anime', ({ country, genres }) => country === 'JP' && genres.includes('Animation')],
]);

/**
 * Year, month and day are padded and in that order, so comparing them as text compares the dates.
 * The swapped arguments put the newest first.
 */
const byRelease = (a: CatalogueTitle, b: CatalogueTitle) => b.released.localeCompare(a.released);
const ORDERS = new Map<string, (a: CatalogueTitle, b: CatalogueTitle) => number>([
  ['vote_average.desc', (a, b) => b.score - a.score],
  ['primary_release_date.desc', byRelease],
  ['first_air_date.desc', byRelease],
]);

export interface BrowseWishes {
  kind: WatchKind;
  query: string;
  sort: string;
  page: number;
  genre?: number;
  category: string;
}

export function browse({ kind, query, sort, page, genre, category }: BrowseWishes) {
  const wanted = query.trim().toLowerCase();
  // A number outside the list leaves the name undefined, which no title has, so nothing is found.
  // An unknown category, by contrast, filters nothing out.
  const genreName = genre === undefined ? undefined : genreNames[genre - 1];
  const found = titles[kind].filter(
    (title) =>
      title.title.toLowerCase().replaceAll('’', "'").includes(wanted.replaceAll('’', "'")) &&
      (genre === undefined || title.genres.some((name) => name === genreName)) &&
      (CATEGORIES.get(category)?.(title) ?? true),
  );
  const order = ORDERS.get(sort);
  // Search results stay in table order whatever sort was asked for, and so does a list with an
  // unknown sort. Sorting in place is fine because filter has made a new array; sorting titles
  // itself would break the lookup by id.
  if (order && !wanted) found.sort(order);
  return {
    items: found.slice((page - 1) * PER_PAGE, page * PER_PAGE),
    pages: Math.ceil(found.length / PER_PAGE),
  } satisfies { items: CatalogueTitle[]; pages: WatchBrowsePage['pages'] };
}

export const summaryOf = (title: CatalogueTitle, origin: string) => ({
  id: title.id,
  kind: title.kind,
  title: title.title,
  poster: origin + posterPath(title),
  year: title.year,
  score: title.score,
});

/**
 * A film gets null for both counts, not 0. A series with seasons of 10 and 8 gets 2 and 18.
 */
export const detailsOf = (title: CatalogueTitle, origin: string): WatchTitleDetails => ({
  ...summaryOf(title, origin),
  overview: title.overview,
  genres: title.genres,
  trailer: title.trailer,
  seasons: title.kind === 'tv' ? title.seasons.length : null,
  episodes: title.kind === 'tv' ? title.seasons.reduce((sum, count) => sum + count, 0) : null,
});

export const seasonsOf = ({ seasons }: CatalogueTitle): WatchSeason[] =>
  seasons.map((episodeCount, index) => ({
    number: index + 1,
    name: `Season ${index + 1}`,
    episodeCount,
  }));
