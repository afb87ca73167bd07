import { type FocusEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { isBeingWritten } from '@/core/ui/focusReturn';
import { isTextField } from '@/core/ui/keepFocus';
import { isInView } from '../receipts/isInView';

/** By place, the message that somebody was changing as they left, unless they had gone on to the next one. */
const leftIn = new Map<string, string | undefined>();

/**
 * Whoever looks something up elsewhere in the middle of a change comes back to that. In the field below, their Enter
 * would post what is half-written there. Returns the `onFocus` of what holds both.
 */
export function useReturnToEdit(place: string, scroller: RefObject<HTMLElement | null>) {
  const [left] = useState(() => leftIn.get(place));
  const changing = useRef<string>(undefined);
  useEffect(() => {
    // By then, the field below has the focus, if any may have it.
    const frame = requestAnimationFrame(() => {
      const list = scroller.current;
      const field = list?.parentElement?.querySelector('.composer textarea');
      if (!list || !field || document.activeElement !== field || isBeingWritten(field)) return;
      const box = list.querySelector<HTMLElement>(`[data-mid="${left}"] textarea`);
      if (box && isInView(box, list.getBoundingClientRect())) box.focus({ preventScroll: true });
    });
    return () => {
      cancelAnimationFrame(frame);
      leftIn.set(place, changing.current);
    };
  }, [place, left, scroller]);
  return ({ target }: FocusEvent<HTMLElement>) => {
    if (isTextField(target)) changing.current = target.closest<HTMLElement>('[data-mid]')?.dataset.mid;
  };
}
