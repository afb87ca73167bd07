import { formatAgoAt, formatShortMinutes } from '@/core/activity/activityFormats';
import type { GameActivityRecord, WatchActivityRecord } from '@/core/wire/activity';
import type { PersonSummary } from '@/core/wire/people';
import { isRealGame } from './games';
import { watchedSummary } from './watchedSummary';

/** A game that a person plays or played, or something they watched. */
export interface ActivityHistoryEntry<Person = PersonSummary> {
  /** Unlike that of any other entry. */
  key: string;
  member: Person;
  /** The game's name, or what was watched in words. */
  game: string;
  playing: boolean;
  minutes: number;
  timeLabel: string;
  watch?: WatchActivityRecord;
}

export interface ActivityHistory {
  games: readonly GameActivityRecord[];
  watched: readonly WatchActivityRecord[];
}

/** Joins the history with who plays right now. Those come first, then the latest. */
export function groupActivityEntries<Person extends { id: string }>(
  people: readonly Person[],
  { games, watched }: ActivityHistory,
  playing: Readonly<Record<string, string>>,
  excluded: ReadonlySet<string>,
  now: number,
): ActivityHistoryEntry<Person>[] {
  const byId = new Map(people.filter(({ id }) => !excluded.has(id)).map((person) => [person.id, person]));
  const keyOf = (userId: string, game: string) => `${userId} ${game}`;
  const known = new Set(games.map(({ userId, game }) => keyOf(userId, game)));
  // Someone may have started a game that the history has not heard of yet.
  const started = Object.entries(playing)
    .filter(([userId, game]) => !known.has(keyOf(userId, game)))
    .map(([userId, game]) => ({ userId, game, minutes: 0, lastPlayedAt: '' }));

  const played = [...games, ...started].flatMap(({ userId, game, minutes, lastPlayedAt }) => {
    const member = byId.get(userId);
    if (!member || !isRealGame(game)) return [];
    const isLive = playing[userId] === game;
    const time = isLive ? 'Playing now' : formatAgoAt(lastPlayedAt, now);
    const timeLabel = minutes > 0 ? `${time} · ${formatShortMinutes(minutes)} played` : time;
    const entry = { key: keyOf(userId, game), member, game, playing: isLive, minutes, timeLabel };
    return { entry, at: isLive ? Number.POSITIVE_INFINITY : Date.parse(lastPlayedAt) };
  });
  const seen = watched.flatMap((watch) => {
    const member = byId.get(watch.userId);
    if (!member) return [];
    const timeLabel = formatAgoAt(watch.at, now);
    const game = watchedSummary(watch);
    const entry = { key: watch.id, member, game, playing: false, minutes: 0, timeLabel, watch };
    return { entry, at: Date.parse(watch.at) };
  });
  return [...played, ...seen].sort((a, b) => (a.at === b.at ? 0 : b.at - a.at)).map(({ entry }) => entry);
}
