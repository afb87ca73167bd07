import { desktopBridge } from '@/core/api/desktopBridge';
import { reloadPage } from '@/core/api/reloadPage';
import { holdsUnsavedWork } from './unsavedWork';

/** Starts the program afresh. Usable as an event handler. */
export function restartApp(): void {
  try {
    reloadPage();
  } catch {
    desktopBridge()?.app?.restart?.();
  }
}

/** The same where the program may still hold what somebody has made: a browser asks them first, a desktop shell can't. */
export function restartUnlessUnsaved(): void {
  if (holdsUnsavedWork()) window.location.reload();
  else restartApp();
}
