import { useEffect, useRef } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { takeBackText, triggerEasterEgg } from '../hero/easterEggs';

export interface Surroundings {
  friends: readonly PersonSummary[];
  conversations: readonly Conversation[];
  /** By conversation id. */
  unread: Readonly<Record<string, number>>;
  online: ReadonlySet<string>;
}

interface News {
  text: string;
  /** Whose unread messages it tells of. */
  conversationId?: string;
}

/** Who has written or come since, in words; the latter counts more. */
export function arrivalNews(before: Surroundings, now: Surroundings): News | null {
  const cameOnline = now.friends.find(({ id }) => now.online.has(id) && !before.online.has(id));
  if (cameOnline) return { text: `👋 ${cameOnline.displayName} is online` };
  const lastAt = new Map(before.conversations.map((one) => [one.id, one.lastAt]));
  const written = now.conversations.find(
    (one) =>
      (now.unread[one.id] ?? 0) > (before.unread[one.id] ?? 0) &&
      // An old message that was marked unread is no news.
      one.lastAt !== lastAt.get(one.id),
  );
  if (!written) return null;
  const { id: conversationId, user, lastIsMissedCall } = written;
  const text = lastIsMissedCall
    ? `📞 You missed a call from ${user.displayName}`
    : `💬 ${user.displayName} sent you a message`;
  return { text, conversationId };
}

/** Lets the character greet whoever comes or writes while the hub is open. */
export function useArrivalNews(userId: string): void {
  const friends = useSocialStore((state) => state.friends);
  const conversations = useSocialStore((state) => state.conversations);
  const unread = useSocialStore((state) => state.unread);
  const online = useOnline();
  // Until all of it has arrived once, everybody would seem to have just come.
  const isKnown = useSocialStore((state) => state.loaded && state.unreadKnown) && online.has(userId);
  const before = useRef<Surroundings>(undefined);
  const said = useRef<News>(null);

  useEffect(() => {
    if (!isKnown) return;
    const now = { friends, conversations, unread, online };
    const news = before.current ? arrivalNews(before.current, now) : null;
    // A conversation may be known to have moved on before its messages are counted.
    before.current = {
      ...now,
      conversations: news ? conversations : (before.current?.conversations ?? conversations),
    };
    if (news) {
      said.current = news;
      triggerEasterEgg('wave', news.text);
    } else if (said.current?.conversationId && !unread[said.current.conversationId]) {
      // Read or deleted meanwhile.
      takeBackText(said.current.text);
      said.current = null;
    }
  }, [isKnown, friends, conversations, unread, online]);
}
