/** People's collections of films and series, and the history of what they have watched. */
import { randomUUID } from 'node:crypto';
import type { NewWatchEntry, WatchCollection, WatchEntry, WatchKind } from '@/core/wire/watch';
import { badRequest, notFound } from '../refusal';
import { newId, now, type UserRecord, type WatchListRecord, type World } from '../state';
import { posterPath, titleIn } from './catalogue/catalogue';
import { noteWatched } from './watchedActivity';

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

/** Adds to the history, where each title has one place. Deleting a collection leaves that alone. */
export function markWatched(world: World, user: UserRecord, watched: WatchEntry, at = now()): void {
  const history =
    listsOf(world, user).find((list) => list.history) ??
    world.watchLists.add({ ...createList(world, user, HISTORY_NAME), history: true });
  const { kind, tmdbId, title, rating } = watched;
  const known = history.entries.find(
    (entry) => entry.kind === kind && entry.tmdbId === tmdbId && (tmdbId !== null || entry.title === title),
  );
  if (known) {
    known.rating = rating ?? known.rating;
    return;
  }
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
