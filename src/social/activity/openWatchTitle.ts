import type { WatchActivityRecord } from '@/core/wire/activity';
import { useWatchTargetStore } from '@/media/watchTarget';

/** Shows the title's details; false when the catalogue does not know it. */
export function openWatchTitle({ kind, tmdbId }: WatchActivityRecord): boolean {
  if (!tmdbId) return false;
  useWatchTargetStore.getState().open({ type: 'title', kind, id: tmdbId });
  return true;
}
