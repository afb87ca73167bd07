import type { PointerEvent as ReactPointerEvent } from 'react';

interface DragOptions {
  /** How far the pointer goes, in both directions together, before a press becomes a drag. */
  afterPx: number;
  onMove: (dx: number, dy: number) => void;
  /** The drag is over. Not called for a mere press. */
  onEnd?: () => void;
}

/** What was pressed at the start of a drag must not take its end for a click. */
function swallowClick(): void {
  const swallow = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
  };
  window.addEventListener('click', swallow, { capture: true, once: true });
  setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));
}

/** Follows the pointer from a press on an element, wherever it goes. */
export function startDrag(press: ReactPointerEvent, { afterPx, onMove, onEnd }: DragOptions): void {
  if (press.pointerType === 'mouse' && press.button !== 0) return;
  const { pointerId, clientX, clientY, currentTarget } = press;
  const ending = new AbortController();
  const { signal } = ending;
  let isDrag = false;

  function move(event: PointerEvent): void {
    if (event.pointerId !== pointerId) return;
    const dx = event.clientX - clientX;
    const dy = event.clientY - clientY;
    if (!isDrag) {
      if (Math.abs(dx) + Math.abs(dy) < afterPx) return;
      isDrag = true;
      // From here on also outside the browser's window.
      currentTarget.setPointerCapture(pointerId);
    }
    onMove(dx, dy);
  }
  function end(event: PointerEvent): void {
    if (event.pointerId !== pointerId) return;
    ending.abort();
    if (!isDrag) return;
    swallowClick();
    onEnd?.();
  }
  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', end, { signal });
  window.addEventListener('pointercancel', end, { signal });
}
