/** Who reacted, in words: the first few by name and the rest counted, with those who are no longer here. */
export function reactionTooltip(
  userIds: readonly string[],
  people: ReadonlyMap<string, { displayName: string }>,
  selfId: string,
  named = 3,
): string {
  const known = userIds.flatMap((id) => (id === selfId ? 'You' : (people.get(id)?.displayName ?? [])));
  const names = known.slice(0, named);
  const rest = userIds.length - names.length;
  if (rest > 0 && !names.length) return rest === 1 ? '1 person' : `${rest} people`;
  const last = rest > 0 ? `${rest} ${rest === 1 ? 'other' : 'others'}` : (names.pop() ?? '');
  return names.length ? `${names.join(', ')} and ${last}` : last;
}
