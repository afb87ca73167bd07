import { type RefObject, useEffect, useRef } from 'react';
import { useHoldsUnsaved } from './leaveDialog';

interface OpenWindow {
  /** Closing it would lose something. */
  isUnsaved: () => boolean;
  /** Asks whether that may be lost, and goes on if so. */
  ask: (goOn: () => void) => void;
  close: () => void;
}

/** The newest last. */
const openWindows = new Set<RefObject<OpenWindow>>();

/** For each window over the page, for as long as it is there. */
export function useOpenWindow(window: OpenWindow): void {
  const latest = useRef(window);
  latest.current = window;
  // Each time: one that was closed may be asked for again before it is gone, and then stays.
  useEffect(() => void openWindows.add(latest));
  useEffect(() => () => void openWindows.delete(latest), []);
}

/**
 * Closes every window and goes on to a place that they would hide. What somebody has typed or chosen in one of them is
 * not lost without a question.
 */
export function leaveWindows(go: () => void, agreed: readonly RefObject<OpenWindow>[] = []): void {
  const asking = [...openWindows].findLast(
    (window) => !agreed.includes(window) && window.current.isUnsaved(),
  );
  if (asking) {
    asking.current.ask(() => leaveWindows(go, [...agreed, asking]));
    return;
  }
  for (const window of [...openWindows].reverse()) {
    // It is still drawn for a moment, and would ask again on the next stretch of the way.
    openWindows.delete(window);
    window.current.close();
  }
  go();
}

/**
 * While true, the window around makes way for nothing that begins by itself, and asks whoever is led elsewhere, such as
 * by an invitation. Whoever closes it is not asked, as that is meant.
 */
export const useStaysOpen = (isNeeded: boolean): void => useHoldsUnsaved(isNeeded, 'neededForms');

/** Somebody has typed or chosen something in one of them. */
export const isWindowUnsaved = (): boolean => [...openWindows].some(({ current }) => current.isUnsaved());

/** Makes way for something that begins below them, unless somebody has typed or chosen something there: they go on. */
export function clearWindows(): void {
  if (!isWindowUnsaved()) leaveWindows(() => undefined);
}
