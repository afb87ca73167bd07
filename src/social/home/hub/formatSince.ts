const MINUTE_MS = 60_000;

const minutesSince = (time: string) => Math.round((Date.now() - Date.parse(time)) / MINUTE_MS);

function short(minutes: number): string {
  if (minutes < 60) return `${minutes}m`;
  return minutes < 1440 ? `${Math.round(minutes / 60)}h` : `${Math.round(minutes / 1440)}d`;
}

export function formatSince(time: string | null): string {
  if (!time) return '';
  const minutes = minutesSince(time);
  return minutes < 1 ? 'now' : short(minutes);
}

export const formatAgoCompact = (time: string) => `${short(Math.max(1, minutesSince(time)))} ago`;
