import type { EventFrequency } from '@/core/wire/events';

const WEEKS: Partial<Record<EventFrequency, number>> = { Weekly: 1, Biweekly: 2 };

/**
 * When an event takes place again, counted from its start; null when it does not. Repetitions that have passed
 * already are left out. `monthDay` is the day it was planned for: after a short month it moves back there.
 */
export function nextStart(
  start: Date,
  frequency: EventFrequency,
  monthDay = start.getDate(),
  now = new Date(),
): Date | null {
  if (frequency === 'DoesNotRepeat') return null;
  const next = new Date(start);
  do {
    const weeks = WEEKS[frequency];
    if (weeks) {
      // By the calendar, so that the hour stays when the clocks change.
      next.setDate(next.getDate() + 7 * weeks);
    } else {
      next.setDate(1);
      next.setMonth(next.getMonth() + 1);
      const lastDay = new Date(next.getFullYear(), next.getMonth() + 1, 0).getDate();
      next.setDate(Math.min(monthDay, lastDay));
    }
  } while (next <= now);
  return next;
}
