import { localFormat } from '@/core/ui/localFormat';
import { formatHour } from '../messages/messageTime';

const HOUR_MS = 60 * 60_000;
/** An evening this close is no longer "later". */
const MIN_AHEAD_MS = 5 * 60_000;
const EVENING_HOUR = 20;
const MORNING_HOUR = 9;

const choiceFormat = localFormat({
  weekday: 'short',
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: '2-digit',
});

/** The times that most people want, in their own time zone. */
export function schedulePresets(now: Date): { label: string; time: Date }[] {
  const at = (daysAhead: number, hour: number) =>
    new Date(now.getFullYear(), now.getMonth(), now.getDate() + daysAhead, hour);
  const evening = at(0, EVENING_HOUR);
  return [
    { label: 'In 1 hour', time: new Date(now.getTime() + HOUR_MS) },
    ...(evening.getTime() - now.getTime() > MIN_AHEAD_MS
      ? [{ label: 'Tonight at 8 PM', time: evening }]
      : []),
    { label: 'Tomorrow at 9 AM', time: at(1, MORNING_HOUR) },
  ];
}

export const formatScheduleChoice = (time: Date): string => choiceFormat.format(time);

/** Only the time for today, else the day too. */
export function formatScheduledTime(when: string, now = new Date()): string {
  const time = new Date(when);
  return time.toDateString() === now.toDateString() ? formatHour(time) : formatScheduleChoice(time);
}

/** Local time in the form of a date-and-time input. */
export function toDatetimeLocalValue(date: Date): string {
  const two = (value: number) => String(value).padStart(2, '0');
  const day = [
    String(date.getFullYear()).padStart(4, '0'),
    two(date.getMonth() + 1),
    two(date.getDate()),
  ].join('-');
  return `${day}T${two(date.getHours())}:${two(date.getMinutes())}`;
}
