const KEY = 'velmora:pendingRoomLink';

/** Keeps the invitation of the start address until its visitor has signed in. */
export function capturePendingRoomLink(): void {
  try {
    const token = new URLSearchParams(location.search).get('room');
    if (!token) return;
    sessionStorage.setItem(KEY, token);
    history.replaceState(history.state, '', location.pathname + location.hash);
  } catch {
    // Without storage the link is lost.
  }
}

/** Hands the invitation out once, so that it cannot be redeemed twice. */
export function takePendingRoomLink(): string | null {
  try {
    const token = sessionStorage.getItem(KEY);
    sessionStorage.removeItem(KEY);
    return token;
  } catch {
    return null;
  }
}
