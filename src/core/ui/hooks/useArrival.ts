import { type PointerEvent, useRef } from 'react';

/**
 * Handlers that tell when somebody moves the pointer onto an element. Entering alone doesn't say so: it also happens
 * when the page moves under a pointer that rests.
 */
export function useArrival(onArrive: (event: PointerEvent) => void) {
  const isAwaited = useRef(false);
  return {
    onPointerEnter() {
      isAwaited.current = true;
    },
    onPointerMove(event: PointerEvent) {
      if (!isAwaited.current) return;
      isAwaited.current = false;
      onArrive(event);
    },
  };
}
