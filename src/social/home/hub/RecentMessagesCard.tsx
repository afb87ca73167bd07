/*
 * Lists the first conversations of the social store, each with its last message, its time and an
 * unread badge. Pressing one hands its id to onOpen. While there are none, the card shows a
 * skeleton until the store is loaded, and then an invitation to find a friend.
 */
import { plainWords } from '@/core/messages/marks';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import type { Conversation } from '@/core/wire/social';
import { formatSince } from './formatSince';
import { HubCard, HubEmptyState, HubRows, HubSkeleton } from './HubCard';
import styles from './hubRow.module.css';

const MAX_CONVERSATIONS = 6;

interface RecentMessagesCardProps {
  onOpen: (conversationId: string) => void;
  onAddFriend: () => void;
}

export function RecentMessagesCard({ onOpen, onAddFriend }: RecentMessagesCardProps) {
  const conversations = useSocialStore((state) => state.conversations);
  const isLoaded = useSocialStore((state) => state.loaded);
  // Takes the store's order as it is, so whatever fills the store decides what counts as recent.
  // The card's count is that of the rows, at most 6, not of all conversations.
  const recent = conversations.slice(0, MAX_CONVERSATIONS);
  return (
    <HubCard title="Recent messages" count={recent.length} index={6}>
      {recent.length > 0 ? (
        <HubRows>
          {recent.map((conversation) => (
            <li key={conversation.id}>
              <RecentMessage conversation={conversation} onOpen={onOpen} />
            </li>
          ))}
        </HubRows>
      ) : !isLoaded ? (
        <HubSkeleton rows={3} />
      ) : (
        <HubEmptyState emoji="💬" text="No conversations yet. Say hi to someone!">
          <Button onClick={onAddFriend}>Find a friend</Button>
        </HubEmptyState>
      )}
    </HubCard>
  );
}

interface RecentMessageProps {
  conversation: Conversation;
  onOpen: (conversationId: string) => void;
}

function RecentMessage({ conversation, onOpen }: RecentMessageProps) {
  const { id, user, lastAt, lastMessage } = conversation;
  // Selected as a plain number, so a change in another conversation's count alone does not redraw
  // this row. A conversation without an entry counts as 0 and gets no unread class.
  const unread = useSocialStore((state) => state.unread[id] ?? 0);
  return (
    <button type="button" className={cx('person', unread > 0 && 'unread')} onClick={() => onOpen(id)}>
      <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} />
      <span className={styles.words}>
        <b className={styles.name}>
          <span className="cut">{user.displayName}</span>
          {lastAt && <time dateTime={lastAt}>{formatSince(lastAt)}</time>}
        </b>
        <small className="cut">{plainWords(lastMessage) || 'Say hi 👋'}</small>
      </span>
      <Badge count={unread} />
    </button>
  );
}
