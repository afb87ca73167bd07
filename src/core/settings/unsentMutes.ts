import { getSessionUserId } from '@/core/api/tokens';
import { deviceValues } from '@/core/state/storedValues';

/**
 * A list of the channels that were muted or unmuted on this device while the server doesn't know of it, after the id of
 * the person who did so.
 */
const DIRTY_KEY = 'velmora:mutesDirty';

function read(): unknown {
  const stored: unknown = JSON.parse(deviceValues.read(DIRTY_KEY) ?? 'null');
  // Whoever signs in next would miss what is said in channels that they never muted.
  return Array.isArray(stored) && stored[0] !== getSessionUserId() ? null : stored;
}

export const hasUnsentMutes = (): boolean => read() !== null;

/** Null where it is not known which: the list can't be kept, or an earlier version only left a mark. */
export function unsentMutes(): string[] | null {
  const stored = read();
  return Array.isArray(stored) ? stored : null;
}

export function addUnsentMute(id: string): void {
  const known = hasUnsentMutes() ? unsentMutes() : [getSessionUserId()];
  if (known) deviceValues.write(DIRTY_KEY, JSON.stringify([...known, id]));
}

export const forgetUnsentMutes = (): boolean => deviceValues.write(DIRTY_KEY, null);
