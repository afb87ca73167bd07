import { useCallback, useEffect, useRef } from 'react';

/** Tells at any later time whether the card, menu or panel is still there. */
export function useIsOpen(): () => boolean {
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  return useCallback(() => isOpen.current, []);
}
