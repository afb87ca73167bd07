/*
 * Turns the play history and the games running now into one sorted list with finished time labels.
 * Running games that the history lacks are added as records without minutes, and then all records
 * pass through the same filter and wording.
 */
import type { GameActivityRecord } from '@/core/wire/activity';
import type { PersonSummary } from '@/core/wire/people';
import { formatAge } from '../formatAge';
import { isRealGame } from './games';

/** What one person plays or played. */
export interface ActivityHistoryEntry<Person = PersonSummary> {
  member: Person;
  game: string;
  playing: boolean;
  /**
   * Zero for a game known only from `playing`; the label then leaves the played time out.
   */
  minutes: number;
  timeLabel: string;
}

function formatLastPlayed(time: string, now: number): string {
  // An empty age means too recent to count.
  const age = formatAge(time, now);
  return age ? `${age} ago` : 'just now';
}

function formatShortMinutes(minutes: number): string {
  // From an hour on, only rounded hours are shown: 59 gives 59m, 89 gives 1h and 90 gives 2h.
  return minutes < 60 ? `${minutes}m` : `${Math.round(minutes / 60)}h`;
}

/** Joins the history with who plays right now. Those come first, then the latest. */
export function listActivity<Person extends { id: string }>(
  people: readonly Person[],
  history: readonly GameActivityRecord[],
  playing: Readonly<Record<string, string>>,
  excluded: ReadonlySet<string>,
  now: number,
): ActivityHistoryEntry<Person>[] {
  const byId = new Map(people.filter(({ id }) => !excluded.has(id)).map((person) => [person.id, person]));
  // Person and game together make the key, so a running game already in the history is not added
  // twice.
  const known = new Set(history.map(({ userId, game }) => `${userId} ${game}`));
  // Someone may have started a game that the history has not heard of yet.
  const started = Object.entries(playing)
    .filter(([userId, game]) => !known.has(`${userId} ${game}`))
    .map(([userId, game]) => ({ userId, game, minutes: 0, lastPlayedAt: '' }));

  // Live entries sort by infinity. Equal keys are compared first because infinity minus infinity
  // is NaN, which is no valid order; ties keep the order in which they stand here.
  return [...history, ...started]
    .flatMap(({ userId, game, minutes, lastPlayedAt }) => {
      const member = byId.get(userId);
      if (!member || !isRealGame(game)) return [];
      const isLive = playing[userId] === game;
      const time = isLive ? 'Playing now' : formatLastPlayed(lastPlayedAt, now);
      const timeLabel = minutes > 0 ? `${time} · ${formatShortMinutes(minutes)} played` : time;
      const entry = { member, game, playing: isLive, minutes, timeLabel };
      return { entry, at: isLive ? Number.POSITIVE_INFINITY : Date.parse(lastPlayedAt) };
    })
    .sort((a, b) => (a.at === b.at ? 0 : b.at - a.at))
    .map(({ entry }) => entry);
}
