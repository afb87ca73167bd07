import { isMentioned } from '@/core/messages/mentions';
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
  message: Pick<ChatMessage, 'authorId' | 'content' | 'plainEveryone' | 'roleMentions'>,
  { id, userName, displayName }: Reader,
  channel: { isOpen: boolean; isMuted: boolean },
): Attention {
  const isMention = isMentioned(message, id, [userName.toLowerCase(), displayName.toLowerCase()]);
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
