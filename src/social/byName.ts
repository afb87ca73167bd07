/**
 * Compares two people by display name, as `sort` expects.
 */
type Named = { displayName: string };

export const byName = (one: Named, other: Named) => one.displayName.localeCompare(other.displayName);
