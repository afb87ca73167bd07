/** Who belongs where and may do what. */
import {
  hasPermission,
  OWNER_PERMISSIONS,
  Permission,
  type PermissionBit,
  permissionMask,
} from '@/core/wire/permissions';
import { duration } from './audit';
import { forbidden, notFound } from './refusal';
import {
  type ChannelRecord,
  type ConversationRecord,
  type MemberRecord,
  newId,
  type RoleRecord,
  type ServerRecord,
  type UserRecord,
  type World,
} from './state';

export const memberKey = (serverId: string, userId: string): string => `${serverId}:${userId}`;
export const pairKey = (one: string, other: string): string => [one, other].sort().join(':');

export const channelsOf = (world: World, serverId: string): ChannelRecord[] =>
  [...world.channels.values()]
    .filter((channel) => channel.serverId === serverId)
    .sort((a, b) => a.position - b.position);

export const membersOf = (world: World, serverId: string): MemberRecord[] =>
  [...world.members.values()].filter((member) => member.serverId === serverId);

export const memberIds = (world: World, serverId: string): string[] =>
  membersOf(world, serverId).map(({ userId }) => userId);

/** The members who may look into the server's channels. */
export const readersOf = (world: World, serverId: string): string[] =>
  memberIds(world, serverId).filter((id) => may(world, id, serverId, Permission.ViewChannels));

/** Those who look after the whole platform. */
export const isStaff = ({ role }: UserRecord): boolean => role === 'Owner' || role === 'Admin';

/** The highest role first. */
export const rolesOf = (world: World, serverId: string): RoleRecord[] =>
  [...world.roles.values()]
    .filter((role) => role.serverId === serverId)
    .sort((a, b) => b.position - a.position);

/** What is left to a member in a time-out. */
const TIMEOUT_PERMISSIONS = permissionMask(Permission.ViewChannels, Permission.ReadMessageHistory);

/** What a member's roles grant, also during a time-out. */
function grantedTo(world: World, member: MemberRecord): number {
  const { serverId, roleIds } = member;
  const roles = rolesOf(world, serverId).filter((role) => role.isDefault || roleIds.includes(role.id));
  return Number(roles.reduce((mask, role) => mask | BigInt(role.permissions), 0n));
}

export function permissionsOf(world: World, userId: string, serverId: string): number {
  if (world.servers.get(serverId)?.ownerId === userId) return OWNER_PERMISSIONS;
  const member = world.members.get(memberKey(serverId, userId));
  if (!member) return 0;
  const granted = grantedTo(world, member);
  return isTimedOut(member) ? Number(BigInt(granted) & BigInt(TIMEOUT_PERMISSIONS)) : granted;
}

export const isTimedOut = ({ timeoutUntil = 0 }: MemberRecord): boolean => timeoutUntil > Date.now();

/** Tells a member in a time-out how long it lasts. */
export function timeoutText({ timeoutUntil = 0 }: MemberRecord): string {
  const minutes = Math.ceil((timeoutUntil - Date.now()) / 60_000);
  // In whole hours or days as soon as that is near enough.
  const unit = minutes > 2 * 1440 ? 1440 : minutes > 120 ? 60 : 1;
  return `You are in a time-out for another ${duration(Math.ceil(minutes / unit) * unit * 60)}.`;
}

export const may = (world: World, userId: string, serverId: string, right: PermissionBit): boolean =>
  hasPermission(permissionsOf(world, userId, serverId), right);

/** The server, for one of its members who holds the right. To others it does not exist. */
export function serverFor(
  world: World,
  user: UserRecord,
  serverId: string,
  right?: PermissionBit,
): ServerRecord {
  const server = world.servers.get(serverId);
  if (!server || !world.members.has(memberKey(serverId, user.id))) throw notFound('That server');
  if (right !== undefined && !may(world, user.id, serverId, right)) throw forbidden();
  return server;
}

/**
 * A member whom the user may remove, ban or time out. Moderators answer to those who manage the server, these to
 * administrators, and all to the owner: among equals, nobody has power over the other.
 */
export function moderatedMember(
  world: World,
  user: UserRecord,
  { serverId, userId }: { serverId: string; userId: string },
  right: PermissionBit,
): MemberRecord {
  const { ownerId } = serverFor(world, user, serverId, right);
  const member = world.members.get(memberKey(serverId, userId));
  if (!member) throw notFound('That member');
  const standing = (id: string): number => {
    if (id === ownerId) return 4;
    const one = world.members.get(memberKey(serverId, id));
    // A time-out lowers nobody: those below could lift it, or ban whoever is in it.
    const granted = one ? grantedTo(world, one) : 0;
    if (hasPermission(granted, Permission.Administrator)) return 3;
    if (hasPermission(granted, Permission.ManageServer)) return 2;
    return hasPermission(granted, right) ? 1 : 0;
  };
  if (standing(user.id) <= standing(userId)) throw forbidden();
  return member;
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

/** The conversation of two people, begun if they have none. */
export function openConversation(world: World, one: string, other: string): ConversationRecord {
  const existing = findConversation(world, one, other);
  if (existing) return existing;
  return world.conversations.add({ id: newId(), userIds: [one, other], backgroundUrl: null });
}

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
