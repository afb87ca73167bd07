/*
 * Builds the sending function of one conversation by giving assuredDelivery two things: access to
 * the history, loaded or fetched by page, and the store's sendDm with the conversation's id filled
 * in.
 */
import { assuredDelivery } from '@/chat/composer/assuredDelivery';
import type { Deliver } from '@/chat/composer/draft';
import { api } from '@/core/api/api';
import { useSocialStore } from '@/core/social/socialStore';

/** Sends to a conversation. */
export function directDelivery(conversationId: string): Deliver {
  const social = useSocialStore.getState;
  return assuredDelivery(
    {
      loaded: () => social().dmMessages[conversationId],
      fetchPage: (before) => api.dmHistory(conversationId, before),
    },
    (...message) => social().sendDm(conversationId, ...message),
  );
}
