import { useSocialStore } from '@/core/social/socialStore';

/** How many people wait for an answer to their friend request. */
export function useIncomingCount(): number {
  return useSocialStore(({ pending }) => pending.filter(({ direction }) => direction === 'incoming').length);
}
