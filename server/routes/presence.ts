/** What people tell the hub about themselves, and what they ask it about others. */
import type { Area } from '../area';

export function presenceRoutes(area: Area): void {
  const { method, presence, activities } = area;
  area.onConnect((connection) => {
    presence.publish();
    presence.sendTo(connection);
  });
  area.onDisconnect((connection) => {
    presence.publish();
    activities.end(connection);
  });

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
