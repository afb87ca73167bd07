/** Who may see what a person plays and hears. */
import type { ActivitySharing } from '@/core/wire/records';
import type { Area } from '../area';
import { flag, idList } from '../checks';
import { badRequest } from '../refusal';

const EVERY_FRIEND: ActivitySharing = { enabled: true, friends: true, serverIds: [] };

export function activitySharingRoutes({ method, hub }: Area): void {
  method('GetActivitySharing', ({ user }) => user.activitySharing ?? EVERY_FRIEND);
  method('SetActivitySharing', ({ user }, sharing) => {
    if (typeof sharing !== 'object' || !sharing) throw badRequest('The sharing choice is missing.');
    const given = sharing as Partial<Record<keyof ActivitySharing, unknown>>;
    user.activitySharing = {
      enabled: flag(given.enabled, 'Sharing'),
      friends: flag(given.friends, 'Friends'),
      serverIds: idList(given.serverIds, 'Servers'),
    };
    // The person's other devices show the same switches.
    hub.send(hub.of(user.id), 'ActivitySharingChanged', user.activitySharing);
    return user.activitySharing;
  });
}
