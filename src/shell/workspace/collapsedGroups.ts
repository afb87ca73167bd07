const KEY = 'velmora.collapsedGroups';

/** Group key to whether the group is collapsed. */
export type CollapsedGroups = Readonly<Record<string, boolean>>;

export function readCollapsedGroups(): CollapsedGroups {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEY) ?? '{}');
    return typeof stored === 'object' && stored !== null ? (stored as CollapsedGroups) : {};
  } catch {
    return {};
  }
}

export function writeCollapsedGroups(groups: CollapsedGroups): void {
  try {
    localStorage.setItem(KEY, JSON.stringify(groups));
  } catch {
    // The groups then stay as they are until the page reloads.
  }
}
