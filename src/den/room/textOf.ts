const inOrder = (_: string, value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)))
    : value;

/** The same for parts of a Den that say the same. The server may give their fields in another order. */
export const textOf = (part: unknown): string => JSON.stringify(part, inOrder) ?? '';
