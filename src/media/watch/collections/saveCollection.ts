import type { WatchCollection } from '@/core/wire/watch';
import { watchApi } from '../watchApi';

/** Changes what a collection is. All of that is sent, and another device may have changed the rest. */
export async function saveCollection(
  id: string,
  changes: Partial<Pick<WatchCollection, 'name' | 'description' | 'shared'>>,
): Promise<WatchCollection> {
  const { name, description, shared } = { ...(await watchApi.list(id)), ...changes };
  return watchApi.update(id, name, description, shared);
}
