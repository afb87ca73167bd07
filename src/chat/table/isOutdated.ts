import type { ChannelTable, ChannelTableEntry } from '@/core/wire/tables';

/**
 * Whether somebody else has changed what an open editor works on: the columns it was opened with,
 * or the entry as it was then.
 */
export function isOutdated(
  now: ChannelTable,
  opened: Pick<ChannelTable, 'revision'>,
  entry?: ChannelTableEntry,
): boolean {
  if (now.revision !== opened.revision) return true;
  return entry !== undefined && now.rows.find(({ id }) => id === entry.id)?.revision !== entry.revision;
}
