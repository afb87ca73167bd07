/**
 * Turns a byte count into whole KB or MB, or GB with one decimal.
 */
const KB = 1024;
const MB = KB ** 2;
const GB = KB ** 3;

export function formatStorageSize(bytes: number): string {
  if (bytes >= GB) return `${(Math.round((bytes / GB) * 10) / 10).toFixed(1)} GB`;
  return bytes >= MB ? `${Math.round(bytes / MB)} MB` : `${Math.round(bytes / KB)} KB`;
}
