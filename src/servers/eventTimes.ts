import { formatClock } from '@/core/ui/formatClock';
import type { ServerEvent } from '@/core/wire/events';

const MINUTE_MS = 60_000;
const DAY_MS = 24 * 60 * MINUTE_MS;

const weekdayFormat = new Intl.DateTimeFormat(undefined, { weekday: 'long' });
const dateFormat = new Intl.DateTimeFormat(undefined, { day: 'numeric', month: 'short' });

/** When an event starts, as people say it: by minutes while it is near, then by the day. */
export function eventWhenLabel(
  { status, startTime }: Pick<ServerEvent, 'status' | 'startTime'>,
  now = new Date(),
): string {
  if (status === 'Active') return 'Live Now';
  const start = new Date(startTime);
  const minutes = Math.round((start.getTime() - now.getTime()) / MINUTE_MS);
  if (minutes <= 0) return 'Starting soon';
  if (minutes < 60) return `Starting in ${minutes}m`;
  if (minutes < 180) {
    const rest = minutes % 60;
    return `Starting in ${Math.floor(minutes / 60)}h${rest ? ` ${rest}m` : ''}`;
  }
  return `${dayLabel(start, now)} at ${formatClock(start)}`;
}

function dayLabel(start: Date, now: Date): string {
  const midnight = (time: Date) => new Date(time).setHours(0, 0, 0, 0);
  // Rounded, because a day on which the clocks change is not 24 hours long.
  const days = Math.round((midnight(start) - midnight(now)) / DAY_MS);
  if (days === 0) return 'Today';
  if (days === 1) return 'Tomorrow';
  return (days < 7 ? weekdayFormat : dateFormat).format(start);
}
