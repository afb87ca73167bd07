import { tabValues } from '@/core/state/storedValues';

const KEY = 'velmora:sessionExpired';
const TEXT = 'Your session expired. Please sign in again.';

/** Losing a session reloads the page; the mark lets the page that follows say why. */
export function rememberExpiry(): string {
  tabValues.write(KEY, '1');
  return TEXT;
}

/** The message once, on the first page after the loss; otherwise null. */
export function takeExpiryNotice(): string | null {
  const expired = tabValues.read(KEY) !== null;
  tabValues.write(KEY, null);
  return expired ? TEXT : null;
}
