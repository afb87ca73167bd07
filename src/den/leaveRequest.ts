/**
 * Leaving a Den while its editor may hold unsaved changes. The editor can hold the request back, and let it go on once
 * its owner has decided.
 */
const LEAVE_REQUEST = 'den:leave-request';

type LeaveRequest = CustomEvent<{ proceed?: () => void }>;

/** `proceed` runs at once when nobody objects. */
export function requestLeave(proceed: () => void): void {
  const request = new CustomEvent(LEAVE_REQUEST, { cancelable: true, detail: { proceed } });
  if (window.dispatchEvent(request)) proceed();
}

/** `holds` tells whether it keeps the request for itself. Returns the way to stop listening. */
export function onLeaveRequest(holds: (proceed?: () => void) => boolean): () => void {
  function hear(event: Event) {
    if (holds((event as LeaveRequest).detail?.proceed)) event.preventDefault();
  }
  window.addEventListener(LEAVE_REQUEST, hear);
  return () => window.removeEventListener(LEAVE_REQUEST, hear);
}
