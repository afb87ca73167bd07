/** Servers: making, joining, changing and ending them. */
import { Permission } from '@/core/wire/permissions';
import { channelsOf, isStaff, memberIds, memberKey, permissionsOf, serverFor } from '../access';
import type { Area } from '../area';
import { addChannel, createInvite, createServer, findInvite } from '../founding';
import { joinServer } from '../joining';
import { addDj } from '../music/djAccount';
import { badRequest, forbidden, notFound } from '../refusal';
import { serverView } from '../views';

/**
 * Covers the life of a server: creating it with two channels and a DJ, listing, changing,
 * inviting, joining and deleting. Somebody belongs to a server when world.members has a record
 * under the memberKey of both ids, and the list is built from that. Routes that name a server in
 * their params start with serverFor, most of them naming a permission too. Creating, changing and
 * deleting end with ServersChanged to the people concerned.
 */
const MAX_SERVERS = 100;

export function serverRoutes({ handle, world, hub, chat, activities }: Area): void {
  handle('servers', ({ user }) =>
    [...world.servers.values()]
      .filter(({ id }) => world.members.has(memberKey(id, user.id)))
      .map((server) => serverView(world, server, user)),
  );

  handle('createServer', ({ user, body }) => {
    const owned = [...world.servers.values()].filter(({ ownerId }) => ownerId === user.id);
    // Only servers that the user owns count here, not those they have joined.
    if (owned.length >= MAX_SERVERS) throw badRequest('You have as many servers as you can.');
    const server = createServer(world, user, body.name, body.iconColor);
    addChannel(world, server.id, { name: 'general', type: 'Text' });
    addChannel(world, server.id, { name: 'Hangout', type: 'Voice' });
    addDj(world, server.id);
    hub.toUsers([user.id], 'ServersChanged');
    return serverView(world, server, user);
  });

  handle('updateServer', ({ user, params, body }) => {
    const server = serverFor(world, user, params.serverId, Permission.ManageServer);
    Object.assign(server, body);
    hub.toUsers(memberIds(world, server.id), 'ServersChanged');
    return serverView(world, server, user);
  });

  handle('deleteServer', ({ user, params }) => {
    const server = serverFor(world, user, params.serverId);
    if (server.ownerId !== user.id) throw forbidden('Only the owner can delete a server.');
    // Read before the tables are emptied, because the member records that tell whom to notify are
    // deleted below.
    const told = memberIds(world, server.id);
    // Messages are removed by channel, so this has to happen while the channels can still be
    // listed.
    for (const { id } of channelsOf(world, server.id)) {
      world.messages.removePlace(id);
      for (const connection of hub.joined(id)) hub.leave(connection, id);
    }
    const { channels, channelTables, categories, roles, members, invites, events, stickers, sounds } = world;
    const { bans, auditLog } = world;
    // Each table whose records carry a serverId has to be named here, or its records outlive the
    // server. Invites that belong to no server have null there and stay.
    for (const table of [
      ...[channels, channelTables, categories, roles, members],
      ...[invites, events, stickers, sounds, bans, auditLog],
    ]) {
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
    if (!isStaff(user)) throw forbidden();
    // An invite with null leads to no server, so the joinServer route answers it with not found.
    return createInvite(world, null);
  });

  handle('joinServer', ({ user, body }) => {
    const invite = findInvite(world, body.code);
    // An unknown code, an invite without a server and a server that is gone all end in the same
    // refusal below.
    const server = invite?.serverId && world.servers.get(invite.serverId);
    if (!server) throw notFound('That invite');
    // Joining comes first, and a single-use invite is spent only if joinServer reports success.
    // Otherwise it remains for somebody else.
    if (joinServer({ world, hub, chat, activities }, user, server.id) && !invite.reusable)
      world.invites.delete(invite.id);
    return serverView(world, server, user);
  });

  handle('myServerPermissions', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    return { permissions: permissionsOf(world, user.id, id) };
  });
}
