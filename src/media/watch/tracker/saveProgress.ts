import { guardWork } from '@/core/ui/unsavedWork';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import { mergeProgress } from './episodeMarks';

/** Saves the work on the entry `before`. Whole entries are sent, and another device may have changed this one. */
export async function saveProgress(
  collectionId: string,
  work: WatchEntry,
  before: WatchEntry,
): Promise<WatchCollection> {
  // There are two requests: a page that went between them would have saved nothing.
  const end = guardWork(() => true);
  try {
    const { entries } = await watchApi.list(collectionId);
    const now = entries.find(({ id }) => id === before.id) ?? before;
    return await watchApi.progress(collectionId, mergeProgress(work, before, now));
  } finally {
    end();
  }
}
