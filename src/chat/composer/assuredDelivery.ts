/*
 * Wraps a post so that a failure with the connection lost on the way becomes an UnsureDelivery,
 * with a promise that tells whether the message turns up in the place. Other failures are thrown
 * at once as ordinary errors.
 */
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection, HubLinkState } from '@/core/hub/hub';
import { newestId } from '@/core/social/messageLists';
import type { MessageRecord } from '@/core/wire/records';
import type { Deliver } from './draft';
import { UnsureDelivery } from './UnsureDelivery';

const GIVE_UP_AFTER_MS = 60_000;

/** The loaded messages of a place, which is read anew once a lost connection is back. */
interface MessageSource {
  read: () => MessageRecord[] | undefined;
  subscribe: (onChange: () => void) => () => void;
}

/** Posts over the hub. When the connection breaks meanwhile, the place will show whether the message arrived. */
export function assuredDelivery(source: MessageSource, post: Deliver): Deliver {
  return async (content, attachment, replyToId) => {
    // Taken before posting, so that an older message with the same text is not mistaken for this
    // one.
    const newest = newestId(source.read() ?? []);
    const wasConnected = getHubConnection().state === HubLinkState.Connected;
    try {
      await post(content, attachment, replyToId);
    } catch (error) {
      if (!wasConnected) throw new Error('You are offline. The message was not sent.', { cause: error });
      // The connection is still there, so the failure is passed on as it is.
      if (getHubConnection().state === HubLinkState.Connected) throw error;
      const isThis = (message: MessageRecord) =>
        message.id > newest &&
        message.authorId === useAuthStore.getState().user?.id &&
        message.content === content &&
        message.attachmentUrl === (attachment?.url ?? null);
      throw new UnsureDelivery(error, appears(source, isThis));
    }
  };
}

function appears(source: MessageSource, isWanted: (message: MessageRecord) => boolean): Promise<boolean> {
  const isThere = () => (source.read() ?? []).some(isWanted);
  return new Promise((resolve) => {
    const end = (found: boolean) => {
      clearTimeout(timer);
      stop();
      resolve(found);
    };
    // False means that the message was not seen within a minute.
    const timer = setTimeout(() => end(false), GIVE_UP_AFTER_MS);
    const stop = source.subscribe(() => isThere() && end(true));
    // The message may be there already, with no change to follow. This look comes last because end
    // needs both timer and stop.
    if (isThere()) end(true);
  });
}
