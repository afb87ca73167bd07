/** A cancelable event of the window, whose `detail.proceed` leaves the Den. */
export const LEAVE_REQUEST = 'den:leave-request';

/** Leaves at once, or once the owner has answered the editor's question about what is not saved. */
export function leaveDen(proceed: () => void): void {
  const request = new CustomEvent(LEAVE_REQUEST, { cancelable: true, detail: { proceed } });
  if (window.dispatchEvent(request)) proceed();
}
