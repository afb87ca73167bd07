import { type PointerEvent, useEffect, useMemo, useRef } from 'react';

const LONG_PRESS_MS = 500;
const MAX_MOVE_PX = 10;

type LongPressCallback = (x: number, y: number) => void;

/**
 * Stands in for the right click on touch screens. Attach `handlers` to the element; its click handler calls `fired()`
 * first and ignores the click when that is true, because it only ends the long press.
 */
export function useLongPress(callback?: LongPressCallback) {
  const latest = useRef(callback);
  useEffect(() => {
    latest.current = callback;
  });
  const enabled = callback !== undefined;

  const press = useMemo(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    let start = { x: 0, y: 0 };
    let hasFired = false;
    const cancel = () => clearTimeout(timer);

    const handlers = {
      onPointerDown(event: PointerEvent) {
        // Another press than the long one, wherever it is.
        hasFired = false;
        if (event.pointerType === 'mouse') return;
        // React also passes on presses in menus and dialogs that the element renders elsewhere on the page.
        if (!event.currentTarget.contains(event.target as Node)) return;
        cancel();
        start = { x: event.clientX, y: event.clientY };
        timer = setTimeout(() => {
          hasFired = true;
          latest.current?.(start.x, start.y);
        }, LONG_PRESS_MS);
      },
      onPointerMove(event: PointerEvent) {
        if (Math.hypot(event.clientX - start.x, event.clientY - start.y) > MAX_MOVE_PX) cancel();
      },
      onPointerUp: cancel,
      onPointerCancel: cancel,
    };

    function fired() {
      const answer = hasFired;
      hasFired = false;
      return answer;
    }

    return { handlers, fired, cancel };
  }, []);

  useEffect(() => press.cancel, [press]);
  return { handlers: enabled ? press.handlers : undefined, fired: press.fired };
}
