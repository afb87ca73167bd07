/*
 * Draws a small preview out of real members: a message from somebody with the role, a reply that
 * mentions the role, and a piece of the member list. The role needs only the fields that are
 * drawn, so values that are still being edited can be passed in. Its colour is set once on the
 * outer element, and names take it up through a class. Screen readers skip the whole picture.
 */
import type { CSSProperties } from 'react';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import type { Role, ServerMember } from '@/core/wire/servers';
import styles from './RoleSample.module.css';

/**
 * Limits the rows only: with five holders the heading says 5 above three rows.
 */
const SHOWN_MEMBERS = 3;

interface RoleSampleProps {
  role: Pick<Role, 'id' | 'name' | 'color' | 'hoist' | 'mentionable'>;
  members: ServerMember[];
  currentUserId: string;
}

/** Shows what the role does to names, in a chat and in the list of members. */
export function RoleSample({ role, members, currentUserId }: RoleSampleProps) {
  const holders = members.filter(({ roles }) => roles.some(({ id }) => id === role.id));
  const me = members.find(({ id }) => id === currentUserId);
  // A role that nobody has yet is shown on the current user. If that user is not among the members
  // either, the list stays empty.
  const people = holders.length > 0 || !me ? holders : [me];
  const [writer] = people;
  // The first member who is not the writer. With a single member there may be nobody left, and
  // then the reply is left out.
  const other = members.find(({ id }) => id !== writer?.id);
  const tint = cx(role.color && 'has-role');
  // A hoisted role gets a heading with its own name and colour; the holders of any other are shown
  // under Online.
  return (
    <aside
      className={styles.sample}
      style={{ '--role': role.color ?? undefined } as CSSProperties}
      aria-hidden
    >
      {writer && (
        <Message author={writer} tint={tint}>
          I can bring the big pot and two kinds of noodles
        </Message>
      )}
      {other && (
        <Message author={other}>
          <span className={cx(role.mentionable && styles.mention)}>@{role.name}</span> you are the best
        </Message>
      )}
      <div className={styles.list}>
        <span className={cx('role-head', role.hoist && tint)}>
          {role.hoist ? role.name : 'Online'} · {people.length}
        </span>
        {people.slice(0, SHOWN_MEMBERS).map((person) => (
          <div key={person.id} className="person">
            <Face person={person} size={34} />
            <b className={cx('cut', tint)}>{person.displayName}</b>
          </div>
        ))}
      </div>
    </aside>
  );
}

const Face = ({ person, size }: { person: ServerMember; size: number }) => (
  <Avatar name={person.displayName} url={person.avatarUrl} color={person.accentColor} size={size} />
);

interface MessageProps {
  author: ServerMember;
  tint?: string;
  children: React.ReactNode;
}

/**
 * Without a tint the name keeps its usual look, as for the author of the reply.
 */
function Message({ author, tint, children }: MessageProps) {
  return (
    <div className={styles.message}>
      <Face person={author} size={40} />
      <div>
        <b className={tint}>{author.displayName}</b>
        <p>{children}</p>
      </div>
    </div>
  );
}
