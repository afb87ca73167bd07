const AWAY_AFTER_MS = 300_000;
const INPUT_EVENTS = ['mousemove', 'mousedown', 'keydown', 'wheel', 'touchstart'] as const;

/** Tells the server; rejects, or does nothing, while there is no connection. */
type AwaySender = (away: boolean) => Promise<unknown> | undefined;

let away = false;
let running = false;
let timer: ReturnType<typeof setTimeout> | undefined;
let send: AwaySender | undefined;

/** Registered by the owner of the connection, which also calls `announceAway`. */
export function setAwaySender(sender: AwaySender): void {
  send = sender;
}

/**
 * Sends the present state. Called after every connect: whatever changed while there was no connection
 * has not been heard, and a new connection may count as a person who is there.
 */
export function announceAway(): void {
  if (running) tellServer();
}

function tellServer(): void {
  send?.(away)?.catch(() => undefined);
}

export function setAway(next: boolean): void {
  if (next === away) return;
  away = next;
  tellServer();
}

export function armAwayTimer(): void {
  clearTimeout(timer);
  timer = setTimeout(() => setAway(true), AWAY_AFTER_MS);
}

export function markActive(): void {
  setAway(false);
  armAwayTimer();
}

export function onVisibilityAway(): void {
  if (document.visibilityState === 'hidden') setAway(true);
  else markActive();
}

/** Starts watching and returns the way to stop. One tracker runs per page; a second start changes nothing. */
export function startAwayTracker(): () => void {
  if (running) return () => undefined;
  running = true;

  const listening = new AbortController();
  const { signal } = listening;
  for (const event of INPUT_EVENTS) window.addEventListener(event, markActive, { passive: true, signal });
  document.addEventListener('visibilitychange', onVisibilityAway, { signal });
  window.addEventListener('focus', markActive, { signal });
  window.addEventListener('blur', () => setAway(true), { signal });
  armAwayTimer();

  return () => {
    if (signal.aborted) return;
    running = false;
    clearTimeout(timer);
    listening.abort();
  };
}
