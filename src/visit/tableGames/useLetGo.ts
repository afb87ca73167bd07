import { useEffect, useRef } from 'react';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { useVisitStore } from '../visitStore';

/**
 * Escape lets go of what the person has taken up from the table, before it means anything else.
 *
 * @param letGo tells whether there was anything
 */
export function useLetGo(letGo: () => boolean): void {
  const latest = useRef(letGo);
  latest.current = letGo;
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      const { target, key, defaultPrevented } = event;
      // The page has the keyboard when nothing else has it. What lies over the room has an Escape of its own.
      const isAtTable = target === document.body || (target as Element).closest?.('.lounge-overlay');
      if (key !== 'Escape' || defaultPrevented || !isAtTable || isTypingTarget(target)) return;
      if (!useVisitStore.getState().menu && latest.current()) event.preventDefault();
    }
    addEventListener('keydown', onKeyDown, true);
    return () => removeEventListener('keydown', onKeyDown, true);
  }, []);
}
