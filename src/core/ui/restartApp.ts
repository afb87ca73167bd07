import { desktopBridge } from '@/core/api/desktopBridge';

/** Starts the program afresh. Usable as an event handler. */
export function restartApp(): void {
  try {
    location.reload();
  } catch {
    desktopBridge()?.app?.restart?.();
  }
}
