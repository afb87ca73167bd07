const KEY = 'velmora:sessionExpired';
const TEXT = 'Your session expired. Please sign in again.';

/** Losing a session reloads the page; the mark lets the page that follows say why. */
export function rememberExpiry(): string {
  try {
    sessionStorage.setItem(KEY, '1');
  } catch {
    // Without storage the message is lost with the page.
  }
  return TEXT;
}

/** The message once, on the first page after the loss; otherwise null. */
export function takeExpiryNotice(): string | null {
  try {
    const expired = sessionStorage.getItem(KEY) !== null;
    sessionStorage.removeItem(KEY);
    return expired ? TEXT : null;
  } catch {
    return null;
  }
}
