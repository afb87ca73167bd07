/** The channels and categories of a server. */
import { Permission } from '@/core/wire/permissions';
import type { RoomTheme } from '@/core/wire/records';
import { channelsOf, membersOf, serverFor } from '../access';
import type { Area } from '../area';
import { oneOf, optionalMediaUrl, optionalText, text } from '../checks';
import { nextPosition, reorder } from '../ordering';
import { badRequest, notFound } from '../refusal';
import { type CategoryRecord, type ChannelRecord, newId, type UserRecord } from '../state';
import { addChannel } from './servers';

const ROOM_THEMES: readonly RoomTheme[] = [
  'None',
  'Lounge',
  'NightLounge',
  'Campfire',
  'GameRoom',
  'Cinema',
  'Den',
];
const MAX_CHANNELS = 500;
const nameOf = (value: unknown) => text(value, 'Name', { min: 1, max: 64 });

export function channelRoutes({ handle, world, hub }: Area): void {
  const { ManageChannels } = Permission;

  const categoriesOf = (serverId: string): CategoryRecord[] =>
    [...world.categories.values()]
      .filter((category) => category.serverId === serverId)
      .sort((a, b) => a.position - b.position);

  function changed(serverId: string): void {
    const members = membersOf(world, serverId).map(({ userId }) => userId);
    hub.toUsers(members, 'ChannelsChanged');
  }

  function managed(user: UserRecord, params: { serverId: string; channelId: string }): ChannelRecord {
    const { id } = serverFor(world, user, params.serverId, ManageChannels);
    const channel = world.channels.get(params.channelId);
    if (channel?.serverId !== id) throw notFound('That channel');
    return channel;
  }

  function category(serverId: string, value: unknown): CategoryRecord {
    const record = world.categories.get(text(value, 'Category', { max: 100 }));
    if (record?.serverId !== serverId) throw notFound('That category');
    return record;
  }

  handle('serverChannels', ({ user, params }) =>
    channelsOf(world, serverFor(world, user, params.serverId).id),
  );

  handle('createChannel', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    if (channelsOf(world, serverId).length >= MAX_CHANNELS)
      throw badRequest('This server has enough channels.');
    const channel = addChannel(world, serverId, {
      name: nameOf(body.name),
      type: oneOf(body.type, 'Type', ['Text', 'Voice']),
      topic: optionalText(body.topic, 'Topic', 1024),
      categoryId: body.categoryId == null ? null : category(serverId, body.categoryId).id,
    });
    changed(serverId);
    return channel;
  });

  handle('updateChannel', ({ user, params, body }) => {
    const channel = managed(user, params);
    if (body.name !== undefined) channel.name = nameOf(body.name);
    if (body.topic !== undefined) channel.topic = optionalText(body.topic, 'Topic', 1024);
    if (body.roomTheme !== undefined) channel.roomTheme = oneOf(body.roomTheme, 'Room', ROOM_THEMES);
    changed(channel.serverId);
    return channel;
  });

  handle('setChannelBackground', ({ user, params, body }) => {
    const channel = managed(user, params);
    channel.backgroundUrl = optionalMediaUrl(body.url, 'Background');
    changed(channel.serverId);
    return channel;
  });

  handle('deleteChannel', ({ user, params }) => {
    const channel = managed(user, params);
    world.channels.delete(channel.id);
    world.channelTables.delete(channel.id);
    world.messages.removePlace(channel.id);
    for (const connection of hub.joined(channel.id)) hub.leave(connection, channel.id);
    changed(channel.serverId);
  });

  handle('reorderChannels', ({ user, params, body }) => {
    const { id } = serverFor(world, user, params.serverId, ManageChannels);
    reorder(channelsOf(world, id), body.order);
    changed(id);
  });

  handle('moveChannel', ({ user, params, body }) => {
    const channel = managed(user, params);
    const categoryId = body.categoryId == null ? null : category(channel.serverId, body.categoryId).id;
    reorder(channelsOf(world, channel.serverId), body.order);
    channel.categoryId = categoryId;
    changed(channel.serverId);
  });

  handle('serverCategories', ({ user, params }) =>
    categoriesOf(serverFor(world, user, params.serverId).id).map(({ serverId: _, ...record }) => record),
  );

  handle('createCategory', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    const present = categoriesOf(serverId);
    if (present.length >= MAX_CHANNELS) throw badRequest('This server has enough categories.');
    const id = newId();
    const position = nextPosition(present);
    world.categories.set(id, { id, serverId, name: nameOf(body.name), position, isBots: false });
    changed(serverId);
  });

  handle('renameCategory', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    category(serverId, params.categoryId).name = nameOf(body.name);
    changed(serverId);
  });

  handle('deleteCategory', ({ user, params }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    const { id } = category(serverId, params.categoryId);
    world.categories.delete(id);
    for (const channel of channelsOf(world, serverId))
      if (channel.categoryId === id) channel.categoryId = null;
    changed(serverId);
  });

  handle('reorderCategories', ({ user, params, body }) => {
    const { id } = serverFor(world, user, params.serverId, ManageChannels);
    reorder(categoriesOf(id), body.order);
    changed(id);
  });
}
