import { guardWork } from '@/core/ui/unsavedWork';
import type { WatchCollection, WatchEntry } from '@/core/wire/watch';
import { watchApi } from '../watchApi';
import { mergeProgress } from './episodeMarks';

/**
 * Saves the work on the entry `before`. Whole entries are sent, and another device may have changed this one: `check`
 * may refuse to save once it sees the entry as it is by then.
 */
export async function saveProgress(
  collectionId: string,
  work: WatchEntry,
  before: WatchEntry,
  check?: (now: WatchEntry) => void,
): Promise<WatchCollection> {
  // There are two requests: a page that went between them would have saved nothing.
  const end = guardWork(() => true);
  try {
    const { entries } = await watchApi.list(collectionId);
    const now = entries.find(({ id }) => id === before.id) ?? before;
    check?.(now);
    return await watchApi.progress(collectionId, mergeProgress(work, before, now));
  } finally {
    end();
  }
}
