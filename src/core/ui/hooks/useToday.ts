import { useSyncExternalStore } from 'react';

/** Timers stand still while a computer sleeps: one set for midnight would come hours late. */
const LONGEST_WAIT_MS = 60_000;

function untilMidnightMs(): number {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1).getTime() - now.getTime();
}

function subscribe(onChange: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    timer = setTimeout(
      () => {
        onChange();
        wait();
      },
      Math.min(untilMidnightMs(), LONGEST_WAIT_MS),
    );
  };
  wait();
  window.addEventListener('focus', onChange);
  return () => {
    clearTimeout(timer);
    window.removeEventListener('focus', onChange);
  };
}

/**
 * Draws a component anew when another day begins, for words such as "Today", and where the clocks show another time.
 * Gives when the day began.
 */
export function useToday(): number {
  return useSyncExternalStore(subscribe, () => new Date().setHours(0, 0, 0, 0));
}
