const MINUTE_MS = 60_000;
const HOUR_MINUTES = 60;
const DAY_MINUTES = 24 * HOUR_MINUTES;

/** How long ago something was, as short as can be; nothing for what never was. */
export function formatSince(time: string | null, now: number): string {
  if (!time) return '';
  const minutes = Math.round((now - Date.parse(time)) / MINUTE_MS);
  if (minutes < 1) return 'now';
  if (minutes < HOUR_MINUTES) return `${minutes}m`;
  if (minutes < DAY_MINUTES) return `${Math.round(minutes / HOUR_MINUTES)}h`;
  return `${Math.round(minutes / DAY_MINUTES)}d`;
}
