import { useEffect, useMemo } from 'react';
import { onPageEvent } from '@/core/pageEvents';
import { isWindowUnsaved } from '@/core/ui/leaveWindows';
import { settleWindow } from '@/core/ui/settleMoved';
import type { ReturnTarget } from './pipSource';
import { returnToCall } from './returnToCall';

/** Whether the person sees the talk anyway: what they press there is meant. */
function isInSight({ session }: ReturnTarget): boolean {
  const middle = document.elementFromPoint?.(innerWidth / 2, innerHeight / 2);
  return !!middle?.closest(session === 'direct' ? '.cv-full' : '[data-voice-view="inside"]');
}

/** The way from a floating window back to the talk that it showed. */
export function useReturn() {
  const way = useMemo(() => {
    let shown: ReturnTarget | undefined;
    let pending: ReturnTarget | undefined;
    function goWhenHere(): void {
      if (!pending || document.hidden || !document.hasFocus()) return;
      const target = pending;
      pending = undefined;
      // Whoever writes in a dialog goes on there: perhaps the picture only lay over that.
      if (isWindowUnsaved()) return;
      const isCovering = !isInSight(target);
      // The press that brings the page to the front is meant for what the talk now covers, not for "Leave call".
      if (returnToCall(target) && isCovering) settleWindow();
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
