const COUNT_KEY = 'velmora:crash-count';
const FIRST_KEY = 'velmora:crash-first-ts';
const WINDOW_MS = 20_000;
const MAX_RESTARTS = 3;

/** Notes one crash. True while the program may restart by itself, which ends a crash at every start. */
export function countCrash(): boolean {
  try {
    const now = Date.now();
    const first = Number(sessionStorage.getItem(FIRST_KEY));
    const sameWindow = first !== 0 && now - first < WINDOW_MS;
    const count = sameWindow ? Number(sessionStorage.getItem(COUNT_KEY)) + 1 : 1;
    sessionStorage.setItem(COUNT_KEY, String(count));
    if (!sameWindow) sessionStorage.setItem(FIRST_KEY, String(now));
    return count <= MAX_RESTARTS;
  } catch {
    return true;
  }
}

export function clearCrashCounter(): void {
  try {
    sessionStorage.removeItem(COUNT_KEY);
    sessionStorage.removeItem(FIRST_KEY);
  } catch {
    // Nothing was counted either.
  }
}
