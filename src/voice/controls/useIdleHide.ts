import { useEffect, useState } from 'react';

const INPUTS = ['pointermove', 'pointerdown', 'keydown', 'touchstart', 'wheel'] as const;

const controlAt = (target: EventTarget | null) =>
  target instanceof Element ? target.closest('button, a, input') : null;

/** Some controls only fade, and lie there unseen. */
const isSeen = (control: Element | null) => control?.checkVisibility?.({ checkOpacity: true }) !== false;

/**
 * A finger brings the controls back as it comes down, and they are under it as it goes up: a tap on the picture would
 * unmute or hang up. It works only what could be seen there before.
 */
function worksOnly(below: Element | null): void {
  const tap = new AbortController();
  const { signal } = tap;
  addEventListener('pointerdown', () => tap.abort(), { capture: true, signal });
  const onClick = (click: MouseEvent) => {
    if (click.detail > 0 && controlAt(click.target) !== below) click.stopPropagation();
  };
  // Only the first: words beside a switch pass theirs on to it.
  addEventListener('click', onClick, { capture: true, once: true, signal });
}

/**
 * True once there was no input for a while, so that controls over a picture may hide. They stay as long as an element
 * matches `keepSelector`, such as a control bar under the pointer.
 */
export function useIdleHide(active: boolean, keepSelector: string, delayMs = 3000): boolean {
  const [idle, setIdle] = useState(false);

  useEffect(() => {
    if (!active) return;
    let timer: ReturnType<typeof setTimeout>;
    let isHidden = false;
    const hide = (hidden: boolean) => {
      isHidden = hidden;
      setIdle(hidden);
    };
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => (document.querySelector(keepSelector) ? wait() : hide(true)), delayMs);
    };
    const wake = (input?: Event) => {
      if (isHidden && input?.type === 'pointerdown') {
        const below = controlAt(input.target);
        worksOnly(isSeen(below) ? below : null);
      }
      hide(false);
      wait();
    };
    wake();
    for (const input of INPUTS) window.addEventListener(input, wake, { passive: true });
    return () => {
      clearTimeout(timer);
      for (const input of INPUTS) window.removeEventListener(input, wake);
    };
  }, [active, keepSelector, delayMs]);

  return active && idle;
}
