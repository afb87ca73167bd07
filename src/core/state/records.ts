/**
 * Helpers for stores whose views redraw whenever an object is a new one:
 * each gives back the old object when nothing changed.
 */

/** The old value when the new one says the same. */
export function keepSame<T>(old: T, next: T): T {
  return old === next || JSON.stringify(old) === JSON.stringify(next) ? old : next;
}

export function withEntry<V>(map: Record<string, V>, key: string, value: V): Record<string, V> {
  return Object.is(map[key], value) ? map : { ...map, [key]: value };
}

export function withoutEntry<V>(map: Record<string, V>, key: string): Record<string, V> {
  if (!(key in map)) return map;
  const { [key]: _, ...others } = map;
  return others;
}

export function withMember<T>(list: T[], member: T, present: boolean): T[] {
  if (list.includes(member) === present) return list;
  return present ? [...list, member] : list.filter((entry) => entry !== member);
}

/** A newly loaded list in which every entry that says the same is still the old object. */
export function keepSameEntries<T extends { id: string }>(old: T[], next: T[]): T[] {
  const known = new Map(old.map((entry) => [entry.id, entry]));
  const list = next.map((entry) => keepSame(known.get(entry.id) ?? entry, entry));
  return list.length === old.length && list.every((entry, index) => entry === old[index]) ? old : list;
}
