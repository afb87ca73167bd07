const NAMED = 3;

/** Who reacted, in words: the first three by name and the rest counted. */
export function reactionTooltip(
  userIds: readonly string[],
  people: ReadonlyMap<string, { displayName: string }>,
  selfId: string,
): string {
  const names = userIds.map((id) => (id === selfId ? 'You' : (people.get(id)?.displayName ?? 'Unknown')));
  const rest = names.length - NAMED;
  if (rest > 0) {
    return `${names.slice(0, NAMED).join(', ')} and ${rest} ${rest === 1 ? 'other' : 'others'}`;
  }
  const last = names.pop() ?? '';
  return names.length ? `${names.join(', ')} and ${last}` : last;
}
