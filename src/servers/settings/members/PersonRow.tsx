import { Crown } from 'lucide-react';
import type { ReactNode } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ServerMember } from '@/core/wire/servers';
import styles from './PersonRow.module.css';

interface PersonRowProps {
  person: ServerMember;
  isBot?: boolean;
  /** Stands in place of the names, before the buttons that answer it. */
  question?: string;
  /** Why the last action on this person failed. */
  error?: string | null;
  /** What can be done with the person. */
  children?: ReactNode;
}

/** One of many people in a list of the settings. */
export function PersonRow({ person, isBot = person.isBot, question, error, children }: PersonRowProps) {
  return (
    <li className={cx(styles.row, question && styles.asks)}>
      <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={36} />
      {question ? (
        <b className="grow cut">{question}</b>
      ) : (
        <span className="grow two">
          <b className="cut">
            {person.displayName}
            {person.isOwner && (
              <Crown className={cx('s', styles.owner)} role="img" aria-label="Server owner" />
            )}
            {isBot && <span className="tag">BOT</span>}
          </b>
          <small className="cut">@{person.userName}</small>
        </span>
      )}
      {children}
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
    </li>
  );
}
