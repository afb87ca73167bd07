/*
 * Draws the line above a message: the author's name, which opens the profile, then the badge, the
 * time and a tag if it is pinned. The tag is exported because a grouped row has no head and shows
 * it alone.
 */
import { Pin } from 'lucide-react';
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import { formatDayTime } from '@/core/ui/formatDayTime';
import { useToday } from '@/core/ui/hooks/useToday';
import type { MessageRecord } from '@/core/wire/messages';
import { NameBadge } from '@/people/NameBadge';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import type { ChatPerson } from '../chatPerson';
import { roleColorOf } from '../messageAuthor';
import { formatFullTime } from '../messageTime';
import styles from './MessageHead.module.css';

/** How the profile of an author opens. */
interface ProfileProps {
  person: ChatPerson;
  isSelf: boolean;
  /**
   * MessageRow passes this for the reader's own messages only, and onMessage for those of others
   * only.
   */
  onEdit?: () => void;
  onMessage?: () => void;
}

export function MessageHead({ message, profile }: { message: MessageRecord; profile: ProfileProps }) {
  const { person } = profile;
  // Without a colour, the name gets neither the class nor a value for --role.
  const color = roleColorOf(person);
  // The result is not read; the time below is formatted anew on each render.
  useToday();
  return (
    <header className={styles.head}>
      <ProfileTrigger {...profile} className={styles.author}>
        <b className={cx(color && 'has-role')} style={{ '--role': color } as CSSProperties}>
          {person.displayName}
        </b>
      </ProfileTrigger>
      <NameBadge text={person.badgeText} icon={person.badgeIcon} color={person.badgeColor} />
      <time dateTime={message.createdAt} title={formatFullTime(message.createdAt)}>
        {formatDayTime(message.createdAt)}
      </time>
      {message.isPinned && <PinnedTag />}
    </header>
  );
}

export function PinnedTag() {
  return (
    <span className={cx('tag', styles.pinned)} title="Pinned message">
      <Pin className="s" aria-hidden /> Pinned
    </span>
  );
}
