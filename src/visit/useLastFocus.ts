import { type RefObject, useEffect, useRef } from 'react';

/** What had the focus in there last, for whoever comes back. The tablet's bar doesn't count: it goes with the tablet. */
export function useLastFocus(area: RefObject<HTMLElement | null>): RefObject<HTMLElement | null> {
  const last = useRef<HTMLElement>(null);
  useEffect(() => {
    const element = area.current;
    const remember = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && !target.closest('[data-tablet-bar]')) last.current = target;
    };
    element?.addEventListener('focusin', remember);
    return () => element?.removeEventListener('focusin', remember);
  }, [area]);
  return last;
}
