import { api } from '@/core/api/api';
import { useChatStore } from '@/core/chat/chatStore';
import { assuredDelivery, type Deliver, type MessageSource } from '@/core/messages/assuredDelivery';

/** Calls under way, oldest first: the hub answers them in this order. */
const underway: { channelId: string; refusal?: string }[] = [];

useChatStore.subscribe(({ sendNotice }, before) => {
  if (!sendNotice || sendNotice === before.sendNotice) return;
  const refused = underway.find((call) => call.channelId === sendNotice.channelId && !call.refusal);
  if (refused) refused.refusal = sendNotice.text;
});

/** The server tells some refusals by an event alone, while the call itself seems to succeed. */
export async function unlessRefused(channelId: string, act: () => Promise<void>): Promise<void> {
  const call: (typeof underway)[number] = { channelId };
  underway.push(call);
  try {
    await act();
  } finally {
    underway.splice(underway.indexOf(call), 1);
  }
  if (call.refusal) throw new Error(call.refusal);
}

export const channelHistory = (channelId: string): MessageSource => ({
  loaded: () => useChatStore.getState().messages[channelId],
  fetchPage: (before) => api.history(channelId, before),
});

/** Sends to a channel: an ordinary message, unless `post` makes another. Windows give `settledDelivery`. */
export function channelDelivery(
  channelId: string,
  assure = assuredDelivery,
  post: Deliver = (...message) => useChatStore.getState().send(channelId, ...message),
): Deliver {
  return assure(channelHistory(channelId), (...message) => unlessRefused(channelId, () => post(...message)));
}
