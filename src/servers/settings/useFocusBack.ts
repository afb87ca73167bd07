import { useEffect, useRef } from 'react';

/** For the button that was pressed to open something in its place: it gets the focus that goes away with that. */
export function useFocusBack(isOpen: boolean) {
  const button = useRef<HTMLButtonElement>(null);
  const wasOpen = useRef(isOpen);

  useEffect(() => {
    const { activeElement } = document;
    // Lost focus falls to the page, or to the window itself. Anywhere else, it was moved on purpose.
    const isLost = activeElement === document.body || activeElement?.hasAttribute('data-layer');
    if (wasOpen.current && !isOpen && isLost) button.current?.focus({ preventScroll: true });
    wasOpen.current = isOpen;
  }, [isOpen]);

  return button;
}
