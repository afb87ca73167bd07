/*
 * Reads the person's saved collections and bookmarks through useFresh, so both are asked for again
 * after a change in the Watch area.
 */
import type { WatchBookmark, WatchCollection } from '@/core/wire/watch';
import { askTogether } from './askTogether';
import { type Fresh, useFresh } from './useFresh';
import { watchApi } from './watchApi';

/**
 * Made once for the module: useFresh asks again whenever `ask` is another function, so one built
 * during render would be asked after each render.
 */
const askLibrary = askTogether(watchApi.library);
const askBookmarks = askTogether(watchApi.bookmarks);
const NO_COLLECTIONS: WatchCollection[] = [];
const NO_BOOKMARKS: WatchBookmark[] = [];

export interface WatchLibrary extends Omit<Fresh<unknown>, 'value' | 'put'> {
  /** With the history of what was watched. */
  collections: WatchCollection[];
}

export function useWatchCollections(): WatchLibrary {
  const { value: collections, ...rest } = useFresh(askLibrary, NO_COLLECTIONS);
  return { collections, ...rest };
}

export function useWatchBookmarks(enabled = true) {
  const { value: bookmarks, ...rest } = useFresh(askBookmarks, NO_BOOKMARKS, enabled);
  return { bookmarks, ...rest };
}
