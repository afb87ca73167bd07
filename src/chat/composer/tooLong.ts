import { MAX_MESSAGE_LENGTH } from '@/core/wire/messages';

/**
 * Why a text cannot be sent as it is, or null. Told before it is sent: the server breaks the connection off when
 * something really long arrives, and with it everything else that goes on there.
 */
export function tooLong(content: string): string | null {
  if (content.length <= MAX_MESSAGE_LENGTH) return null;
  const [limit, length] = [MAX_MESSAGE_LENGTH, content.length].map((count) => count.toLocaleString());
  return `The message may have at most ${limit} characters. This one has ${length}.`;
}
