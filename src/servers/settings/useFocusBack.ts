import { useEffect, useRef } from 'react';

/**
 * For the button that was pressed to open something in its place, or what holds it: it gets the focus that goes away
 * with that.
 */
export function useFocusBack<Place extends HTMLElement = HTMLButtonElement>(isOpen: boolean) {
  const place = useRef<Place>(null);
  const wasOpen = useRef(isOpen);

  useEffect(() => {
    const { activeElement } = document;
    // Lost focus falls to the page, or to the window itself. Anywhere else, it was moved on purpose.
    const isLost = activeElement === document.body || activeElement?.hasAttribute('data-layer');
    if (wasOpen.current && !isOpen && isLost) {
      const button = place.current?.querySelector('button') ?? place.current;
      button?.focus({ preventScroll: true });
    }
    wasOpen.current = isOpen;
  }, [isOpen]);

  return place;
}
