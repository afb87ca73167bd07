import { useSocialStore } from '@/core/social/socialStore';
import type { FriendRequest } from '@/core/wire/social';

/** How many people wait for an answer to their friend request. */
export const countIncoming = (pending: FriendRequest[]): number =>
  pending.filter(({ direction }) => direction === 'incoming').length;

export const useIncomingRequests = (): number => useSocialStore(({ pending }) => countIncoming(pending));

/** The end of a label that also counts the friend requests waiting behind its button. */
export function requestsText(count: number): string {
  return count > 0 ? `, ${count} incoming friend ${count === 1 ? 'request' : 'requests'}` : '';
}
