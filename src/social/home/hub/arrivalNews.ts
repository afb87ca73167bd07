import { useEffect, useRef } from 'react';
import { useOnline } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import type { Conversation } from '@/core/wire/social';
import { triggerEasterEgg } from '../hero/easterEggs';

export interface Surroundings {
  friends: readonly PersonSummary[];
  conversations: readonly Conversation[];
  /** By conversation id. */
  unread: Readonly<Record<string, number>>;
  online: ReadonlySet<string>;
}

/** Who has written or come since, in words; the latter counts more. */
export function arrivalNews(before: Surroundings, now: Surroundings): string | null {
  const cameOnline = now.friends.find(({ id }) => now.online.has(id) && !before.online.has(id));
  if (cameOnline) return `👋 ${cameOnline.displayName} is online`;
  const written = now.conversations.find(({ id }) => (now.unread[id] ?? 0) > (before.unread[id] ?? 0));
  return written ? `💬 ${written.user.displayName} sent you a message` : null;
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

  useEffect(() => {
    if (!isKnown) return;
    const now = { friends, conversations, unread, online };
    const news = before.current && arrivalNews(before.current, now);
    before.current = now;
    if (news) triggerEasterEgg('wave', news);
  }, [isKnown, friends, conversations, unread, online]);
}
