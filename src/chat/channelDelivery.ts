import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { newestId } from '@/core/social/messageLists';
import type { ChatMessage } from '@/core/wire/records';
import type { Deliver } from './composer/draft';
import { UnsureDelivery } from './composer/UnsureDelivery';

const GIVE_UP_AFTER_MS = 60_000;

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

/** Sends to a channel. */
export function channelDelivery(channelId: string): Deliver {
  return async (content, attachment, replyToId) => {
    const { messages, send } = useChatStore.getState();
    const newest = newestId(messages[channelId] ?? []);
    const wasConnected = getHubConnection().state === HubLinkState.Connected;
    try {
      await unlessRefused(channelId, () => send(channelId, content, attachment, replyToId));
    } catch (error) {
      if (!wasConnected) throw new Error('You are offline. The message was not sent.', { cause: error });
      if (getHubConnection().state === HubLinkState.Connected) throw error;
      const isThis = (message: ChatMessage) =>
        message.id > newest &&
        message.authorId === useAuthStore.getState().user?.id &&
        message.content === content &&
        message.attachmentUrl === (attachment?.url ?? null);
      throw new UnsureDelivery(error, appears(channelId, isThis));
    }
  };
}

/** Whether a message turns up in a channel, which is read anew once the connection is back. */
function appears(channelId: string, isWanted: (message: ChatMessage) => boolean): Promise<boolean> {
  const isThere = () => (useChatStore.getState().messages[channelId] ?? []).some(isWanted);
  return new Promise((resolve) => {
    const end = (found: boolean) => {
      clearTimeout(timer);
      stop();
      resolve(found);
    };
    const timer = setTimeout(() => end(false), GIVE_UP_AFTER_MS);
    const stop = useChatStore.subscribe(() => isThere() && end(true));
    if (isThere()) end(true);
  });
}
