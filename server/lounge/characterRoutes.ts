/** People's 3D characters: whoever meets them, in rooms or elsewhere, sees a new look at once. */
import type { Area } from '../area';
import type { Rooms } from './rooms';

export function characterRoutes({ handle, hub }: Area, rooms: Rooms): void {
  handle('character', ({ user }) => user.character ?? {});
  handle('saveCharacter', ({ user, body }) => {
    user.character = body;
    hub.toAll('CharacterChanged', user.id);
    rooms.lookChanged(user.id);
    return user.character;
  });
}
