/** What people tell the hub about themselves, and what they ask it about others. */
import type { GameActivityRecord } from '@/core/wire/activity';
import { areFriends, membersOf, serverFor } from '../access';
import type { Area } from '../area';
import { flag, oneOf } from '../checks';

export function presenceRoutes(area: Area): void {
  const { handle, method, world, hub, presence } = area;
  area.onConnect((connection) => {
    presence.connectionsChanged(connection.userId);
    presence.sendTo(connection);
  });
  area.onDisconnect(({ userId }) => presence.connectionsChanged(userId));

  method('SetStatus', ({ user }, status) => {
    user.status = oneOf(status, 'Status', ['online', 'idle', 'dnd']);
    presence.publish();
  });
  method('SetAway', ({ connection }, away) => {
    connection.away = flag(away, 'Away');
    presence.publish();
  });
  method('RequestPresence', ({ connection }) => presence.sendTo(connection));
  method('RequestDenPresence', ({ connection }) => hub.send([connection], 'DenPresenceState', []));
  // Nothing plays in voice channels yet, and there are no calls.

  const gamesOf = (userIds: string[]): GameActivityRecord[] => presence.gamesOf(userIds);

  handle('userActivity', ({ params }) => gamesOf([params.userId]));
  handle('serverActivity', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    return gamesOf(membersOf(world, id).map(({ userId }) => userId));
  });
  handle('friendActivity', ({ user }) => ({
    games: gamesOf([...world.users.keys()].filter((id) => areFriends(world, id, user.id))),
    watched: [],
  }));
  handle('userWatchActivity', () => []);
  handle('serverWatchActivity', () => []);
}
