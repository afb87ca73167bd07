/*
 * Picks one short progress text for an entry: a count of marks wins, then a fixed line for movies,
 * then the last season and episode.
 */
import type { WatchEntry } from '@/core/wire/watch';
import { countText, markCount } from '../watchTerms';

/** How far somebody is, in a few words. */
export function entryProgressLine(entry: WatchEntry): string {
  const { kind, season, episode } = entry;
  const marks = markCount(entry);
  if (marks > 0) return `${countText(marks, 'episode')} tracked`;
  if (kind === 'movie') return 'Ready when you are';
  return season || episode ? `Last watched: S${season} E${episode}` : 'Your next episode is waiting';
}
