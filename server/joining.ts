/** Coming into a server and leaving it. */
import { channelsOf, memberKey, membersOf } from './access';
import type { Area } from './area';
import { markServerRead } from './reads';
import { now, type UserRecord } from './state';

type Parts = Pick<Area, 'world' | 'hub' | 'chat'>;

export function joinServer({ world, hub, chat }: Parts, user: UserRecord, serverId: string): void {
  const id = memberKey(serverId, user.id);
  if (world.members.has(id)) return;
  world.members.set(id, { id, serverId, userId: user.id, roleIds: [], joinedAt: now() });
  markServerRead(world, user.id, serverId);
  const general = channelsOf(world, serverId).find(({ type }) => type === 'Text');
  if (general) {
    chat.post({ direct: false, id: general.id, channel: general }, user, { content: '', systemType: 'join' });
  }
  const others = membersOf(world, serverId).filter(({ userId }) => userId !== user.id);
  hub.toUsers(
    others.map(({ userId }) => userId),
    'MembersChanged',
  );
  hub.toUsers([user.id], 'ServersChanged');
}

export function leaveServer({ world, hub }: Omit<Parts, 'chat'>, userId: string, serverId: string): void {
  world.members.delete(memberKey(serverId, userId));
  for (const connection of hub.of(userId)) {
    for (const channel of channelsOf(world, serverId)) hub.leave(connection, channel.id);
  }
  hub.toUsers(
    membersOf(world, serverId).map((member) => member.userId),
    'MembersChanged',
  );
  hub.toUsers([userId], 'ServersChanged');
}
