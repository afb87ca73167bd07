/** What people play and hear: who may see it, and how it is drawn. */
import { sharingOf } from '../activity/activities';
import type { Area } from '../area';

export function activitySharingRoutes({ method, hub, activities }: Area): void {
  method('SetActivity', ({ connection }, game) => activities.set(connection, { game }));
  method('SetSpotifyActivity', ({ connection }, music) => activities.set(connection, { music }));

  method('GetActivitySharing', ({ user }) => sharingOf(user));
  method('SetActivitySharing', ({ user }, sharing) => {
    user.activitySharing = sharing;
    activities.changed(user.id);
    // The person's other devices show the same switches.
    hub.send(hub.of(user.id), 'ActivitySharingChanged', sharing);
    return sharing;
  });
}
