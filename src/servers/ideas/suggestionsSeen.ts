import type { UserSettings } from '@/core/settings/userSettings';
import { deviceValues } from '@/core/state/storedValues';
import type { Suggestion } from '@/core/wire/suggestions';

const KEY = 'velmora:suggestionsSeen';
/** Posting an idea touches it once more, which is no news to its author. */
const POSTING_MS = 1000;

/** When the person last looked at the board on this device. */
export const readSeenAt = (): string | null => deviceValues.read(KEY);

export function writeSeenAt(): void {
  deviceValues.write(KEY, new Date().toISOString());
}

interface Reader {
  userId: string | undefined;
  seenAt: string | null;
  alerts: UserSettings['suggestionAlerts'];
}

/** Others' new ideas, and changes to one's own. */
export function unseenCount(items: Suggestion[], { userId, seenAt, alerts }: Reader): number {
  const seen = Date.parse(seenAt ?? '');
  if (Number.isNaN(seen) || alerts === 'off') return 0;
  return items.filter(({ authorId, createdAt, updatedAt }) => {
    const created = Date.parse(createdAt);
    if (authorId !== userId) return alerts === 'all' && created > seen;
    const updated = Date.parse(updatedAt);
    return updated > seen && updated - created > POSTING_MS;
  }).length;
}
