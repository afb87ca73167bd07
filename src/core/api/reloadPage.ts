let isMeant = false;

/** Whether the page is going because it was told to: then nobody has to be asked. */
export const isReloadMeant = (): boolean => isMeant;

/** Starts the page afresh: no store has to know how to forget a signed-in person. */
export function reloadPage(): void {
  isMeant = true;
  window.location.reload();
}
