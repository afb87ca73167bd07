import { useEffect, useSyncExternalStore } from 'react';
import { isWindowFocused, onWindowFocusChange } from '@/core/notifications/windowFocus';
import type { PersonSummary } from '@/core/wire/people';
import { useIsBlocked } from '../stage/useIsBlocked';
import { useVisitStore } from '../visitStore';
import styles from './UnseenMessage.module.css';

/** As long as a bubble stays over somebody's head. */
const SHOWN_MS = 5000;

/** What was just said by somebody whose bubble is out of sight, or while nobody looked at the room. */
export function UnseenMessage({ usersById }: { usersById: ReadonlyMap<string, PersonSummary> }) {
  const unseen = useVisitStore(({ messages, unseenId }) => messages.find(({ id }) => id === unseenId));
  const id = unseen?.id;
  const isBlocked = useIsBlocked();
  const isFocused = useSyncExternalStore(onWindowFocusChange, isWindowFocused);
  const isWatching = isFocused && !isBlocked;

  useEffect(() => {
    if (id === undefined || !isWatching) return;
    const timer = setTimeout(() => useVisitStore.setState({ unseenId: null }), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [id, isWatching]);

  return (
    unseen && (
      <p className={styles.unseen} role="status" data-unseen="">
        <b>{usersById.get(unseen.userId)?.displayName ?? 'Member'}</b>{' '}
        <span dir="auto">{unseen.content}</span>
      </p>
    )
  );
}
