import { tabValues } from '@/core/state/storedValues';

const KEY = 'velmora:pendingRoomLink';

/** Keeps the invitation of the start address until its visitor has signed in. */
export function capturePendingRoomLink(): void {
  const token = new URLSearchParams(location.search).get('room');
  if (token && tabValues.write(KEY, token)) {
    history.replaceState(history.state, '', location.pathname + location.hash);
  }
}

/** Hands the invitation out once, so that it cannot be redeemed twice. */
export function takePendingRoomLink(): string | null {
  const token = tabValues.read(KEY);
  tabValues.write(KEY, null);
  return token;
}
