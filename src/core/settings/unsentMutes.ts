/** "1" while a change of the muted list made on this device has not reached the server. */
const DIRTY_KEY = 'velmora:mutesDirty';

export const hasUnsentMutes = (): boolean => localStorage.getItem(DIRTY_KEY) !== null;

export function setUnsentMutes(unsent: boolean): void {
  try {
    if (unsent) localStorage.setItem(DIRTY_KEY, '1');
    else localStorage.removeItem(DIRTY_KEY);
  } catch {
    // Without the mark the list is still sent now, only not again after a failure.
  }
}
