import { desktopBridge } from '@/core/api/desktopBridge';
import { reloadPage } from '@/core/api/reloadPage';

/** Starts the program afresh. Usable as an event handler. */
export function restartApp(): void {
  try {
    reloadPage();
  } catch {
    desktopBridge()?.app?.restart?.();
  }
}
