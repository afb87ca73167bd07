import { useEffect } from 'react';
import { cx } from '@/core/ui/cx';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';
import styles from './RoomLines.module.css';

const STATUS_MS = 5000;
/** These stay until something else is true. */
const LASTING = /^(joining|connecting|reconnecting|3d rendering stopped)|unavailable/i;
const FAILURE = /could not|failed|error/i;

/** What goes on with the visit, and how to move about. */
export function RoomLines() {
  // The card of a room that opens says as much.
  const status = useVisitStore(({ isDrawn, status }) => (!isDrawn && /^joining/i.test(status) ? '' : status));
  // Such as that one isn't heard. The workspace, which says so as well, is out of sight.
  const text = useVoiceStore((state) => state.notice) ?? status;
  // The television's controls take its place, and nobody walks while watching.
  const hint = useVisitStore((state) => (state.tvFocused ? '' : state.hint));
  const hasScreens = useVisitStore((state) => state.screens.length > 0);
  const isInside = useVisitStore((state) => state.people.length > 0);

  useEffect(() => {
    // Whoever isn't in the room must see why, for as long as that is so.
    if (!status || !isInside || LASTING.test(status)) return;
    const timer = setTimeout(() => useVisitStore.setState({ status: '' }), STATUS_MS);
    return () => clearTimeout(timer);
  }, [status, isInside]);

  return (
    <>
      <p role="status" className={cx(styles.status, FAILURE.test(text) && styles.failure)}>
        {text}
      </p>
      <p role="status" className={cx('room-hint', styles.hint, hasScreens && styles.above)}>
        {hint}
      </p>
    </>
  );
}
