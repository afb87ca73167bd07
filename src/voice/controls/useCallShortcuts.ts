import { useEffect, useRef } from 'react';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';

/** Keys in lower case, or by name ("Escape"), and what they do. */
type CallShortcuts = Readonly<Record<string, (() => void) | undefined>>;

/** An open 3D room hears the keys itself. */
const OPEN_ROOM = '.lounge-overlay:not([inert])';

/** Single keys that work a call while its view shows. */
export function useCallShortcuts(enabled: boolean, shortcuts: CallShortcuts): void {
  const latest = useRef(shortcuts);
  useEffect(() => {
    latest.current = shortcuts;
  });

  useEffect(() => {
    if (!enabled) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.defaultPrevented || event.isComposing || event.repeat) return;
      if (event.ctrlKey || event.metaKey || event.altKey) return;
      if (isTypingTarget(event.target) || document.querySelector(OPEN_ROOM)) return;
      const action = latest.current[event.key.length === 1 ? event.key.toLowerCase() : event.key];
      if (!action) return;
      event.preventDefault();
      action();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [enabled]);
}
