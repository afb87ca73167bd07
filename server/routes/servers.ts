/** Servers: making, joining, changing and ending them. */
import { MEMBER_PERMISSIONS, Permission } from '@/core/wire/permissions';
import type { Server } from '@/core/wire/records';
import { channelsOf, memberKey, membersOf, permissionsOf, rolesOf, serverFor } from '../access';
import type { Area } from '../area';
import { colour, optionalMediaUrl, text } from '../checks';
import { joinServer } from '../joining';
import { badRequest, forbidden, notFound } from '../refusal';
import { readableCode } from '../secrets';
import { type ChannelRecord, newId, now, type UserRecord, type World } from '../state';

const MAX_SERVERS = 100;

const nameOf = (value: unknown) => text(value, 'Name', { min: 1, max: 64 });

export function serverRoutes({ handle, world, hub, chat }: Area): void {
  const memberIds = (serverId: string) => membersOf(world, serverId).map(({ userId }) => userId);

  handle('servers', ({ user }) =>
    [...world.servers.values()].filter(({ id }) => world.members.has(memberKey(id, user.id))),
  );

  handle('createServer', ({ user, body }) => {
    const owned = [...world.servers.values()].filter(({ ownerId }) => ownerId === user.id);
    if (owned.length >= MAX_SERVERS) throw badRequest('You have as many servers as you can.');
    const server = createServer(world, user, nameOf(body.name), colour(body.iconColor, 'Colour'));
    addChannel(world, server.id, { name: 'general', type: 'Text' });
    addChannel(world, server.id, { name: 'Hangout', type: 'Voice' });
    return server;
  });

  handle('updateServer', ({ user, params, body }) => {
    const server = serverFor(world, user, params.serverId, Permission.ManageServer);
    if (body.name !== undefined) server.name = nameOf(body.name);
    if (body.iconColor !== undefined) server.iconColor = colour(body.iconColor, 'Colour');
    if (body.iconUrl !== undefined) server.iconUrl = optionalMediaUrl(body.iconUrl, 'Icon');
    if (body.bannerUrl !== undefined) server.bannerUrl = optionalMediaUrl(body.bannerUrl, 'Banner');
    hub.toUsers(memberIds(server.id), 'ServersChanged');
    return server;
  });

  handle('deleteServer', ({ user, params }) => {
    const server = serverFor(world, user, params.serverId);
    if (server.ownerId !== user.id) throw forbidden('Only the owner can delete a server.');
    const told = memberIds(server.id);
    for (const { id } of channelsOf(world, server.id)) {
      world.messages.removePlace(id);
      for (const connection of hub.joined(id)) hub.leave(connection, id);
    }
    const { channels, channelTables, categories, roles, members, invites, events } = world;
    for (const table of [channels, channelTables, categories, roles, members, invites, events]) {
      for (const [id, record] of table) if (record.serverId === server.id) table.delete(id);
    }
    world.servers.delete(server.id);
    hub.toUsers(told, 'ServersChanged');
  });

  handle('createServerInvite', ({ user, params }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, Permission.CreateInvite);
    return createInvite(world, serverId);
  });

  handle('createInvite', ({ user }) => {
    if (user.role !== 'Owner' && user.role !== 'Admin') throw forbidden();
    return createInvite(world, null);
  });

  handle('joinServer', ({ user, body }) => {
    const invite = world.invites.get(text(body.code, 'Invite code', { min: 1, max: 64 }).toUpperCase());
    const server = invite?.serverId && world.servers.get(invite.serverId);
    if (!server) throw notFound('That invite');
    if (!invite.reusable && !world.members.has(memberKey(server.id, user.id)))
      world.invites.delete(invite.id);
    joinServer({ world, hub, chat }, user, server.id);
    return server;
  });

  handle('myServerPermissions', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    return { permissions: permissionsOf(world, user.id, id) };
  });
}

export function createInvite(world: World, serverId: string | null, reusable = false): { code: string } {
  const code = readableCode(3);
  world.invites.set(code, { id: code, serverId, reusable });
  return { code };
}

export function createServer(
  world: World,
  owner: UserRecord,
  name: string,
  iconColor: string | null,
): Server {
  const server: Server = { id: newId(), name, iconUrl: null, iconColor, bannerUrl: null, ownerId: owner.id };
  world.servers.set(server.id, server);
  const everyone = newId();
  world.roles.set(everyone, {
    id: everyone,
    serverId: server.id,
    name: 'everyone',
    color: null,
    position: rolesOf(world, server.id).length,
    hoist: false,
    mentionable: false,
    permissions: MEMBER_PERMISSIONS,
    isDefault: true,
  });
  const id = memberKey(server.id, owner.id);
  world.members.set(id, { id, serverId: server.id, userId: owner.id, roleIds: [], joinedAt: now() });
  return server;
}

export function addChannel(
  world: World,
  serverId: string,
  given: Pick<ChannelRecord, 'name' | 'type'> & Partial<ChannelRecord>,
): ChannelRecord {
  const channel: ChannelRecord = {
    id: newId(),
    serverId,
    topic: null,
    categoryId: null,
    position: (channelsOf(world, serverId).at(-1)?.position ?? -1) + 1,
    roomTheme: 'None',
    backgroundUrl: null,
    slowmodeSeconds: 0,
    ...given,
  };
  world.channels.set(channel.id, channel);
  return channel;
}
