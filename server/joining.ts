/** Coming into a server and leaving it. */
import { Permission } from '@/core/wire/permissions';
import { channelsOf, may, memberIds, memberKey } from './access';
import type { Area } from './area';
import { markServerRead } from './reads';
import { forbidden } from './refusal';
import { now, type UserRecord } from './state';

type Parts = Pick<Area, 'world' | 'hub' | 'chat' | 'activities'>;

/** Gives whether the person is new there. */
export function joinServer(parts: Parts, user: UserRecord, serverId: string): boolean {
  const { world, hub, chat, activities } = parts;
  const id = memberKey(serverId, user.id);
  if (world.members.has(id)) return false;
  if (world.bans.has(id)) throw forbidden('You are banned from that server.');
  // Read before the newcomer is added, so those who were there already get MembersChanged, while
  // the newcomer gets ServersChanged below.
  const others = memberIds(world, serverId);
  world.members.set(id, { id, serverId, userId: user.id, roleIds: [], joinedAt: now() });
  markServerRead(world, user.id, serverId);
  // Without a text channel the join goes unannounced in chat, but the membership stands and the
  // hub events still go out.
  const general = channelsOf(world, serverId).find(({ type }) => type === 'Text');
  if (general) {
    chat.post({ direct: false, id: general.id, channel: general }, user, {
      content: user.displayName,
      systemType: 'join',
    });
  }
  hub.toUsers(others, 'MembersChanged');
  hub.toUsers([user.id], 'ServersChanged');
  activities.publish();
  return true;
}

export function leaveServer(parts: Omit<Parts, 'chat'>, userId: string, serverId: string): void {
  const { world, hub, activities } = parts;
  // The membership goes first: the rights check in silenceOutsiders and the member list read after
  // it must both find the person gone.
  world.members.delete(memberKey(serverId, userId));
  silenceOutsiders(parts, serverId);
  hub.toUsers(memberIds(world, serverId), 'MembersChanged');
  // Somebody who has left is no longer in memberIds, so they need a message of their own.
  hub.toUsers([userId], 'ServersChanged');
  activities.publish();
}

/** Whoever may no longer look into a server's channels stops hearing from them at once. */
export function silenceOutsiders({ world, hub }: Pick<Parts, 'world' | 'hub'>, serverId: string): void {
  for (const { id } of channelsOf(world, serverId)) {
    for (const connection of hub.joined(id)) {
      // Rights are asked afresh for whoever is listening, so this also serves after any other
      // change that takes ViewChannels away.
      if (!may(world, connection.userId, serverId, Permission.ViewChannels)) hub.leave(connection, id);
    }
  }
}
