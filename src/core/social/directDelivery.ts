import { api } from '@/core/api/api';
import { assuredDelivery, type Deliver } from '@/core/messages/assuredDelivery';
import { useSocialStore } from './socialStore';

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
