/**
 * Words a time's age in rounded minutes, then hours, then a local date; a future time reads as
 * just now.
 */
const MINUTES_A_DAY = 24 * 60;

export function formatMemoryAge(time: string, now = Date.now()): string {
  const minutes = Math.round((now - Date.parse(time)) / 60_000);
  if (minutes < 1) return 'just now';
  if (minutes < 60) return `${minutes}m ago`;
  if (minutes < MINUTES_A_DAY) return `${Math.round(minutes / 60)}h ago`;
  return new Date(time).toLocaleDateString();
}
