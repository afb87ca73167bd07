import { type RefObject, useEffect, useRef } from 'react';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';

/** Keys in lower case, or by name ("Escape"), and what they do. */
type CallShortcuts = Readonly<Record<string, (() => void) | undefined>>;

/** Letters that follow another sooner than this are a word. */
const WORD_MS = 300;

/** Single keys that work a call. Letters do so only while the keyboard is in its view: elsewhere, they are written. */
export function useCallShortcuts(
  view: RefObject<HTMLElement | null>,
  enabled: boolean,
  shortcuts: CallShortcuts,
): void {
  const latest = useRef(shortcuts);
  useEffect(() => {
    latest.current = shortcuts;
  });

  useEffect(() => {
    if (!enabled) return;
    let last = { key: '', timeStamp: Number.NEGATIVE_INFINITY };
    const onKeyDown = (event: KeyboardEvent) => {
      // Whoever opens the call beside a half-written message and writes on would start their camera with the next "v".
      const isInWord = event.key !== last.key && event.timeStamp - last.timeStamp < WORD_MS;
      if (event.key.length === 1) last = event;
      if (event.defaultPrevented || event.isComposing || event.repeat) return;
      if (event.ctrlKey || event.metaKey || event.altKey) return;
      const isLetter = event.key.length === 1;
      if (isTypingTarget(event.target) || keepsKeys(event.target)) return;
      if (isLetter && (isInWord || !view.current?.contains(event.target as Node))) return;
      const action = latest.current[isLetter ? event.key.toLowerCase() : event.key];
      if (!action) return;
      event.preventDefault();
      action();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [enabled, view]);
}
