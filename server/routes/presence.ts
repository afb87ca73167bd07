/** What people tell the hub about themselves, and what they ask it about others. */
import type { Area } from '../area';
import { flag, oneOf } from '../checks';

export function presenceRoutes(area: Area): void {
  const { method, presence } = area;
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
}
