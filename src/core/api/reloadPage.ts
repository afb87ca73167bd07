/** Starts the page afresh: no store has to know how to forget a signed-in person. */
export function reloadPage(): void {
  window.location.reload();
}
