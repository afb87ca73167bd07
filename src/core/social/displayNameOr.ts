/**
 * Trims the name; a missing or blank one gives the fallback.
 */
export function displayNameOr(fallback: string, name: string | null | undefined): string {
  return name?.trim() || fallback;
}
