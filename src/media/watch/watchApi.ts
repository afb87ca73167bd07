/*
 * Turns the questions and changes of the Watch area into requests to api.watchRequest. Reads take
 * one of two ways: `look` passes the answer to `usable` together with a schema, while `ask` merely
 * names the type that is expected. Writes go through `change`, which sends a page event after
 * success, and that is what makes open views ask again. Callers therefore need not refresh
 * anything themselves after a write.
 */
import type { GenericSchema } from 'valibot';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { usable } from '@/core/api/usable';
import { sendPageEvent } from '@/core/pageEvents';
import * as answers from '@/core/wire/answers/watch';
import type { Method } from '@/core/wire/endpoint';
import type {
  NewWatchEntry,
  SharedWatchCollection,
  WatchBookmark,
  WatchCollection,
  WatchCollectionSummary,
  WatchEntry,
  WatchKind,
} from '@/core/wire/watch';

/**
 * The type argument is a claim to the compiler; nothing here compares the answer with it.
 */
const ask = <Answer>(path: string) => api.watchRequest<Answer>(path);

/** What the catalogue tells may have gaps, or be nothing at all. */
const look = <Shape extends GenericSchema>(shape: Shape, path: string) => usable(shape, ask(path));

/** Every view of what the person has saved hears of the change, before the caller uses the answer. */
async function change<Answer = void>(path: string, method: Method, body?: unknown): Promise<Answer> {
  // A refused request throws here, so the event below is not sent and views keep what they show.
  const answer = await api.watchRequest<Answer>(path, method, body);
  sendPageEvent('watch-library-changed');
  return answer;
}

function browsePath(
  kind: WatchKind,
  query: string,
  genre: string,
  sort: string,
  page: number,
  category: string,
) {
  // URLSearchParams escapes what was typed. `q` is sent even when it is empty; genre and category
  // are added below only while there is no query, so 'dark' with genre 18 sends no genre.
  const wishes = new URLSearchParams({ kind, q: query, sort, page: String(page) });
  // Titles are looked for everywhere.
  if (genre && !query) wishes.set('genre', genre);
  // 'all' stands for no narrowing and is left out of the path.
  if (category !== 'all' && !query) wishes.set('category', category);
  return `/browse?${wishes}`;
}

/** Without genres, those that were never loaded stay that way. */
const progressBody = ({ genres, ...entry }: WatchEntry) => ({
  ...entry,
  ...(genres && { genres: genres.map((name) => name.trim()).filter(Boolean) }),
});

/** Everything that is asked of the server about films and series. */
export const watchApi = {
  configured: () => ask<{ configured: boolean }>('/catalog'),
  genres: (kind: WatchKind) => look(answers.genres, `/genres?kind=${kind}`),
  browse: (kind: WatchKind, query: string, genre: string, sort: string, page: number, category = 'all') =>
    look(answers.browsePage, browsePath(kind, query, genre, sort, page, category)),
  title: (kind: WatchKind, id: number) => look(answers.titleDetails, `/title/${kind}/${id}`),
  regions: () => look(answers.regions, '/regions'),
  providers: (kind: WatchKind, id: number, region: string) =>
    look(answers.providers, `/title/${kind}/${id}/providers?${new URLSearchParams({ region })}`),
  seasons: (id: number) => look(answers.seasons, `/tv/${id}/seasons`),
  episodes: (id: number, season: number) => look(answers.seasonEpisodes, `/tv/${id}/seasons/${season}`),

  // useWatchLibrary takes this function and `bookmarks` off the object once, while it loads. They
  // must work without `this`, and replacing the property later does not reach it.
  library: () => ask<WatchCollection[]>('/library'),
  // Without a type argument the answer is void: callers learn that it worked, but get no
  // collection back.
  watched: (kind: WatchKind, id: number) => change(`/history/${kind}/${id}`, 'PUT'),
  removeWatched: (entryId: string) => change(`/history/${entryId}`, 'DELETE'),
  refreshHistoryGenres: () => change('/history/genres', 'POST'),

  lists: () => ask<WatchCollectionSummary[]>('/collections'),
  list: (id: string) => ask<WatchCollection>(`/collections/${id}`),
  create: (name: string, description: string) =>
    change<WatchCollection>('/collections', 'POST', { name, description, shared: false }),
  // All three fields are sent each time, so whoever changes one has to bring the present values of
  // the others.
  update: (id: string, name: string, description: string, shared: boolean) =>
    change<WatchCollection>(`/collections/${id}`, 'PUT', { name, description, shared }),
  remove: (id: string) => change(`/collections/${id}`, 'DELETE'),
  add: (id: string, entry: NewWatchEntry) =>
    change<WatchCollection>(`/collections/${id}/entries`, 'POST', entry),
  // The whole entry is sent, not a difference. saveProgress therefore reads the collection first
  // and merges, so that older values do not replace what another device has saved.
  progress: (id: string, entry: WatchEntry) =>
    change<WatchCollection>(`/collections/${id}/entries/${entry.id}`, 'PUT', progressBody(entry)),
  refreshGenres: (id: string) => change<WatchCollection>(`/collections/${id}/genres`, 'POST'),
  removeEntry: (id: string, entryId: string) => change(`/collections/${id}/entries/${entryId}`, 'DELETE'),

  shared: (token: string) => ask<SharedWatchCollection>(`/shared/${token}`),
  bookmarks: () => ask<WatchBookmark[]>('/bookmarks'),
  bookmark: (token: string) => change(`/bookmarks/${token}`, 'PUT'),
  removeBookmark: (token: string) => change(`/bookmarks/${token}`, 'DELETE'),
};

export const watchErrorText = (error: unknown): string =>
  failureText(error, 'Watch could not complete that request. Please try again.');

/** What an action that changes the person's library says when it fails, also to those who have gone on elsewhere. */
export const LIBRARY_FAILURE = [watchErrorText, 'Your Watch library was not changed'] as const;
