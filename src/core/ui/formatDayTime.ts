/*
 * Words a moment as a day label and a clock time, comparing calendar days in local time rather
 * than hours elapsed.
 */
import { formatClock } from './formatClock';
import { localFormat } from './localFormat';

const dateFormat = localFormat({ year: 'numeric', month: 'short', day: 'numeric' });

/** "Today", "Yesterday" or the date, then " at " and the time. */
export function formatDayTime(when: Date | string | number, now: Date = new Date()): string {
  const time = new Date(when);
  if (Number.isNaN(time.getTime())) return '';
  return `${dayLabel(time, now)} at ${formatClock(time)}`;
}

/** "Today", "Yesterday" or the date. */
export function dayLabel(time: Date, now: Date = new Date()): string {
  if (time.toDateString() === now.toDateString()) return 'Today';
  // Day 0 rolls back into the month before: from 1 March 2026 this gives 28 February.
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  return time.toDateString() === yesterday.toDateString() ? 'Yesterday' : dateFormat.format(time);
}
