import { api } from '@/core/api/api';
import { ApiError } from '@/core/api/apiError';
import type { DenLayout } from '@/core/wire/den';
import { mergeDen, workBase } from './mergeDen';

const MOST_TRIES = 5;

/**
 * Saves what the owner made of the Den `before`. Visitors may have pinned photos since, and the owner may furnish in
 * another window: the server then refuses, and the work is put together with theirs.
 *
 * @param sent the work at earlier tries that failed
 */
export async function saveWork(
  ownerId: string,
  work: DenLayout,
  before: DenLayout,
  sent?: readonly DenLayout[],
): Promise<DenLayout> {
  let [den, now] = [work, before];
  for (let tries = 1; ; tries++) {
    try {
      return await api.saveDen({ ...den, revision: now.revision });
    } catch (failure) {
      const isOutdated = failure instanceof ApiError && failure.status === 409;
      if (!isOutdated || tries === MOST_TRIES) throw failure;
    }
    now = await api.den(ownerId);
    den = mergeDen(work, workBase(before, now, sent), now);
  }
}
