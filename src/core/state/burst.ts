/** Short enough to look immediate, long enough to spare the page most redraws in a flood. */
const BURST_WINDOW_MS = 40;

/**
 * Applies an item that comes alone at once, and those that follow closely together: a busy channel
 * redraws 25 times a second at most, which leaves the page time to take keystrokes.
 */
export function createBurst<T>(apply: (items: T[]) => void) {
  let waiting: T[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  const flush = () => {
    if (waiting.length === 0) return;
    const items = waiting;
    waiting = [];
    apply(items);
  };
  const openWindow = () => {
    timer = setTimeout(() => {
      timer = undefined;
      if (waiting.length === 0) return;
      openWindow();
      flush();
    }, BURST_WINDOW_MS);
  };

  return {
    add(item: T): void {
      waiting.push(item);
      // Timers of a hidden page may sleep for a minute, and its notifications must not.
      if (timer && !document.hidden) return;
      if (!timer) openWindow();
      flush();
    },
    /** Applies what waits; called before anything that depends on it. */
    flush,
  };
}
