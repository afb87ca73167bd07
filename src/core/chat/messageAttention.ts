import { isFreeGamesBot } from '@/core/notifications/freeGamesBot';
import type { ChatMessage } from '@/core/wire/messages';
import type { CurrentUser } from '@/core/wire/people';

const FREE_GAMES_POST = /^@(steam|epic|gog|other)\b/i;

type Reader = Pick<CurrentUser, 'id' | 'userName' | 'displayName'>;

/** What a message of somebody else asks of the person's attention. */
interface Attention {
  isMention: boolean;
  /** Raises the channel's unread count. */
  counts: boolean;
  notifies: boolean;
  /** The mention sound alone, for a message that is on screen. */
  sounds: boolean;
}

export function attentionFor(
  message: Pick<ChatMessage, 'authorId' | 'content'>,
  reader: Reader,
  channel: { isOpen: boolean; isMuted: boolean },
): Attention {
  const isMention = mentions(message.content, reader);
  // Its alerts come on their own, to those who asked for them.
  const isFreeGamesPost = isFreeGamesBot(message.authorId) && FREE_GAMES_POST.test(message.content);
  const counts = !channel.isOpen && (!channel.isMuted || isMention || isFreeGamesPost);
  return {
    isMention,
    counts,
    notifies: counts && !isFreeGamesPost,
    sounds: channel.isOpen && isMention && !isFreeGamesPost,
  };
}

function mentions(content: string, { userName, displayName }: Reader): boolean {
  const names = ['everyone', userName.toLowerCase(), displayName.toLowerCase()];
  return (content.match(/@\w+/g) ?? []).some((word) => names.includes(word.slice(1).toLowerCase()));
}
