import type { MessageRecord } from '@/core/wire/messages';

/** All that a message says in words, also those of its poll or of a bot's card, for places that show neither. */
export const messageWords = ({ content, poll, embed }: Pick<MessageRecord, 'content' | 'poll' | 'embed'>) =>
  [content, poll?.question, embed?.title || embed?.description, embed?.url].filter(Boolean).join('\n');
