/** What people tell the hub about themselves, and what they ask it about others. */
import type { Area } from '../area';

export function presenceRoutes(area: Area): void {
  const { method, presence } = area;
  area.onConnect((connection) => {
    presence.connectionsChanged(connection.userId);
    presence.sendTo(connection);
  });
  area.onDisconnect(({ userId }) => presence.connectionsChanged(userId));

  method('SetStatus', ({ user }, status) => {
    user.status = status;
    presence.publish();
  });
  method('SetAway', ({ connection }, away) => {
    connection.away = away;
    presence.publish();
  });
  method('RequestPresence', ({ connection }) => presence.sendTo(connection));
}
