/**
 * Turns a byte count into a short label: 1536 becomes "2 KB".
 */
const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE ** 2;

export function formatBytes(bytes: number): string {
  if (bytes < KILOBYTE) return `${bytes} B`;
  if (bytes < MEGABYTE) return `${(bytes / KILOBYTE).toFixed(0)} KB`;
  return `${(bytes / MEGABYTE).toFixed(1)} MB`;
}
