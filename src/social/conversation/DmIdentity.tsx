/*
 * Shows the other person's picture, name and status, and opens their profile when used.
 */
import { usePresence } from '@/core/presence/presenceStore';
import { Avatar } from '@/core/ui/Avatar';
import type { PersonSummary } from '@/core/wire/people';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import styles from './DmIdentity.module.css';

/** With whom one talks. */
export function DmIdentity({ person }: { person: PersonSummary }) {
  // The avatar gets the exact status, while the words know two: anything but 'offline' reads as
  // Online. A custom status of 'Reading' gives 'Online · Reading'; without one, the dot is dropped
  // as well.
  const status = usePresence(person.id);
  return (
    <ProfileTrigger person={person} isSelf={false} className={styles.person}>
      <Avatar
        name={person.displayName}
        url={person.avatarUrl}
        color={person.accentColor}
        size={34}
        status={status}
      />
      <span className="two grow">
        <b className="cut">{person.displayName}</b>
        <small className="cut">
          {[status === 'offline' ? 'Offline' : 'Online', person.customStatus].filter(Boolean).join(' · ')}
        </small>
      </span>
    </ProfileTrigger>
  );
}
