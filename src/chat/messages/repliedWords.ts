import { findMessage } from '@/core/messages/messageLists';
import { messagePreview } from '@/core/messages/messagePreview';
import type { MessageRecord } from '@/core/wire/messages';

/**
 * What a reply shows of the message that it answers; null when that has been deleted. The reply carries the words as
 * they were when it was loaded, and its author may have changed or withdrawn them since.
 */
export function repliedWords(
  reply: MessageRecord,
  loaded: MessageRecord[],
  complete: boolean,
): string | null {
  const { replyToId, replyToAuthor, replyToContent } = reply;
  if (replyToId === null || replyToAuthor === null) return null;
  const original = findMessage(loaded, replyToId);
  if (original) return original.editedAt ? messagePreview(original) : replyToContent;
  // What is older than all that is loaded may still be there.
  const isDeleted = complete || replyToId > (loaded[0]?.id ?? Number.POSITIVE_INFINITY);
  return isDeleted ? null : replyToContent;
}
