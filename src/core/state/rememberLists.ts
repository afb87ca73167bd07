/**
 * Fetches the list of each id once for as long as the page lives. A failed fetch gives an empty list
 * and is tried again the next time.
 */
export function rememberLists<T>(fetchList: (id: string) => Promise<T[]>) {
  const known = new Map<string, T[]>();
  return {
    /** What was fetched before. */
    known: (id: string): T[] | undefined => known.get(id),
    async get(id: string): Promise<T[]> {
      const list = known.get(id) ?? (await fetchList(id).catch(() => null));
      if (list) known.set(id, list);
      return list ?? [];
    },
  };
}
