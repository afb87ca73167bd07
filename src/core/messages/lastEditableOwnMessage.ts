import type { MessageRecord } from '@/core/wire/messages';

/** The message that the Up key edits from an empty composer. */
export function lastEditableOwnMessage<M extends Pick<MessageRecord, 'authorId' | 'content' | 'systemType'>>(
  list: M[],
  userId: string,
): M | undefined {
  return list.findLast(({ authorId, content, systemType }) => authorId === userId && content && !systemType);
}
