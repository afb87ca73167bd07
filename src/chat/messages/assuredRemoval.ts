import { connectionBack, isConnected } from '@/core/messages/assuredDelivery';

type Remove = (messageId: number) => Promise<void>;

/** When the line breaks meanwhile, the message does not stay for all to read: it is deleted once the line is back. */
export async function assuredRemoval(remove: Remove, messageId: number): Promise<void> {
  try {
    await remove(messageId);
  } catch (error) {
    if (isConnected()) throw error;
    await connectionBack();
    await assuredRemoval(remove, messageId).catch(() => {
      // The server had heard it the first time, and knows no such message any more.
    });
  }
}
