import { api } from '@/core/api/api';
import { assuredDelivery, type Deliver, type MessageSource } from '@/core/messages/assuredDelivery';
import { useSocialStore } from './socialStore';

export const directHistory = (conversationId: string): MessageSource => ({
  loaded: () => useSocialStore.getState().dmMessages[conversationId],
  fetchPage: (before) => api.dmHistory(conversationId, before),
});

/** Sends to a conversation: an ordinary message, unless `post` makes another. Windows give `settledDelivery`. */
export function directDelivery(
  conversationId: string,
  assure = assuredDelivery,
  post: Deliver = (...message) => useSocialStore.getState().sendDm(conversationId, ...message),
): Deliver {
  return assure(directHistory(conversationId), post);
}
