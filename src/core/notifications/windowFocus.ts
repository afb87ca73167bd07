import { isVideoFull } from '@/core/ui/isVideoFull';

type FocusListener = (focused: boolean) => void;

const listeners = new Set<FocusListener>();
/** Behind a film, nobody reads what is written, nor what a notice says. */
const isVisible = () => document.visibilityState === 'visible' && !isVideoFull();

let focused = isVisible() && document.hasFocus();

/** Whether the page is visible and has the input focus. */
export function isWindowFocused(): boolean {
  return focused;
}

export function onWindowFocusChange(listener: FocusListener): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

function setFocused(next: boolean): void {
  if (next === focused) return;
  focused = next;
  for (const listener of listeners) listener(focused);
}

window.addEventListener('focus', () => setFocused(isVisible()));
window.addEventListener('blur', () => setFocused(false));
for (const event of ['visibilitychange', 'fullscreenchange'])
  document.addEventListener(event, () => setFocused(isVisible() && document.hasFocus()));
// Desktop shells and embedded frames can swallow the focus event; input is proof enough.
for (const event of ['pointerdown', 'keydown']) {
  window.addEventListener(event, () => setFocused(isVisible()), { capture: true, passive: true });
}
