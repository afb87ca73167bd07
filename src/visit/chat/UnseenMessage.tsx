import { useEffect } from 'react';
import type { PersonSummary } from '@/core/wire/people';
import { useVisitStore } from '../visitStore';
import styles from './UnseenMessage.module.css';

/** As long as a bubble stays over somebody's head. */
const SHOWN_MS = 5000;

/** What was just said by somebody whose bubble is out of sight. */
export function UnseenMessage({ usersById }: { usersById: ReadonlyMap<string, PersonSummary> }) {
  const unseen = useVisitStore(({ messages, unseenId }) => messages.find(({ id }) => id === unseenId));
  const id = unseen?.id;

  useEffect(() => {
    if (id === undefined) return;
    const timer = setTimeout(() => useVisitStore.setState({ unseenId: null }), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [id]);

  return (
    unseen && (
      <p className={styles.unseen} role="status" data-unseen="">
        <b>{usersById.get(unseen.userId)?.displayName ?? 'Member'}</b>{' '}
        <span dir="auto">{unseen.content}</span>
      </p>
    )
  );
}
