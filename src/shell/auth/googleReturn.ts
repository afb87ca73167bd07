const STATE_BYTES = 32;

/** Ties a Google round trip to the card that began it. */
export function drawGoogleState(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(STATE_BYTES));
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

/** The code that a deep link brings back for this round trip; null for any other link. */
export function googleCodeFrom(deepLink: string, state: string): string | null {
  if (!state || !URL.canParse(deepLink)) return null;
  const url = new URL(deepLink);
  // Engines differ on whether a custom scheme has a host: some leave "//google" in the path.
  const host = url.host || /^\/\/([^/]*)/.exec(url.pathname)?.[1];
  if (host !== 'google' || url.searchParams.get('state') !== state) return null;
  return url.searchParams.get('code') || null;
}
