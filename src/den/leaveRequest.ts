/**
 * Leaving a Den while its editor may hold unsaved changes. The editor can hold the request back, and let it go on once
 * its owner has decided.
 */
const LEAVE_REQUEST = 'den:leave-request';

export interface Leave {
  proceed?: () => void;
  /** The person wants to be elsewhere, and so goes on once their changes are saved. Others then stay in the Den. */
  isSwitch?: boolean;
}

/** `proceed` runs at once when nobody objects. */
export function requestLeave(proceed: () => void, isSwitch = false): void {
  const detail: Leave = { proceed, isSwitch };
  const request = new CustomEvent(LEAVE_REQUEST, { cancelable: true, detail });
  if (window.dispatchEvent(request)) proceed();
}

/** `holds` tells whether it keeps the request for itself. Returns the way to stop listening. */
export function onLeaveRequest(holds: (leave: Leave) => boolean): () => void {
  function hear(event: Event) {
    if (holds((event as CustomEvent<Leave | null>).detail ?? {})) event.preventDefault();
  }
  window.addEventListener(LEAVE_REQUEST, hear);
  return () => window.removeEventListener(LEAVE_REQUEST, hear);
}
