import { useEffect, useMemo } from 'react';
import type { ReturnTarget } from './pipSource';
import { returnToCall } from './returnToCall';

/** The way from a floating window back to the talk that it showed. */
export function useReturn() {
  const way = useMemo(() => {
    let shown: ReturnTarget | undefined;
    let pending: ReturnTarget | undefined;
    function goWhenHere(): void {
      if (!pending || document.hidden || !document.hasFocus()) return;
      const target = pending;
      pending = undefined;
      returnToCall(target);
    }
    return {
      goWhenHere,
      /** The window is open and shows this talk, if any. */
      shows(target: ReturnTarget | undefined) {
        shown = target;
        pending = undefined;
      },
      /** The window has closed. Whoever is elsewhere is not called back, but finds the talk on their return. */
      closed() {
        pending = shown;
        shown = undefined;
        goWhenHere();
      },
      goNow() {
        const target = shown;
        shown = undefined;
        if (target) returnToCall(target);
      },
    };
  }, []);

  useEffect(() => {
    window.addEventListener('focus', way.goWhenHere);
    document.addEventListener('visibilitychange', way.goWhenHere);
    return () => {
      window.removeEventListener('focus', way.goWhenHere);
      document.removeEventListener('visibilitychange', way.goWhenHere);
    };
  }, [way]);
  return way;
}
