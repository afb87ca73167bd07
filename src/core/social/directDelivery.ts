import { api } from '@/core/api/api';
import { assuredDelivery, type Deliver } from '@/core/messages/assuredDelivery';
import { useSocialStore } from './socialStore';

/** Sends to a conversation: an ordinary message, unless `post` makes another. Windows give `settledDelivery`. */
export function directDelivery(
  conversationId: string,
  assure = assuredDelivery,
  post: Deliver = (...message) => useSocialStore.getState().sendDm(conversationId, ...message),
): Deliver {
  return assure(
    {
      loaded: () => useSocialStore.getState().dmMessages[conversationId],
      fetchPage: (before) => api.dmHistory(conversationId, before),
    },
    post,
  );
}
