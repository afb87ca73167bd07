import type { GameActivityRecord } from '@/core/wire/activity';
import type { PersonSummary } from '@/core/wire/people';

interface GamePlayer {
  friend: PersonSummary;
  /** Missing for those who play right now. */
  lately?: GameActivityRecord;
}

interface Played {
  game: string;
  friends: readonly PersonSummary[];
  /** User id to the name of the game being played. */
  activities: Readonly<Record<string, string>>;
  /** From several servers, which know many people twice. */
  records: readonly GameActivityRecord[];
}

/** The friends who play a game, then those who have, the keenest first. */
export function gamePlayers({ game, friends, activities, records }: Played): GamePlayer[] {
  const now = friends.filter(({ id }) => activities[id] === game);
  const most = new Map<string, GameActivityRecord>();
  for (const record of records) {
    const other = most.get(record.userId);
    if (record.game === game && (!other || record.minutes > other.minutes)) most.set(record.userId, record);
  }
  const lately = friends
    .filter((friend) => !now.includes(friend))
    .flatMap((friend) => {
      const record = most.get(friend.id);
      return record ? [{ friend, lately: record }] : [];
    })
    .sort((a, b) => b.lately.minutes - a.lately.minutes);
  return [...now.map((friend) => ({ friend })), ...lately];
}
