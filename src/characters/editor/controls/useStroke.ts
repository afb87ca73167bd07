import { useRef } from 'react';
import type { Stroke } from '../look/lookHistory';

/** Changes that follow each other more quickly than this are one, as when an arrow key is held. */
const PAUSE_MS = 600;

/** Tells which changes of a dragged or typed-in field belong together, so that one undo takes them all back. */
export function useStroke() {
  const stroke = useRef<{ id: Stroke; endedAt: number }>({ id: Symbol(), endedAt: Infinity });

  return {
    /** For each change. */
    current(): Stroke {
      const isOver = performance.now() - stroke.current.endedAt > PAUSE_MS;
      stroke.current = { id: isOver ? Symbol() : stroke.current.id, endedAt: Infinity };
      return stroke.current.id;
    },
    /** For the field's `ref`. React has no event of its own for the end of a drag. */
    watchEnd(field: HTMLInputElement | null) {
      const end = () => {
        stroke.current.endedAt = performance.now();
      };
      field?.addEventListener('change', end);
      return () => field?.removeEventListener('change', end);
    },
  };
}
