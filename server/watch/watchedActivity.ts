/** What others hear of the titles and episodes that a person marks as watched. */
import type { WatchEntry, WatchEpisodeMark } from '@/core/wire/watch';
import { sharingOf } from '../activity/activities';
import { newId, now, type UserRecord, type World } from '../state';
import { posterPath } from './catalogue/catalogue';

const DAY_MS = 24 * 60 * 60_000;

type Watched = Pick<WatchEntry, 'kind' | 'tmdbId' | 'title'>;

export const markKey = ({ season, episode }: WatchEpisodeMark) => `${season}:${episode}`;

export const isSame = (a: Watched, b: Watched) =>
  a.kind === b.kind && a.tmdbId === b.tmdbId && (a.tmdbId !== null || a.title === b.title);

const recordsOf = (world: World, user: UserRecord, watched: Watched) =>
  [...world.watchedTitles.values()].filter((one) => one.userId === user.id && isSame(one, watched));

function isShared(user: UserRecord): boolean {
  const { enabled, friends, serverIds } = sharingOf(user);
  return enabled && (friends || serverIds.length > 0);
}

/** Without episodes it is the whole title. What a person keeps to themselves is not written down at all. */
export function noteWatched(
  world: World,
  user: UserRecord,
  watched: Watched,
  episodes: WatchEpisodeMark[] = [],
  at = now(),
): void {
  if (!isShared(user)) return;
  const { kind, tmdbId, title } = watched;
  // An evening with one series is one piece of news.
  const dayAgo = new Date(Date.now() - DAY_MS).toISOString();
  const recent =
    episodes.length > 0 &&
    recordsOf(world, user, watched).find((one) => one.episodes.length > 0 && one.at > dayAgo);
  if (recent) {
    recent.episodes = [...recent.episodes, ...episodes];
    recent.at = at;
    return;
  }
  world.watchedTitles.add({
    id: newId(),
    userId: user.id,
    kind,
    tmdbId,
    title,
    poster: tmdbId === null ? null : posterPath({ kind, id: tmdbId }),
    episodes,
    at,
  });
}

/** Takes back what was marked by mistake: some episodes, or the whole title. */
export function forgetWatched(
  world: World,
  user: UserRecord,
  watched: Watched,
  episodes?: WatchEpisodeMark[],
): void {
  const gone = new Set(episodes?.map(markKey));
  for (const record of recordsOf(world, user, watched)) {
    if (!episodes) {
      if (record.episodes.length === 0) world.watchedTitles.delete(record.id);
      continue;
    }
    const left = record.episodes.filter((mark) => !gone.has(markKey(mark)));
    if (left.length === record.episodes.length) continue;
    if (left.length === 0) world.watchedTitles.delete(record.id);
    else record.episodes = left;
  }
}
