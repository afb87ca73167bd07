/*
 * Turns user ids into the names and profiles shown at a table. The list keeps the order of the
 * replica's ids, so a position in it is a player index; without a replica it is empty.
 */
import type { TableReplica } from '@/core/tableGames/tableReplica';
import type { PersonSummary } from '@/core/wire/people';

export interface TablePlayer {
  name: string;
  /** Absent for people whom this client knows nothing of. */
  person: PersonSummary | undefined;
  isSelf: boolean;
}

export const tablePlayer = (
  userId: string,
  usersById: ReadonlyMap<string, PersonSummary>,
  selfId: string,
): TablePlayer => {
  const person = usersById.get(userId);
  // An empty display name becomes 'Player' too.
  return { person, name: person?.displayName || 'Player', isSelf: userId === selfId };
};

/** Who plays, by player index. */
export const tablePlayers = (
  replica: TableReplica | undefined,
  usersById: ReadonlyMap<string, PersonSummary>,
  selfId: string,
): TablePlayer[] =>
  (replica?.table.playerUserIds ?? []).map((userId) => tablePlayer(userId, usersById, selfId));
