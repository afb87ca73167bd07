/** Whether keys pressed there are text. */
export function isTypingTarget(target: EventTarget | null): boolean {
  if (!(target instanceof HTMLElement)) return false;
  // Not every engine knows `isContentEditable`.
  const isEditable =
    target.isContentEditable || !!target.closest('[contenteditable]:not([contenteditable="false"])');
  return isEditable || target.matches('input, textarea, select');
}
