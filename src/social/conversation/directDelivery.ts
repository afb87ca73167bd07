import { assuredDelivery } from '@/chat/composer/assuredDelivery';
import type { Deliver } from '@/chat/composer/draft';
import { useSocialStore } from '@/core/social/socialStore';

/** Sends to a conversation. */
export function directDelivery(conversationId: string): Deliver {
  const { getState, subscribe } = useSocialStore;
  return assuredDelivery({ read: () => getState().dmMessages[conversationId], subscribe }, (...message) =>
    getState().sendDm(conversationId, ...message),
  );
}
