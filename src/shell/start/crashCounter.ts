import { tabValues } from '@/core/state/storedValues';

const COUNT_KEY = 'velmora:crash-count';
const FIRST_KEY = 'velmora:crash-first-ts';
const WINDOW_MS = 20_000;
const MAX_RESTARTS = 3;

/** Notes one crash. True while the program may restart by itself, which ends a crash at every start. */
export function countCrash(): boolean {
  const now = Date.now();
  const first = Number(tabValues.read(FIRST_KEY));
  const sameWindow = first !== 0 && now - first < WINDOW_MS;
  const count = sameWindow ? Number(tabValues.read(COUNT_KEY)) + 1 : 1;
  tabValues.write(COUNT_KEY, String(count));
  if (!sameWindow) tabValues.write(FIRST_KEY, String(now));
  return count <= MAX_RESTARTS;
}

export function clearCrashCounter(): void {
  tabValues.write(COUNT_KEY, null);
  tabValues.write(FIRST_KEY, null);
}
