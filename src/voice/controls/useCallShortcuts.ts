import { type RefObject, useEffect, useRef } from 'react';
import { isInMidSentence } from '@/core/ui/focusReturn';
import { isTypingTarget } from '@/core/ui/window/isTypingTarget';
import { keepsKeys } from '@/core/ui/window/keepsKeys';
import { letterOf } from '@/core/ui/window/letterOf';

/** Keys in lower case, or by name ("Escape"), and what they do. */
type CallShortcuts = Readonly<Record<string, (() => void) | undefined>>;

interface OwnMedia {
  muted: boolean;
  cameraOn: boolean;
  screenOn: boolean;
}

/** Letters that follow a written one sooner than this belong to its word. */
const WORD_MS = 300;

/** Many write slower than that. So soon after a written letter, another one makes nobody heard or seen. */
const SLOW_WORD_MS = 1000;

/** After this long without a letter, "M" begins no word: whoever unmutes speaks at once, and would lose a syllable. */
const CALM_MS = 2000;

/** Whether the letter would make one heard or seen. */
const reveals = (letter: string, { muted, cameraOn, screenOn }: OwnMedia) =>
  ({ m: muted, v: !cameraOn, s: !screenOn })[letter];

/** Whether nothing lies over the view, and beside it there is no message to write and no other call. */
function isAlone(view: HTMLElement | null): boolean {
  if (!view) return false;
  const others = [...document.querySelectorAll('.composer, .call-mini-stage')];
  // A call over the whole window hides the conversation behind it.
  if (others.some((other) => getComputedStyle(other).visibility === 'visible')) return false;
  const { x, y, width, height } = view.getBoundingClientRect();
  return view.contains(document.elementFromPoint?.(x + width / 2, y + height / 2) ?? null);
}

/**
 * Single keys that work a call. Letters do so while the keyboard is in its view: elsewhere, they are written. Where
 * nobody does that, "M" mutes from everywhere, and the others stop what is seen.
 */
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
    const openedAt = performance.now();
    // Whoever joins by mouse in the middle of their words may write on, once the hand is back.
    let wroteAt = isInMidSentence() ? openedAt : Number.NEGATIVE_INFINITY;
    let wasHeldBack = false;
    const waiting = new Map<string, ReturnType<typeof setTimeout>>();
    /** Turned on by their letter, which takes that back at once: a camera may still be starting. */
    const begun = new Set<string>();
    const callOff = () => {
      for (const timer of waiting.values()) clearTimeout(timer);
      waiting.clear();
      begun.clear();
    };
    const onKeyDown = (event: KeyboardEvent) => {
      const { key, target, timeStamp } = event;
      const isLetter = key.length === 1;
      const name = isLetter ? letterOf(event) : key;
      const isTyping = isTypingTarget(target) || keepsKeys(target);
      // Whoever opens the call beside a half-written message and writes on would start their camera with the next "v".
      // "M" and "V" in quick succession are no word: that is somebody who goes away for a moment, even if there can be no
      // camera yet.
      if (isLetter && (isTyping || !(name in latest.current) || timeStamp - wroteAt < WORD_MS)) {
        wroteAt = timeStamp;
        wasHeldBack = false;
        callOff();
        return;
      }
      const action = latest.current[name];
      if (!action || isTyping || event.defaultPrevented || event.isComposing || event.repeat) return;
      if (event.ctrlKey || event.metaKey || event.altKey) return;
      const pauseMs = wroteAt === openedAt ? CALM_MS : SLOW_WORD_MS;
      if (reveals(name, talk()) && timeStamp - wroteAt < pauseMs) {
        // It was written as well, and the next one may be such a letter again, as in "small". Hardly a third one: whoever
        // presses "M" on and on wants to speak.
        if (!wasHeldBack) wroteAt = timeStamp;
        wasHeldBack = true;
        return;
      }
      const isCalm =
        isLetter &&
        (name === 'm' || !reveals(name, talk())) &&
        timeStamp - Math.max(openedAt, wroteAt) > CALM_MS &&
        isAlone(view.current);
      if (isLetter && !isCalm && !view.current?.contains(target as Node)) return;
      event.preventDefault();
      const isBegun = begun.delete(name);
      if (waiting.has(name)) {
        // Pressed twice, it changes nothing.
        clearTimeout(waiting.get(name));
        waiting.delete(name);
      } else if (isBegun || isCalm || !reveals(name, talk())) action();
      else {
        // Whoever was writing as the view opened may go on with a word that begins with it.
        const begin = () => {
          waiting.delete(name);
          begun.add(name);
          latest.current[name]?.();
        };
        waiting.set(name, setTimeout(begin, WORD_MS));
      }
    };
    window.addEventListener('keydown', onKeyDown);
    return () => {
      window.removeEventListener('keydown', onKeyDown);
      callOff();
    };
  }, [enabled, view, talk]);
}
