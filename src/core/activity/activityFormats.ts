import { formatAge } from './formatAge';

export function formatMinutes(minutes: number): string {
  if (minutes < 1) return '<1m';
  if (minutes < 60) return `${minutes}m`;
  const rest = minutes % 60;
  return `${Math.floor(minutes / 60)}h${rest ? ` ${rest}m` : ''}`;
}

/** Minutes, or the nearest hour. */
export function formatShortMinutes(minutes: number): string {
  return minutes < 60 ? `${minutes}m` : `${Math.round(minutes / 60)}h`;
}

export function formatAgoAt(time: string, now: number): string {
  const age = formatAge(time, now);
  return age ? `${age} ago` : 'just now';
}

/** For lists that do not tick: a minute or so is as good as now. */
export function formatTimeAgo(time: string): string {
  const age = formatAge(time, Date.now());
  return age && age !== '1m' ? `${age} ago` : 'Just now';
}
