/**
 * What a list has gained at its end since it was last looked at; null when it has changed in another way. Nearly every
 * change of a conversation is such a gain, and the thousands of messages before it need not be gone through again.
 */
export function addedAtEnd<T>(before: readonly T[], now: readonly T[]): readonly T[] | null {
  const isLonger = now[0] === before[0] && now[before.length - 1] === before.at(-1);
  return isLonger && now.length >= before.length ? now.slice(before.length) : null;
}
