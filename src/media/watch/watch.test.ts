/*
 * Checks the Watch area without a server: how the library is narrowed and grouped, what watchApi
 * sends and announces, how progress is merged, and how the wishes of Discover affect each other.
 * Some tests put a spy on api.watchRequest, so that watchApi's own code still runs; others replace
 * single methods of watchApi, to see what their callers make of the answers. Spies are restored
 * after each test, so that no answer reaches the next one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { onPageEvent } from '@/core/pageEvents';
import { holdsUnsavedWork } from '@/core/ui/unsavedWork';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import { saveCollection } from './collections/saveCollection';
import { FIRST_WISHES, withCategory, withKind } from './discover/browseWishes';
import {
  defaultWatchFilters,
  filterWatchLibrary,
  groupByGenre,
  NO_GENRE,
  type WatchLibraryFilter,
} from './filterWatchLibrary';
import { changeMarks, withMarks } from './tracker/episodeMarks';
import { saveProgress } from './tracker/saveProgress';
import { watchApi } from './watchApi';

afterEach(() => vi.restoreAllMocks());

/**
 * The title is the id too, so entries that stand together need different titles. `more` is spread
 * last and wins over the defaults.
 */
const entry = (title: string, more: Partial<WatchEntry> = {}): WatchEntry => ({
  id: title,
  kind: 'tv',
  tmdbId: 42,
  title,
  poster: null,
  year: null,
  genres: null,
  status: 'planned',
  season: 0,
  episode: 0,
  watchedEpisodes: null,
  rating: null,
  notes: '',
  updatedAt: '2026-01-01T00:00:00.000Z',
  ...more,
});

/**
 * Cove alone has a later date; the other three share the default one, so their titles decide the
 * order. Alder has an empty list of genres and Dune Bus has null: both count as having none.
 */
const ENTRIES = [
  entry('Cove', { genres: ['Drama'], rating: 5, updatedAt: '2026-01-02T00:00:00.000Z' }),
  entry('Alder', { genres: [], year: '2020' }),
  entry('Birch', { genres: ['Comedy', 'Drama'], rating: 5, kind: 'movie' }),
  entry('Dune Bus', { status: 'finished', year: '2024' }),
];

// Birch and Cove are both rated 5, and Birch comes first by its title although Cove was updated
// later.
test.each<[string, Partial<WatchLibraryFilter>, string]>([
  ['everything, latest first, then by title', {}, 'Cove Alder Birch Dune Bus'],
  ['a genre in any case', { genre: 'drama' }, 'Cove Birch'],
  ['no genres, loaded or not', { genre: NO_GENRE }, 'Alder Dune Bus'],
  ['unrated titles last', { sort: 'rating' }, 'Birch Cove Alder Dune Bus'],
  ['years, the missing ones last', { sort: 'year' }, 'Dune Bus Alder Birch Cove'],
  ['part of a title', { query: ' BUS ' }, 'Dune Bus'],
  ['kind and status', { kind: 'tv', status: 'planned', sort: 'title' }, 'Alder Cove'],
])('the library can be narrowed to %s', (_, change, titles) => {
  const found = filterWatchLibrary(ENTRIES, { ...defaultWatchFilters(), ...change });
  expect(found.map(({ title }) => title).join(' ')).toBe(titles);
});

test('a title is in the section of each of its genres, or only of the chosen one', () => {
  const names = (genre: string) =>
    groupByGenre(ENTRIES, genre).map(([name, { length }]) => `${name} ${length}`);
  // Four entries give five places, because Birch is in Comedy and in Drama.
  expect(names('')).toEqual(['Comedy 1', 'Drama 2', 'Uncategorized 2']);
  // A chosen genre takes in whatever it is given, also the two entries without it: leaving those
  // out is the work of filterWatchLibrary.
  expect(names('Drama')).toEqual(['Drama 4']);
});

test('a search leaves out genre and category, and progress sends clean genres or none', async () => {
  const sent: unknown[][] = [];
  vi.spyOn(api, 'watchRequest').mockImplementation(async (...request) => {
    sent.push(request);
    return { items: [], pages: 0 } as never;
  });
  await watchApi.browse('tv', '', '18', 'popularity.desc', 2, 'k-drama');
  await watchApi.browse('tv', 'dark', '18', 'popularity.desc', 2, 'k-drama');
  await watchApi.progress('c', entry('Cove', { genres: [' Drama ', '', 'Comedy'] }));
  await watchApi.progress('c', entry('Cove'));
  expect(sent.slice(0, 2).map(([path]) => path)).toEqual([
    '/browse?kind=tv&q=&sort=popularity.desc&page=2&genre=18&category=k-drama',
    '/browse?kind=tv&q=dark&sort=popularity.desc&page=2',
  ]);
  // Index 2 is the body, after path and method. ' Drama ' loses its spaces and the empty name
  // falls out.
  expect(sent[2]?.[2]).toMatchObject({ genres: ['Drama', 'Comedy'] });
  // With null the key is missing altogether, which is not the same as sending an empty list.
  expect(sent[3]?.[2]).not.toHaveProperty('genres');
});

