import { type FocusEvent, type RefObject, useEffect, useState } from 'react';
import { isBeingWritten } from '@/core/ui/focusReturn';
import { isTextField } from '@/core/ui/keepFocus';
import { isInView } from '../receipts/isInView';

/**
 * By place, the message in whose box somebody wrote last; none if that was in the field below. A call's chat shows the
 * same place, and whoever goes on in there must not be led back to what they changed before.
 */
const changedIn = new Map<string, string | undefined>();

/**
 * Whoever looks something up elsewhere in the middle of a change comes back to that. In the field below, their Enter
 * would post what is half-written there. Returns the `onFocus` of what holds both.
 */
export function useReturnToEdit(place: string, scroller: RefObject<HTMLElement | null>) {
  const [left] = useState(() => changedIn.get(place));
  useEffect(() => {
    // By then, the field below has the focus, if any may have it.
    const frame = requestAnimationFrame(() => {
      const list = scroller.current;
      const field = list?.parentElement?.querySelector('.composer textarea');
      if (!list || !field || document.activeElement !== field || isBeingWritten(field)) return;
      const box = list.querySelector<HTMLElement>(`[data-mid="${left}"] textarea`);
      if (box && isInView(box, list.getBoundingClientRect())) box.focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [left, scroller]);
  return ({ target }: FocusEvent<HTMLElement>) => {
    if (isTextField(target)) changedIn.set(place, target.closest<HTMLElement>('[data-mid]')?.dataset.mid);
  };
}
