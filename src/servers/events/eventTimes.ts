import { formatClock } from '@/core/ui/formatClock';
import { localFormat } from '@/core/ui/localFormat';
import type { ServerEvent } from '@/core/wire/events';
import type { IsoTime } from '@/core/wire/values';

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

const weekdayFormat = localFormat({ weekday: 'long' });
const dateFormat = localFormat({ day: 'numeric', month: 'short' });

const twoDigits = (value: number) => String(value).padStart(2, '0');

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

/** When a repeating event comes round; null for one that doesn't. */
export function repeatLabel({
  frequency,
  startTime,
}: Pick<ServerEvent, 'frequency' | 'startTime'>): string | null {
  const day = weekdayFormat.format(new Date(startTime));
  switch (frequency) {
    case 'Weekly':
      return `Every ${day}`;
    case 'Biweekly':
      return `Every other ${day}`;
    case 'Monthly':
      return 'Every month';
    default:
      return null;
  }
}

function dayLabel(start: Date, now: Date): string {
  const midnight = (time: Date) => new Date(time).setHours(0, 0, 0, 0);
  // Rounded, because a day on which the clocks change is not 24 hours long.
  const days = Math.round((midnight(start) - midnight(now)) / DAY_MS);
  if (days === 0) return 'Today';
  if (days === 1) return 'Tomorrow';
  return (days < 7 ? weekdayFormat : dateFormat).format(start);
}

/** The grace is for a half hour that was chosen in its first minute. */
export const startedOverAMinuteAgo = (startTime: IsoTime | null): boolean =>
  !!startTime && Date.now() - Date.parse(startTime) > MINUTE_MS;

export const isNewEvent = ({ status, createdAt }: Pick<ServerEvent, 'status' | 'createdAt'>): boolean =>
  status === 'Scheduled' && Date.now() - Date.parse(createdAt) < DAY_MS;

/** A time of the day as forms hold it, such as 19:30, with its label. */
export const timeOption = (value: string): { value: string; label: string } => ({
  value,
  label: formatClock(new Date(`2000-01-01T${value}`)),
});

/** The times at which an event may start. */
export const HALF_HOUR_OPTIONS = Array.from({ length: 48 }, (_, index) =>
  timeOption(`${twoDigits(Math.floor(index / 2))}:${index % 2 ? '30' : '00'}`),
);

/** As date and time fields hold it. */
export function toLocalFields(when: Date): { date: string; time: string } {
  const year = String(when.getFullYear()).padStart(4, '0');
  return {
    date: `${year}-${twoDigits(when.getMonth() + 1)}-${twoDigits(when.getDate())}`,
    time: `${twoDigits(when.getHours())}:${twoDigits(when.getMinutes())}`,
  };
}

/** The first half hour that is at least an hour away. */
export function defaultEventStart(now = new Date()): { date: string; time: string } {
  const start = new Date(now.getTime() + HOUR_MS);
  if (start.getMinutes() > 30) start.setHours(start.getHours() + 1, 0, 0, 0);
  else start.setMinutes(30, 0, 0);
  return toLocalFields(start);
}

/** Null when the fields hold no date and time. */
export function toEventIso(date: string, time: string): IsoTime | null {
  if (!date || !time) return null;
  const [year = Number.NaN, month = Number.NaN, day = Number.NaN] = date.split('-').map(Number);
  const [hour = Number.NaN, minute = Number.NaN] = time.split(':').map(Number);
  const start = new Date(year, month - 1, day, hour, minute);
  return Number.isNaN(start.getTime()) ? null : start.toISOString();
}
