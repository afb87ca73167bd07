/** A touch keyboard that comes up by itself covers half of the screen. */
export const HAS_KEYBOARD = '(pointer: fine)';

export const isFocusTaken = () => !!document.activeElement?.closest('input, textarea, [data-layer]');

/**
 * For every way to a conversation. The field of a new one takes the focus by itself, which this does for one that was
 * open already.
 */
export function enterConversation(): void {
  const { activeElement } = document;
  // The search that led there stays beside it, and would get what is written next.
  if (activeElement?.matches('.search input:not([data-layer] *)')) (activeElement as HTMLElement).blur();
  // By then, what led here is closed and another conversation shown.
  requestAnimationFrame(() => {
    if (isFocusTaken() || !matchMedia(HAS_KEYBOARD).matches) return;
    document.querySelector<HTMLElement>('.main .composer textarea')?.focus({ preventScroll: true });
  });
}
