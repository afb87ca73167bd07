/*
 * Turns a time into a day's label through `daySeparatorLabel`, anew on each render.
 */
import { useToday } from '@/core/ui/hooks/useToday';
import styles from './DaySeparator.module.css';
import { daySeparatorLabel } from './grouping';

export function DaySeparator({ time }: { time: string }) {
  useToday();
  return <div className={styles.day}>{daySeparatorLabel(time)}</div>;
}
