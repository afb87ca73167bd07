import { deviceValues } from '@/core/state/storedValues';

/** "1" while a change of the muted list made on this device has not reached the server. */
const DIRTY_KEY = 'velmora:mutesDirty';

export const hasUnsentMutes = (): boolean => deviceValues.read(DIRTY_KEY) !== null;

/** Where the mark cannot be kept, the list is still sent now, only not again after a failure. */
export function setUnsentMutes(unsent: boolean): void {
  deviceValues.write(DIRTY_KEY, unsent ? '1' : null);
}
