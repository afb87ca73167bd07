/*
 * Draws one conversation in the list, with the person's presence, unread count, last message and a
 * mark for a call running elsewhere. The conversation comes in as a prop, while the changing parts
 * are read from the stores here, so the parent needn't pass them down. The picture and the rest
 * are two separate controls side by side, and both can lead to onOpen.
 */
import { Phone } from 'lucide-react';
import { memo } from 'react';
import { plainWords } from '@/core/messages/marks';
import { usePresence } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Avatar } from '@/core/ui/Avatar';
import { Badge } from '@/core/ui/Badge';
import { cx } from '@/core/ui/cx';
import type { Conversation } from '@/core/wire/social';
import { NameBadge } from '@/people/NameBadge';
import { nameplateBackground } from '@/people/nameplateBackground';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { useCallStore } from '@/voice/callStore';
import { ConversationActivityLine } from './ConversationActivityLine';
import styles from './ConversationRow.module.css';

interface ConversationRowProps {
  conversation: Conversation;
  /**
   * Should stay the same function between the parent's renders, or memo can't spare the row a new
   * one.
   */
  onOpen: (conversationId: string) => void;
}

/** A conversation with one person: the picture shows the profile, the rest opens the conversation. */
export const ConversationRow = memo(function ConversationRow({ conversation, onOpen }: ConversationRowProps) {
  const { id, user, lastMessage } = conversation;
  const status = usePresence(user.id);
  // Selects a boolean, not the active id, so opening another conversation re-renders just the rows
  // whose answer changes.
  const isOpen = useSocialStore(({ activeConvoId }) => activeConvoId === id);
  const unread = useSocialStore((state) => state.unread[id] ?? 0);
  // The status in here is that of the call and hides the presence status above. The mark shows
  // only while this device is idle and the call elsewhere belongs to this conversation. The
  // selector gives a fixed text or null, so other changes in the call store cause no new render.
  const callElsewhere = useCallStore(({ status, elsewhere }) => {
    if (status !== 'idle' || elsewhere?.conversationId !== id) return null;
    return elsewhere.left ? 'Call still going' : 'In call on another device';
  });
  return (
    <li
      className={cx(
        'person',
        styles.row,
        isOpen && 'active',
        unread > 0 && 'unread',
        user.nameplateUrl && 'has-nameplate',
      )}
      style={{ background: nameplateBackground(user.nameplateUrl) }}
    >
      <ProfileTrigger person={user} isSelf={false} onMessage={() => onOpen(id)} className={styles.face}>
        <Avatar name={user.displayName} url={user.avatarUrl} color={user.accentColor} status={status} />
        <span className="sr">Profile of {user.displayName}</span>
      </ProfileTrigger>
      <button
        type="button"
        className={styles.open}
        aria-current={isOpen ? 'page' : undefined}
        onClick={() => onOpen(id)}
      >
        <span className="grow">
          <span className="row">
            <b className="cut">{user.displayName}</b>
            <NameBadge text={user.badgeText} icon={user.badgeIcon} color={user.badgeColor} />
          </span>
          <ConversationActivityLine userId={user.id} />
          <small className="cut">{plainWords(lastMessage) || 'Say hi 👋'}</small>
        </span>
        {callElsewhere && (
          <Phone className={styles.elsewhere} role="img" aria-label={callElsewhere}>
            <title>{callElsewhere}</title>
          </Phone>
        )}
        <Badge count={unread} />
      </button>
    </li>
  );
});
