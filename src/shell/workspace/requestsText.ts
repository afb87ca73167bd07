/** The end of a label that also counts the friend requests waiting behind its button. */
export function requestsText(count: number): string {
  return count > 0 ? `, ${count} incoming friend ${count === 1 ? 'request' : 'requests'}` : '';
}
