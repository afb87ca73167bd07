import { type PointerEvent, useRef } from 'react';

interface DragOptions {
  /** How far the pointer goes, in both directions together, before a press becomes a drag. */
  afterPx: number;
  onMove: (dx: number, dy: number) => void;
  /** The press is over; false when it never became a drag. */
  onEnd?: (wasDrag: boolean) => void;
}

/** What was pressed at the start of a drag must stay as it was when the drag is over. */
function swallowNextClick(element: Element): void {
  const swallow = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
  };
  element.addEventListener('click', swallow, { capture: true, once: true });
  setTimeout(() => element.removeEventListener('click', swallow, { capture: true }));
}

/** Lets an element be drawn about by the pointer. Call `start` as it is pressed; the moves count from there. */
export function useDrag() {
  const press = useRef<{ id: number; x: number; y: number; isDrag: boolean } & DragOptions>(undefined);

  function start(event: PointerEvent, options: DragOptions): void {
    if (event.pointerType === 'mouse' && event.button !== 0) return;
    press.current = { id: event.pointerId, x: event.clientX, y: event.clientY, isDrag: false, ...options };
  }

  const handlers = {
    onPointerMove(event: PointerEvent) {
      const current = press.current;
      if (current?.id !== event.pointerId) return;
      const dx = event.clientX - current.x;
      const dy = event.clientY - current.y;
      if (!current.isDrag) {
        if (Math.abs(dx) + Math.abs(dy) < current.afterPx) return;
        current.isDrag = true;
        event.currentTarget.setPointerCapture(event.pointerId);
      }
      current.onMove(dx, dy);
    },
    onPointerUp: end,
    onPointerCancel: end,
  };

  function end(event: PointerEvent): void {
    const current = press.current;
    if (current?.id !== event.pointerId) return;
    press.current = undefined;
    if (current.isDrag) swallowNextClick(event.currentTarget);
    current.onEnd?.(current.isDrag);
  }

  return { start, handlers };
}
