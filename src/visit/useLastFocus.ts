import { type RefObject, useEffect, useRef } from 'react';

/**
 * What had the focus in there last, for whoever comes back. The tablet's bar doesn't count: it goes with the tablet.
 *
 * @param panels matches what belongs to it, and lies elsewhere in the page
 */
export function useLastFocus(
  area: RefObject<HTMLElement | null>,
  panels?: string,
): RefObject<HTMLElement | null> {
  const last = useRef<HTMLElement>(null);
  useEffect(() => {
    const element = area.current;
    const remember = ({ target }: FocusEvent) => {
      if (!(target instanceof HTMLElement) || target.closest('[data-tablet-bar]')) return;
      // What lies over it while it is out of reach, such as the tablet, is no part of it.
      const isInPanel = panels && !element?.inert && target.closest(panels);
      if (element?.contains(target) || isInPanel) last.current = target;
    };
    document.addEventListener('focusin', remember);
    return () => document.removeEventListener('focusin', remember);
  }, [area, panels]);
  return last;
}
