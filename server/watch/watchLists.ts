/** People's collections of films and series, and the history of what they have watched. */
import { randomUUID } from 'node:crypto';
import { isDeepStrictEqual } from 'node:util';
import type { NewWatchEntry, WatchCollection, WatchEntry, WatchKind } from '@/core/wire/watch';
import { badRequest, notFound } from '../refusal';
import { newId, now, type UserRecord, type WatchListRecord, type World } from '../state';
import { posterPath, titleIn } from './catalogue/catalogue';
import { isSame, noteWatched } from './watchedActivity';

const MAX_ENTRIES = 5000;
const HISTORY_NAME = 'Watched';

export const listsOf = (world: World, user: UserRecord): WatchListRecord[] =>
  [...world.watchLists.values()].filter((list) => list.userId === user.id);

export const collectionsOf = (world: World, user: UserRecord): WatchListRecord[] =>
  listsOf(world, user).filter((list) => !list.history);

export function collectionFor(world: World, user: UserRecord, id: string): WatchListRecord {
  const list = world.watchLists.get(id);
  // Whose it is stays unsaid: to everyone else it does not exist.
  if (!list || list.userId !== user.id || list.history) throw notFound('That collection');
  return list;
}

export function entryIn(list: WatchListRecord, id: string): WatchEntry {
  const entry = list.entries.find((one) => one.id === id);
  if (!entry) throw notFound('That title');
  return entry;
}

export function createList(world: World, user: UserRecord, name: string, description = ''): WatchListRecord {
  return world.watchLists.add({
    id: newId(),
    userId: user.id,
    name,
    description,
    shareToken: null,
    history: false,
    entries: [],
  });
}

/** Every opening has a token of its own, so that a link that was taken back stays dead. */
export function setShared(list: WatchListRecord, shared: boolean): void {
  if (shared !== (list.shareToken !== null)) list.shareToken = shared ? randomUUID() : null;
}

export const sharedList = (world: World, token: string): WatchListRecord | undefined =>
  [...world.watchLists.values()].find((list) => list.shareToken === token.toLowerCase());

export function newEntry({ kind, tmdbId, title, genres = [] }: NewWatchEntry): WatchEntry {
  const known = titleIn(kind, tmdbId);
  if (tmdbId !== null && !known) throw notFound('That title');
  return {
    id: newId(),
    kind,
    tmdbId,
    title: known?.title ?? title,
    poster: null,
    year: known?.year ?? null,
    genres: known ? known.genres : genres,
    status: 'planned',
    season: 0,
    episode: 0,
    watchedEpisodes: null,
    rating: null,
    notes: '',
    updatedAt: now(),
  };
}

/** A title from the catalogue is in a collection once. */
export function addEntry(list: WatchListRecord, wanted: NewWatchEntry): void {
  const { kind, tmdbId } = wanted;
  if (tmdbId !== null && list.entries.some((entry) => entry.kind === kind && entry.tmdbId === tmdbId)) return;
  if (list.entries.length >= MAX_ENTRIES) throw badRequest('This collection is full.');
  list.entries.push(newEntry(wanted));
}

type Noted = Pick<WatchEntry, 'rating' | 'season' | 'episode' | 'genres'>;
const NOTHING_NOTED: Noted = { rating: null, season: 0, episode: 0, genres: [] };
const parts = ({ rating, season, episode, genres }: Noted) => [{ rating }, { season, episode }, { genres }];

/**
 * Brings what has changed since `before` to the title's place in the history: other collections may have told the
 * rest. False when it has no place there, and a title that was removed gets none.
 */
export function updateWatched(world: World, user: UserRecord, watched: WatchEntry, before: Noted): boolean {
  const history = listsOf(world, user).find((list) => list.history);
  const known = history?.entries.find((entry) => isSame(entry, watched));
  if (!known) return false;
  const former = parts(before);
  const changed = parts(watched).filter((part, index) => !isDeepStrictEqual(part, former[index]));
  Object.assign(known, ...changed);
  return true;
}

/** Adds to the history, where each title has one place. Deleting a collection leaves that alone. */
export function markWatched(world: World, user: UserRecord, watched: WatchEntry, at = now()): void {
  if (updateWatched(world, user, watched, NOTHING_NOTED)) return;
  const history =
    listsOf(world, user).find((list) => list.history) ??
    world.watchLists.add({ ...createList(world, user, HISTORY_NAME), history: true });
  history.entries.push({
    ...watched,
    id: newId(),
    status: 'finished',
    // The title as a whole: its episodes and notes belong to the collection.
    watchedEpisodes: null,
    notes: '',
    updatedAt: at,
  });
  noteWatched(world, user, watched, [], at);
}

/** What was saved before genres were kept, or without the catalogue at hand. */
export function loadGenres(list: WatchListRecord | undefined): void {
  for (const entry of list?.entries ?? []) {
    if (entry.tmdbId !== null) entry.genres ??= titleIn(entry.kind, entry.tmdbId)?.genres ?? [];
  }
}

const posterOf = (kind: WatchKind, tmdbId: number | null, origin: string) =>
  tmdbId === null || !titleIn(kind, tmdbId) ? null : origin + posterPath({ kind, id: tmdbId });

export const entriesFor = (list: WatchListRecord, origin: string): WatchEntry[] =>
  list.entries.map((entry) => ({ ...entry, poster: posterOf(entry.kind, entry.tmdbId, origin) }));

export const collectionView = (list: WatchListRecord, origin: string): WatchCollection => ({
  id: list.id,
  name: list.name,
  description: list.description,
  shared: list.shareToken !== null,
  shareToken: list.shareToken,
  history: list.history,
  entries: entriesFor(list, origin),
});
