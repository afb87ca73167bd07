import { ApiError } from '@/core/api/apiError';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection, HubLinkState, onHubReconnected, startHub } from '@/core/hub/hub';
import { wait } from '@/core/state/wait';
import type { Attachment, MessageRecord } from '@/core/wire/messages';
import { mergeMessagePage, newestId } from './messageLists';
import { mayPass } from './readMarks';
import { NOT_ARRIVED, UnsureDelivery } from './UnsureDelivery';

const ASK_AGAIN_AFTER_MS = 2000;
/** So far the server's clock and this one may differ. */
export const CLOCK_LEEWAY_MS = 5 * 60_000;

/** Posts one message, and rejects unless it was accepted. */
export type Deliver = (
  content: string,
  attachment: Attachment | null,
  replyToId: number | null,
) => Promise<void>;

/** Where one can look whether a message has arrived. */
export interface MessageSource {
  loaded: () => MessageRecord[] | undefined;
  /** The newest messages, or those just before one. */
  fetchPage: (before?: number) => Promise<MessageRecord[]>;
}

/** When something was sent. */
export interface Sending {
  /** The newest message before it; 0 where none was loaded. */
  after: number;
  at: number;
}

export const sendingNow = (source?: MessageSource): Sending => ({
  after: newestId(source?.loaded() ?? []),
  at: Date.now(),
});

/** Posts over the hub. When the connection breaks meanwhile, the server is asked later whether the message arrived. */
export function assuredDelivery(source: MessageSource, post: Deliver): Deliver {
  return async (content, attachment, replyToId) => {
    const sending = sendingNow(source);
    let mayHaveLeft = isConnected();
    // A line that is down refuses at once. One that is just coming up takes it before it counts as connected.
    setTimeout(() => {
      mayHaveLeft = true;
    });
    try {
      await post(content, attachment, replyToId);
    } catch (error) {
      if (!mayHaveLeft) throw new Error('You are offline. The message was not sent.', { cause: error });
      if (isConnected()) throw error;
      const isThis = (message: MessageRecord) =>
        (message.poll?.question ?? message.content) === content &&
        message.attachmentUrl === (attachment?.url ?? null);
      throw new UnsureDelivery(
        error,
        connectionBack().then(() => hasArrived(source, sending, isThis)),
      );
    }
  };
}

/**
 * The same for windows, which stay until they know: it settles only when it is clear whether the message arrived. They
 * also post to places of which nothing is loaded, where something older may say the same.
 */
export function settledDelivery(source: MessageSource, post: Deliver): Deliver {
  return async (...message) => {
    const loaded = source.loaded() ?? mergeMessagePage(undefined, await newestPage(source));
    try {
      await assuredDelivery({ ...source, loaded: () => loaded }, post)(...message);
    } catch (error) {
      if (!(error instanceof UnsureDelivery)) throw error;
      if (!(await error.arrived)) throw new Error(NOT_ARRIVED, { cause: error });
    }
  };
}

/** Nothing when the server refuses, as where somebody may write but not read. */
const newestPage = ({ fetchPage }: MessageSource) =>
  fetchPage().catch((error) => {
    if (error instanceof ApiError) return [];
    throw error;
  });

export const isConnected = () => getHubConnection().state === HubLinkState.Connected;

/** Whether the person has posted it since then. Asks until the server tells. */
export async function hasArrived(
  { fetchPage }: MessageSource,
  { after, at }: Sending,
  isThis: (message: MessageRecord) => boolean,
): Promise<boolean> {
  const userId = useAuthStore.getState().user?.id;
  // Where nothing was loaded, something older may say the same.
  const isOlder = ({ id, createdAt }: MessageRecord) =>
    after > 0 ? id <= after : Date.parse(createdAt) < at - CLOCK_LEEWAY_MS;
  const isFound = (message: MessageRecord) =>
    !isOlder(message) && message.authorId === userId && isThis(message);
  let before: number | undefined;
  do {
    // Someone who may no longer read here cannot have been heard either.
    const page = await answerOf(() => fetchPage(before));
    if (!page?.length) return false;
    if (page.some(isFound)) return true;
    before = Math.min(...page.map(({ id }) => id));
    // Where nothing was loaded, it is among the newest ones: whole histories are not searched.
  } while (after > 0 && before > after + 1);
  return false;
}

/** Asks until the server answers; null when it refuses. */
export async function answerOf<T>(ask: () => Promise<T>): Promise<T | null> {
  while (true) {
    try {
      return await ask();
    } catch (error) {
      if (!mayPass(error)) return null;
      await wait(ASK_AGAIN_AFTER_MS);
    }
  }
}

export function connectionBack(): Promise<void> {
  if (isConnected()) return Promise.resolve();
  return new Promise((resolve) => {
    const isBack = () => {
      stop();
      resolve();
    };
    const stop = onHubReconnected(isBack);
    // The page's first connection is no return, and nobody tells of it.
    if (getHubConnection().state === HubLinkState.Connecting) startHub().then(isBack, () => undefined);
  });
}
