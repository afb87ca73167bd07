import { Crown } from 'lucide-react';
import type { ReactNode, Ref } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import type { ServerMember } from '@/core/wire/servers';
import styles from './PersonRow.module.css';

interface PersonRowProps {
  ref?: Ref<HTMLLIElement>;
  person: ServerMember;
  isBot?: boolean;
  /** The page was opened for this one. */
  isSought?: boolean;
  /** Stands in place of the names, before the buttons that answer it. */
  question?: string;
  /** Beside the names. */
  note?: ReactNode;
  /** Why the last action on this person failed. */
  error?: string | null;
  /** What can be done with the person. */
  children?: ReactNode;
}

/** One of many people in a list of the settings. */
export function PersonRow(props: PersonRowProps) {
  const { ref, person, isBot = person.isBot, isSought, question, note, error, children } = props;
  return (
    <li ref={ref} className={cx(styles.row, isSought && styles.sought, question && styles.asks)}>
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
            {note}
          </b>
          <small className="cut">@{person.userName}</small>
        </span>
      )}
      {children}
      {error && <ErrorNote className={styles.error}>{error}</ErrorNote>}
    </li>
  );
}
