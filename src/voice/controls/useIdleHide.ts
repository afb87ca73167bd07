import { useEffect, useState } from 'react';

const INPUTS = ['pointermove', 'pointerdown', 'keydown', 'touchstart', 'wheel'] as const;

/**
 * True once there was no input for a while, so that controls over a picture may hide. They stay as long as an element
 * matches `keepSelector`, such as a control bar under the pointer.
 */
export function useIdleHide(active: boolean, keepSelector: string, delayMs = 3000): boolean {
  const [idle, setIdle] = useState(false);

  useEffect(() => {
    if (!active) return;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => (document.querySelector(keepSelector) ? wait() : setIdle(true)), delayMs);
    };
    const wake = () => {
      setIdle(false);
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
