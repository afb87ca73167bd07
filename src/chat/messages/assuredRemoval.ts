import { connectionBack, isConnected } from '@/core/messages/assuredDelivery';
import type { ConversationSource } from '../conversation/ConversationSource';

type Source = Pick<ConversationSource<never>, 'remove' | 'history'>;

/** When the line breaks meanwhile, the message does not stay for all to read: it is deleted once the line is back. */
export async function assuredRemoval(source: Source, messageId: number): Promise<void> {
  try {
    await source.remove(messageId);
  } catch (error) {
    if (isConnected()) throw error;
    await connectionBack();
    await assuredRemoval(source, messageId).catch(async (refusal) => {
      // The server may have heard it the first time, and know no such message any more.
      const upToIt = await source.history.fetchPage(messageId + 1);
      if (upToIt.some(({ id }) => id === messageId)) throw refusal;
    });
  }
}
