import { type RefObject, useEffect, useRef } from 'react';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';

/** Keys in lower case, or by name ("Escape"), and what they do. */
type CallShortcuts = Readonly<Record<string, (() => void) | undefined>>;

interface OwnMedia {
  muted: boolean;
  cameraOn: boolean;
  screenOn: boolean;
}

/** Letters that follow a written one sooner than this belong to its word. */
const WORD_MS = 300;

/** Whether the letter would make one heard or seen. */
const reveals = (letter: string, { muted, cameraOn, screenOn }: OwnMedia) =>
  ({ m: muted, v: !cameraOn, s: !screenOn })[letter];

/** Single keys that work a call. Letters do so only while the keyboard is in its view: elsewhere, they are written. */
export function useCallShortcuts(
  view: RefObject<HTMLElement | null>,
  enabled: boolean,
  talk: () => OwnMedia,
  shortcuts: CallShortcuts,
): void {
  const latest = useRef(shortcuts);
  useEffect(() => {
    latest.current = shortcuts;
  });

  useEffect(() => {
    if (!enabled) return;
    let wroteAt = Number.NEGATIVE_INFINITY;
    let waiting: ReturnType<typeof setTimeout>[] = [];
    const callOff = () => {
      for (const timer of waiting) clearTimeout(timer);
      waiting = [];
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, timeStamp } = event;
      const isLetter = key.length === 1;
      const action = latest.current[isLetter ? key.toLowerCase() : key];
      const isTyping = isTypingTarget(target) || keepsKeys(target);
      // Whoever opens the call beside a half-written message and writes on would start their camera with the next "v".
      // "M" and "V" in quick succession are no word: that is somebody who goes away for a moment.
      const isWritten = isLetter && (isTyping || !action || timeStamp - wroteAt < WORD_MS);
      if (isWritten) {
        wroteAt = timeStamp;
        callOff();
      }
      if (event.defaultPrevented || event.isComposing || event.repeat) return;
      if (event.ctrlKey || event.metaKey || event.altKey) return;
      if (!action || isTyping || isWritten) return;
      if (isLetter && !view.current?.contains(target as Node)) return;
      event.preventDefault();
      // Whoever was writing as the view opened may go on with a word that begins with it.
      const letter = key.toLowerCase();
      if (!isLetter || !reveals(letter, talk())) action();
      else waiting.push(setTimeout(() => reveals(letter, talk()) && latest.current[letter]?.(), WORD_MS));
    };
    window.addEventListener('keydown', onKeyDown);
    return () => {
      window.removeEventListener('keydown', onKeyDown);
      callOff();
    };
  }, [enabled, view, talk]);
}
