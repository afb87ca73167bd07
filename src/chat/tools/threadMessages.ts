import type { ChatMessage } from '@/core/wire/messages';

/**
 * The messages of a thread, oldest first: what the server gave, with what has happened in the channel since.
 *
 * @param loaded the channel's loaded messages, oldest first and without gaps
 */
export function threadMessages(
  root: ChatMessage,
  answer: readonly ChatMessage[],
  loaded: readonly ChatMessage[],
): ChatMessage[] {
  const oldest = loaded[0]?.id ?? Number.POSITIVE_INFINITY;
  const newest = loaded.at(-1)?.id ?? Number.NEGATIVE_INFINITY;
  const live = loaded.filter(({ id, replyToId }) => id === root.id || replyToId === root.id);
  // Whatever the channel should have and has not was deleted meanwhile.
  const kept = answer.filter(({ id }) => id === root.id || id < oldest || id > newest);
  const byId = new Map([...kept, ...live].map((message) => [message.id, message]));
  if (!byId.has(root.id)) byId.set(root.id, root);
  return [...byId.values()].sort((a, b) => a.id - b.id);
}
