/** The music bot as a person that servers have among their members. */
import { memberKey } from '../access';
import { createUser } from '../people';
import { now, type UserRecord, type World } from '../state';

export const DJ_USER_ID = 'd7b1f3a2-0d10-4a00-8000-5e0000000d1a';

/** On its first start the bot joins every server; later it comes and goes like others. */
export function djAccount(world: World): UserRecord {
  const known = world.users.get(DJ_USER_ID);
  if (known) return known;
  const bot = createUser(world, {
    id: DJ_USER_ID,
    userName: 'velmora_dj',
    displayName: 'Velmora DJ',
    accentColor: '#7a4fd0',
    badgeText: 'DJ',
    isBot: true,
    scene: { presence: 'online' },
  });
  for (const serverId of world.servers.keys()) addDj(world, serverId);
  return bot;
}

export function addDj(world: World, serverId: string): void {
  const id = memberKey(serverId, DJ_USER_ID);
  world.members.set(id, { id, serverId, userId: DJ_USER_ID, roleIds: [], joinedAt: now() });
}
