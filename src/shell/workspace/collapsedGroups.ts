/*
 * Keeps on this device which channel groups are collapsed, as one JSON object under a single key.
 */
import { deviceValues } from '@/core/state/storedValues';

const KEY = 'velmora.collapsedGroups';

/** Group key to whether the group is collapsed. */
export type CollapsedGroups = Readonly<Record<string, boolean>>;

export function readCollapsedGroups(): CollapsedGroups {
  try {
    const stored: unknown = JSON.parse(deviceValues.read(KEY) ?? '{}');
    return typeof stored === 'object' && stored !== null ? (stored as CollapsedGroups) : {};
  } catch {
    // Text that is not valid JSON counts as nothing collapsed, so the groups start open.
    return {};
  }
}

export function writeCollapsedGroups(groups: CollapsedGroups): void {
  // Replaces the whole record, so groups has to hold every entry that is to be kept.
  deviceValues.write(KEY, JSON.stringify(groups));
}