test('only a change that the server accepted is announced', async () => {
  const heard = vi.fn();
  const stop = onPageEvent('watch-library-changed', heard);
  // The refusal counts for one call, so the bookmark below can succeed with the same spy.
  const request = vi.spyOn(api, 'watchRequest').mockRejectedValueOnce(new Error('No'));
  await expect(watchApi.remove('c')).rejects.toThrow('No');
  expect(heard).not.toHaveBeenCalled();
  request.mockResolvedValueOnce(undefined);
  await watchApi.bookmark('t');
  expect(heard).toHaveBeenCalledOnce();
  stop();
});

test.each([
  ['the highest episode of the highest season counts', 'planned', 'watching'],
  ['a paused series stays paused', 'paused', 'paused'],
] as const)('%s', (_, status, after) => {
  // The marks are now 2/3, 1/1 and 1/9. The highest is neither the last one nor the one with the
  // largest episode number, so season has to be compared before episode.
  const marks = changeMarks([{ season: 2, episode: 3 }], 1, [1, 9], true);
  expect(withMarks(entry('Cove', { status }), marks)).toMatchObject({ season: 2, episode: 3, status: after });
  // Episode 4 was not marked, and taking it away does no harm. Without 2/3 the highest mark left
  // is 1/9.
  expect(withMarks(entry('Cove'), changeMarks(marks, 2, [3, 4], false))).toMatchObject({
    season: 1,
    episode: 9,
  });
});

test('a series keeps what another device has meanwhile saved of its episodes, notes and rating', async () => {
  const marks = (...episodes: number[]) => episodes.map((episode) => ({ season: 1, episode }));
  const before = entry('Cove', { status: 'watching', episode: 2, season: 1, watchedEpisodes: marks(1, 2) });
  // Since `before`, the other device has taken away episode 1 and added 5.
  const now = { ...before, rating: 9, notes: 'Rain', episode: 5, watchedEpisodes: marks(2, 5) };
  vi.spyOn(watchApi, 'list').mockResolvedValue({ entries: [now] } as WatchCollection);
  const sent = vi.spyOn(watchApi, 'progress').mockResolvedValue({} as WatchCollection);

  await saveProgress('c', { ...before, notes: 'Tea' }, before);
  expect(sent).toHaveBeenLastCalledWith('c', { ...now, notes: 'Tea' });
  // This work takes away 2 and adds 3. Episode 1 goes because the other device removed it, 2
  // because this one did; 5 and 3 were each added on one side and stay, theirs first.
  await saveProgress('c', withMarks(before, marks(1, 3)), before);
  expect(sent).toHaveBeenLastCalledWith('c', { ...now, watchedEpisodes: marks(5, 3) });
});

test('the browser asks before a page goes that is still saving progress', async () => {
  const asked: boolean[] = [];
  const answer = async () => {
    asked.push(holdsUnsavedWork());
    return { entries: [] as WatchEntry[] } as WatchCollection;
  };
  vi.spyOn(watchApi, 'list').mockImplementation(answer);
  vi.spyOn(watchApi, 'progress').mockImplementation(answer);
  // The list comes back empty, so saveProgress falls back on `before`. The guard is seen during
  // both requests and is gone once the promise settles.
  await saveProgress('c', entry('Cove', { status: 'finished' }), entry('Cove'));
  expect([...asked, holdsUnsavedWork()]).toEqual([true, true, false]);
});

test('a renamed collection keeps the text and link that another device has given it', async () => {
  const now = { name: 'Cosy', description: 'For rain', shared: true } as WatchCollection;
  vi.spyOn(watchApi, 'list').mockResolvedValue(now);
  const sent = vi.spyOn(watchApi, 'update').mockResolvedValue(now);
  await saveCollection('c', { name: 'Cosier' });
  // An update carries all three fields, so the two that were not renamed must come from the entry
  // just read.
  expect(sent).toHaveBeenCalledWith('c', 'Cosier', 'For rain', true);
});

test('categories of series bring series with them, and films leave such a category', () => {
  const wishes = { ...FIRST_WISHES, genre: '3', sort: 'vote_average.desc', page: 4 };
  const drama = withCategory(wishes, 'k-drama');
  expect(drama).toMatchObject({ kind: 'tv', sort: 'popularity.desc', genre: '', page: 1 });
  expect(withKind(drama, 'movie').category).toBe('all');
  const anime = withCategory(wishes, 'anime');
  // Anime has films as well as series, so it leaves the kind alone and outlives a switch in both
  // directions.
  expect(anime.kind).toBe('movie');
  expect(withKind(withKind(anime, 'tv'), 'movie').category).toBe('anime');
});
