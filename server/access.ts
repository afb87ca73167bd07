/** Who belongs where and may do what. */
import { hasPermission, OWNER_PERMISSIONS, Permission, type PermissionBit } from '@/core/wire/permissions';
import type { Server } from '@/core/wire/records';
import { forbidden, notFound } from './refusal';
import type { ChannelRecord, ConversationRecord, MemberRecord, RoleRecord, UserRecord, World } from './state';

export const memberKey = (serverId: string, userId: string): string => `${serverId}:${userId}`;
export const pairKey = (one: string, other: string): string => [one, other].sort().join(':');

export const channelsOf = (world: World, serverId: string): ChannelRecord[] =>
  [...world.channels.values()]
    .filter((channel) => channel.serverId === serverId)
    .sort((a, b) => a.position - b.position);

export const membersOf = (world: World, serverId: string): MemberRecord[] =>
  [...world.members.values()].filter((member) => member.serverId === serverId);

/** The highest role first. */
export const rolesOf = (world: World, serverId: string): RoleRecord[] =>
  [...world.roles.values()]
    .filter((role) => role.serverId === serverId)
    .sort((a, b) => b.position - a.position);

export function permissionsOf(world: World, userId: string, serverId: string): number {
  if (world.servers.get(serverId)?.ownerId === userId) return OWNER_PERMISSIONS;
  const member = world.members.get(memberKey(serverId, userId));
  if (!member) return 0;
  const roles = rolesOf(world, serverId).filter((role) => role.isDefault || member.roleIds.includes(role.id));
  return Number(roles.reduce((mask, role) => mask | BigInt(role.permissions), 0n));
}

export const may = (world: World, userId: string, serverId: string, right: PermissionBit): boolean =>
  hasPermission(permissionsOf(world, userId, serverId), right);

/** The server, for one of its members who holds the right. To others it does not exist. */
export function serverFor(world: World, user: UserRecord, serverId: string, right?: PermissionBit): Server {
  const server = world.servers.get(serverId);
  if (!server || !world.members.has(memberKey(serverId, user.id))) throw notFound('That server');
  if (right !== undefined && !may(world, user.id, serverId, right)) throw forbidden();
  return server;
}

export function channelFor(
  world: World,
  user: UserRecord,
  channelId: string,
  right: PermissionBit = Permission.ViewChannels,
): ChannelRecord {
  const channel = world.channels.get(channelId);
  if (!channel || !may(world, user.id, channel.serverId, Permission.ViewChannels))
    throw notFound('That channel');
  if (!may(world, user.id, channel.serverId, right)) throw forbidden();
  return channel;
}

export function conversationFor(world: World, user: UserRecord, conversationId: string): ConversationRecord {
  const conversation = world.conversations.get(conversationId);
  if (!conversation?.userIds.includes(user.id)) throw notFound('That conversation');
  return conversation;
}

export const findConversation = (world: World, one: string, other: string): ConversationRecord | undefined =>
  [...world.conversations.values()].find(({ userIds }) => userIds.includes(one) && userIds.includes(other));

export function otherOf(conversation: ConversationRecord, userId: string): string {
  const [one, other] = conversation.userIds;
  return one === userId ? other : one;
}

export function areFriends(world: World, one: string, other: string): boolean {
  return world.friendships.get(pairKey(one, other))?.accepted === true;
}

export function shareServer(world: World, one: string, other: string): boolean {
  return [...world.servers.keys()].some(
    (id) => world.members.has(memberKey(id, one)) && world.members.has(memberKey(id, other)),
  );
}
