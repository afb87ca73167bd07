import { answerOf, connectionBack, isConnected } from '@/core/messages/assuredDelivery';
import type { MessageRecord } from '@/core/wire/messages';
import type { ConversationSource } from '../conversation/ConversationSource';

type Source = Pick<ConversationSource<MessageRecord>, 'edit' | 'history'>;

/**
 * When the line breaks meanwhile, the message may say it all the same: it settles once that can be seen. A box that came
 * back at once would take the keyboard, and what is typed next would be added to the message. So it would on a line that
 * was lost before, of which nobody hears while they write.
 */
export async function assuredEdit(
  { edit, history }: Source,
  messageId: number,
  content: string,
): Promise<void> {
  try {
    await edit(messageId, content);
  } catch (error) {
    if (isConnected()) throw error;
    await connectionBack();
    const upToIt = await answerOf(() => history.fetchPage(messageId + 1));
    if (!upToIt?.some((message) => message.id === messageId && message.content === content)) throw error;
  }
}
