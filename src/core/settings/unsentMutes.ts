import { deviceValues } from '@/core/state/storedValues';

/** A list of the channels that were muted or unmuted on this device while the server doesn't know of it. */
const DIRTY_KEY = 'velmora:mutesDirty';

export const hasUnsentMutes = (): boolean => deviceValues.read(DIRTY_KEY) !== null;

/** Null where it is not known which: the list can't be kept, or an earlier version only left a mark. */
export function unsentMutes(): string[] | null {
  const stored: unknown = JSON.parse(deviceValues.read(DIRTY_KEY) ?? 'null');
  return Array.isArray(stored) ? stored : null;
}

export function addUnsentMute(id: string): void {
  const known = hasUnsentMutes() ? unsentMutes() : [];
  if (known) deviceValues.write(DIRTY_KEY, JSON.stringify([...known, id]));
}

export const forgetUnsentMutes = (): boolean => deviceValues.write(DIRTY_KEY, null);
