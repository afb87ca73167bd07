/** What runs in the background has no caller to fail: its faults are logged, and end neither the process nor what comes after. */
export function safely(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error('Something in the background failed', error);
  }
}

/** Every timer of the server is one of these two. None of them keeps a process alive that has nothing else to do. */
export const later = (delayMs: number, run: () => void): NodeJS.Timeout =>
  setTimeout(() => safely(run), delayMs).unref();

export const repeatedly = (intervalMs: number, run: () => void): NodeJS.Timeout =>
  setInterval(() => safely(run), intervalMs).unref();
