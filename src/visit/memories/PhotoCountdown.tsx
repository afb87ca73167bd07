/*
 * Counts down in front of the memories panel when a picture is wanted, and shows the panel
 * directly otherwise. Each count sets one timer for the next, and below zero the panel takes the
 * countdown's place.
 */
import { useEffect, useState } from 'react';
import type { MemoriesProps } from '../panels';
import { MemoriesPanel } from './MemoriesPanel';
import styles from './PhotoCountdown.module.css';

const FROM = 3;
const STEP_MS = 900;
const SMILE_MS = 350;

/** The memories, after time to smile where a picture is to be taken at once. */
export function PhotoCountdown(props: MemoriesProps) {
  const { takesPicture } = props;
  return takesPicture ? <Countdown {...props} /> : <MemoriesPanel {...props} />;
}

function Countdown(props: MemoriesProps) {
  const [count, setCount] = useState(FROM);
  useEffect(() => {
    if (count < 0) return;
    // The counts 3, 2 and 1 last 900 ms each and 0, shown as a camera, 350 ms: 3050 ms in all.
    const timer = setTimeout(() => setCount(count - 1), count > 0 ? STEP_MS : SMILE_MS);
    // Also stops the countdown if it is closed before its end.
    return () => clearTimeout(timer);
  }, [count]);

  if (count < 0) return <MemoriesPanel {...props} />;
  return (
    <div className={`mem-countdown ${styles.countdown}`} role="status">
      <b key={count}>{count || '📸'}</b>
      <small>Smile! Taking a photo of the room</small>
    </div>
  );
}
