/** Keeps a press from leading out of the program by mistake, which would end the talk. */
export function stayOnPage(signal: AbortSignal): void {
  // The mouse's side buttons would turn back to the page before this one.
  const refuseSideButton = (event: MouseEvent) => event.button > 2 && event.preventDefault();
  window.addEventListener('mouseup', refuseSideButton, { capture: true, signal });

  // So would these keys. On a Mac, they move the caret by a word.
  const refuseKeys = (event: KeyboardEvent) =>
    event.altKey &&
    /^Arrow(Left|Right)$/.test(event.key) &&
    !navigator.platform.startsWith('Mac') &&
    event.preventDefault();
  window.addEventListener('keydown', refuseKeys, { signal });
}
