import type { InferOutput } from 'valibot';
import type * as answers from './answers/watch';
import { get, send } from './endpoint';
import type { newWatchEntry, watchEpisodeMark, watchKind, watchStatus } from './input/watch';
import type { IsoTime } from './values';

export type WatchKind = InferOutput<typeof watchKind>;
export type WatchStatus = InferOutput<typeof watchStatus>;
export type WatchEpisodeMark = InferOutput<typeof watchEpisodeMark>;

/** One title in a collection, or in the history of what was watched. */
export interface WatchEntry {
  id: string;
  kind: WatchKind;
  /** The title's number in the catalogue; null for one that a person typed in. */
  tmdbId: number | null;
  title: string;
  /** An absolute address. */
  poster: string | null;
  year: string | null;
  /** Null while they have never been loaded. */
  genres: string[] | null;
  status: WatchStatus;
  /** The last episode watched; zeros when there is none. */
  season: number;
  episode: number;
  /** Null when episodes were never marked one by one. */
  watchedEpisodes: WatchEpisodeMark[] | null;
  rating: number | null;
  /** Seen by their owner only. */
  notes: string;
  updatedAt: IsoTime;
}

export interface WatchCollection {
  id: string;
  name: string;
  description: string;
  shared: boolean;
  shareToken: string | null;
  /** Holds what the person has watched, apart from their collections. */
  history: boolean;
  entries: WatchEntry[];
}

export interface WatchCollectionSummary {
  id: string;
  name: string;
  description: string;
  shared: boolean;
  count: number;
}

export interface SharedWatchCollection {
  name: string;
  ownerName: string;
  description: string;
  mine: boolean;
  entries: WatchEntry[];
}

/** Someone else's shared collection that a person keeps at hand. */
export interface WatchBookmark {
  token: string;
  name: string;
  ownerName: string;
  count: number;
  /** False once its owner has stopped sharing it. */
  available: boolean;
}

export type WatchTitleSummary = InferOutput<typeof answers.titleSummary>;

export type WatchBrowsePage = InferOutput<typeof answers.browsePage>;

export type WatchTitleDetails = InferOutput<typeof answers.titleDetails>;

export type WatchGenre = InferOutput<typeof answers.genre>;

export type WatchRegion = InferOutput<typeof answers.region>;

export type WatchProvider = InferOutput<typeof answers.provider>;

export const PROVIDER_GROUPS = ['subscription', 'free', 'ads', 'rent', 'buy'] as const;
export type WatchProviderGroup = (typeof PROVIDER_GROUPS)[number];

export type WatchProviders = InferOutput<typeof answers.providers>;

export type WatchSeason = InferOutput<typeof answers.season>;

export type WatchEpisode = InferOutput<typeof answers.episode>;

export type WatchSeasonEpisodes = InferOutput<typeof answers.seasonEpisodes>;

export type NewWatchEntry = InferOutput<typeof newWatchEntry>;

export interface WatchEvents {
  /** The person's collections, history or bookmarks are no longer what they were. */
  WatchChanged(): void;
}

export const WATCH_PATH = '/api/watch';

export const watchEndpoints = {
  watchCatalog: get<{ configured: boolean }>()(`${WATCH_PATH}/catalog`),
  watchGenres: get<WatchGenre[]>()(`${WATCH_PATH}/genres`),
  watchBrowse: get<WatchBrowsePage>()(`${WATCH_PATH}/browse`),
  watchTitle: get<WatchTitleDetails>()(`${WATCH_PATH}/title/{kind}/{titleId}`),
  watchProviders: get<WatchProviders>()(`${WATCH_PATH}/title/{kind}/{titleId}/providers`),
  watchRegions: get<WatchRegion[]>()(`${WATCH_PATH}/regions`),
  watchSeasons: get<WatchSeason[]>()(`${WATCH_PATH}/tv/{titleId}/seasons`),
  watchEpisodes: get<WatchSeasonEpisodes>()(`${WATCH_PATH}/tv/{titleId}/seasons/{season}`),

  watchLibrary: get<WatchCollection[]>()(`${WATCH_PATH}/library`),
  addToWatchHistory: send()('PUT', `${WATCH_PATH}/history/{kind}/{titleId}`),
  removeFromWatchHistory: send()('DELETE', `${WATCH_PATH}/history/{entryId}`),
  loadWatchHistoryGenres: send()('POST', `${WATCH_PATH}/history/genres`),

  watchCollections: get<WatchCollectionSummary[]>()(`${WATCH_PATH}/collections`),
  watchCollection: get<WatchCollection>()(`${WATCH_PATH}/collections/{collectionId}`),
  createWatchCollection: send<WatchCollection>()('POST', `${WATCH_PATH}/collections`),
  updateWatchCollection: send<WatchCollection>()('PUT', `${WATCH_PATH}/collections/{collectionId}`),
  removeWatchCollection: send()('DELETE', `${WATCH_PATH}/collections/{collectionId}`),
  loadWatchCollectionGenres: send<WatchCollection>()(
    'POST',
    `${WATCH_PATH}/collections/{collectionId}/genres`,
  ),
  addWatchEntry: send<WatchCollection>()('POST', `${WATCH_PATH}/collections/{collectionId}/entries`),
  updateWatchEntry: send<WatchCollection>()(
    'PUT',
    `${WATCH_PATH}/collections/{collectionId}/entries/{entryId}`,
  ),
  removeWatchEntry: send()('DELETE', `${WATCH_PATH}/collections/{collectionId}/entries/{entryId}`),

  sharedWatchCollection: get<SharedWatchCollection>()(`${WATCH_PATH}/shared/{token}`),
  watchBookmarks: get<WatchBookmark[]>()(`${WATCH_PATH}/bookmarks`),
  addWatchBookmark: send()('PUT', `${WATCH_PATH}/bookmarks/{token}`),
  removeWatchBookmark: send()('DELETE', `${WATCH_PATH}/bookmarks/{token}`),
} as const;
