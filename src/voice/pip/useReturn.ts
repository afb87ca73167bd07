import { useEffect, useMemo } from 'react';
import { onPageEvent } from '@/core/pageEvents';
import { settlePlace } from '@/core/ui/settleMoved';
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
      // The press that brings the page to the front is meant for what the talk is about to cover, not for "Leave call".
      settlePlace(new DOMRect(0, 0, innerWidth, innerHeight));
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
      /** The person comes back for something else. */
      forget() {
        pending = undefined;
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
    // A pressed notification is told before the page has the focus.
    const stopHearing = onPageEvent('velmora:push-nav', way.forget);
    return () => {
      stopHearing();
      window.removeEventListener('focus', way.goWhenHere);
      document.removeEventListener('visibilitychange', way.goWhenHere);
    };
  }, [way]);
  return way;
}
