/** The channels and categories of a server. */
import { Permission } from '@/core/wire/permissions';
import { channelsOf, may, memberIds, serverFor } from '../access';
import type { Area } from '../area';
import { audit, duration } from '../audit';
import { addChannel } from '../founding';
import { nextPosition, reorder } from '../ordering';
import { badRequest, gameRuns, notFound } from '../refusal';
import { type CategoryRecord, type ChannelRecord, newId, type UserRecord } from '../state';

/**
 * Holds for channels and, counted separately, for categories.
 */
const MAX_CHANNELS = 500;

export function channelRoutes({ handle, world, hub, roomsInPlay }: Area): void {
  const { ManageChannels } = Permission;

  // A new, sorted list of the stored records themselves: sorting it leaves the map alone, but
  // changing a record in it changes the world.
  const categoriesOf = (serverId: string): CategoryRecord[] =>
    [...world.categories.values()]
      .filter((category) => category.serverId === serverId)
      .sort((a, b) => a.position - b.position);

  // Every member is told, and the event carries no data, so the channels have to be fetched again.
  const changed = (serverId: string) => hub.toUsers(memberIds(world, serverId), 'ChannelsChanged');

  // Finds a channel for someone who may manage the server. The right is checked for the server in
  // the path, so the channel must belong to that very server, or a manager of one could change
  // another's channels. An unknown id fails the same comparison.
  function managed(user: UserRecord, params: { serverId: string; channelId: string }): ChannelRecord {
    const { id } = serverFor(world, user, params.serverId, ManageChannels);
    const channel = world.channels.get(params.channelId);
    if (channel?.serverId !== id) throw notFound('That channel');
    return channel;
  }

  // The same comparison for categories, which keeps a channel from being put into a category of
  // another server.
  function category(serverId: string, id: string): CategoryRecord {
    const record = world.categories.get(id);
    if (record?.serverId !== serverId) throw notFound('That category');
    return record;
  }

  /** The one for bots looks after itself. */
  function editableCategory(serverId: string, id: string): CategoryRecord {
    const record = category(serverId, id);
    if (record.isBots) throw badRequest('The category for bots can’t be changed.');
    return record;
  }

  handle('serverChannels', ({ user, params }) => {
    const { id } = serverFor(world, user, params.serverId);
    // Members without the right to view get an empty list, not a refusal.
    return may(world, user.id, id, Permission.ViewChannels)
      ? channelsOf(world, id).map((channel) => ({
          ...channel,
          isTable: world.channelTables.get(channel.id)?.enabled ?? false,
        }))
      : [];
  });

  handle('createChannel', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    if (channelsOf(world, serverId).length >= MAX_CHANNELS)
      throw badRequest('This server has enough channels.');
    // A category in the body is replaced by the id of one found in this server. Null passes
    // through and leaves the channel without a category.
    const channel = addChannel(world, serverId, {
      ...body,
      categoryId: body.categoryId && category(serverId, body.categoryId).id,
    });
    changed(serverId);
    return channel;
  });

  handle('updateChannel', ({ user, params, body }) => {
    const channel = managed(user, params);
    // Sending the present theme again is no rebuilding, so a form with all its fields can still be
    // saved while a game runs in the room.
    const isRebuilt = body.roomTheme !== undefined && body.roomTheme !== channel.roomTheme;
    if (isRebuilt && roomsInPlay.has(channel.id)) throw gameRuns();
    Object.assign(channel, body);
    changed(channel.serverId);
    return channel;
  });

  handle('setSlowmode', ({ user, params, body }) => {
    const channel = managed(user, params);
    channel.slowmodeSeconds = body.seconds;
    // The log entry is written after the change and reads the new value: zero seconds appear as
    // 'off', anything else as a duration.
    audit(world, channel.serverId, user, {
      action: 'slowmode',
      target: `#${channel.name}`,
      detail: channel.slowmodeSeconds ? duration(channel.slowmodeSeconds) : 'off',
    });
    changed(channel.serverId);
  });

  handle('setChannelBackground', ({ user, params, body }) => {
    const channel = managed(user, params);
    channel.backgroundUrl = body.url;
    changed(channel.serverId);
    return channel;
  });

  handle('deleteChannel', ({ user, params }) => {
    const channel = managed(user, params);
    // Asked before anything is deleted, so a running game leaves the channel whole.
    if (roomsInPlay.has(channel.id)) throw gameRuns();
    world.channels.delete(channel.id);
    // Events outlive their channel. They lose the link but keep its name, which can't be looked up
    // afterwards.
    for (const event of world.events.values())
      if (event.channelId === channel.id)
        Object.assign(event, { channelId: null, channelName: channel.name });
    world.channelTables.delete(channel.id);
    world.messages.removePlace(channel.id);
    // Connections that are still in the channel are taken out, or the hub would go on listing them
    // for a place that is gone.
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
    // The category is checked before the order is touched, so an unknown one is refused with
    // nothing half moved.
    const categoryId = body.categoryId && category(channel.serverId, body.categoryId).id;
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
    world.categories.set(id, { id, serverId, name: body.name, position, isBots: false });
    changed(serverId);
  });

  handle('renameCategory', ({ user, params, body }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    // The lookup returns the stored record, so setting the name on it is enough and nothing has to
    // be written back.
    editableCategory(serverId, params.categoryId).name = body.name;
    changed(serverId);
  });

  handle('deleteCategory', ({ user, params }) => {
    const { id: serverId } = serverFor(world, user, params.serverId, ManageChannels);
    const { id } = editableCategory(serverId, params.categoryId);
    world.categories.delete(id);
    // The channels survive their category and become channels without one, so none points to a
    // deleted id.
    for (const channel of channelsOf(world, serverId))
      if (channel.categoryId === id) channel.categoryId = null;
    changed(serverId);
  });

  handle('reorderCategories', ({ user, params, body }) => {
    const { id } = serverFor(world, user, params.serverId, ManageChannels);
    // The list is made for this call and then dropped, so a new order lasts only through the
    // positions in the records.
    reorder(categoriesOf(id), body.order);
    changed(id);
  });
}
