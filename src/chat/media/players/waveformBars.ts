export const BAR_COUNT = 17;

/** Heights in pixels that look like a recording; the same text always draws the same shape. */
export function waveformBars(text: string): number[] {
  let hash = 0;
  for (const character of text) hash = (Math.imul(hash, 31) + character.charCodeAt(0)) >>> 0;
  return Array.from({ length: BAR_COUNT }, (_, n) => 6 + (((hash >>> n) + 7 * n) % 17));
}
