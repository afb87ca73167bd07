/**
 * Builds a duration from its units and leaves out those that are zero: 3661 gives "1 hour 1 minute
 * 1 second", 7200 gives "2 hours".
 */
const count = (number: number, unit: string) => (number ? `${number} ${unit}${number === 1 ? '' : 's'}` : '');

/** A length of time as people say it. */
export function formatDurationWords(wholeSeconds: number): string {
  // Also catches zero, which would otherwise give an empty text.
  if (wholeSeconds < 5) return 'a few seconds';
  const hours = Math.floor(wholeSeconds / 3600);
  const minutes = Math.floor(wholeSeconds / 60) % 60;
  return [count(hours, 'hour'), count(minutes, 'minute'), count(wholeSeconds % 60, 'second')]
    .filter(Boolean)
    .join(' ');
}
