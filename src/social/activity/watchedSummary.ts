/*
 * Words a watch record as one line.
 */
import type { WatchActivityRecord } from '@/core/wire/activity';

const MAX_EPISODES = 3;

/** What somebody watched, with the first few episodes. */
export function watchedSummary({ title, episodes }: WatchActivityRecord): string {
  if (episodes.length === 0) return `Watched ${title}`;
  const named = episodes.slice(0, MAX_EPISODES).map(({ season, episode }) => `S${season}E${episode}`);
  // Five episodes leave two after the three named ones, so the line ends in “+2 more”; with three
  // or fewer nothing is added.
  const rest = episodes.length - named.length;
  return `Watched ${title} · ${named.join(', ')}${rest > 0 ? ` +${rest} more` : ''}`;
}
