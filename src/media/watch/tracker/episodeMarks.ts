import { ownChanges } from '@/core/state/ownChanges';
import type { WatchEntry, WatchEpisode, WatchEpisodeMark } from '@/core/wire/watch';

export const MAX_MARKS = 20_000;

/** The numbers of the episodes that are marked in one season. */
export const markedIn = (marks: readonly WatchEpisodeMark[], season: number): Set<number> =>
  new Set(marks.filter((mark) => mark.season === season).map(({ episode }) => episode));

/** Adds or removes episodes of one season. Those added stand at the end. */
export function changeMarks(
  marks: readonly WatchEpisodeMark[],
  season: number,
  episodes: readonly number[],
  add: boolean,
): WatchEpisodeMark[] {
  const changed = new Set(episodes);
  const rest = marks.filter((mark) => mark.season !== season || !changed.has(mark.episode));
  return add ? [...rest, ...episodes.map((episode) => ({ season, episode }))] : rest;
}

/** The entry with these episodes watched, and how far that is. */
export function withMarks(entry: WatchEntry, watchedEpisodes: WatchEpisodeMark[]): WatchEntry {
  let highest: WatchEpisodeMark = { season: 0, episode: 0 };
  for (const mark of watchedEpisodes) {
    const isHigher =
      mark.season > highest.season || (mark.season === highest.season && mark.episode > highest.episode);
    if (isHigher) highest = mark;
  }
  const begins = entry.status === 'planned' || entry.status === 'finished';
  return {
    ...entry,
    watchedEpisodes,
    season: highest.season,
    episode: highest.episode,
    status: begins ? 'watching' : entry.status,
  };
}

const keyOf = ({ season, episode }: WatchEpisodeMark) => `${season} ${episode}`;

/** The work on the entry `before`, with what another device has made of it by `now`; episodes count one by one. */
export function mergeProgress(work: WatchEntry, before: WatchEntry, now: WatchEntry): WatchEntry {
  const changes = ownChanges(work, before, ['season', 'episode']);
  const merged = { ...now, ...changes };
  if (!changes.watchedEpisodes) return merged;
  const marksOf = ({ watchedEpisodes }: WatchEntry) =>
    new Map(watchedEpisodes?.map((mark) => [keyOf(mark), mark]));
  const [mine, old, theirs] = [marksOf(work), marksOf(before), marksOf(now)];
  const marks = [...new Map([...theirs, ...mine])]
    .filter(([key]) => (mine.has(key) === old.has(key) ? theirs : mine).has(key))
    .map(([, mark]) => mark);
  return withMarks(merged, marks);
}

/** Air dates are days of the same form. */
export const todayUtc = (): string => new Date().toISOString().slice(0, 10);

export const hasAired = ({ airDate }: WatchEpisode, today: string): boolean => !!airDate && airDate <= today;
export const isUpcoming = ({ airDate }: WatchEpisode, today: string): boolean => !!airDate && airDate > today;
