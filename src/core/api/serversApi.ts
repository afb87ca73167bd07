/*
 * Gives each server action a function that sorts its arguments into path values, body and query
 * and passes them to `call`, which sends the request and types the answer. Ids of the thing acted
 * on go into the path, new values into the body, and only the message search uses a query. No
 * state is held, so callers must update their own copies after a change.
 */
import type { BodyOf } from '@/core/wire/endpoints';
import type { ChannelType } from '@/core/wire/servers';
import { call } from './request';

/**
 * Each filter may be left out, and an empty string counts as left out too.
 */
interface MessageSearch {
  q?: string;
  channelId?: string;
  from?: string;
  hasAttachment?: boolean;
}

/** Servers with their channels, members, roles and moderation. */
export const serversApi = {
  servers: () => call('servers', {}),
  createServer: (name: string, iconColor?: string) => call('createServer', {}, { body: { name, iconColor } }),
  // The patch takes its type from the endpoint itself, so a field added to the wire is accepted
  // here at once. Fields that are undefined drop out of the JSON, while null is sent as a value.
  updateServer: (serverId: string, patch: BodyOf<'updateServer'>) =>
    call('updateServer', { serverId }, { body: patch }),
  deleteServer: (serverId: string) => call('deleteServer', { serverId }),
  joinServer: (code: string) => call('joinServer', {}, { body: { code } }),
  createServerInvite: (serverId: string) => call('createServerInvite', { serverId }),
  // `queryText` drops only undefined values, so empty ones are turned into undefined first;
  // otherwise `q=` would be sent. A search for `cat` with an empty `channelId` and `hasAttachment`
  // false becomes `?q=cat`. False therefore means no filter, not messages without attachments.
  searchMessages: (serverId: string, { q, channelId, from, hasAttachment }: MessageSearch) =>
    call(
      'searchMessages',
      { serverId },
      {
        query: {
          q: q || undefined,
          channelId: channelId || undefined,
          from: from || undefined,
          hasAttachment: hasAttachment ? 'true' : undefined,
        },
      },
    ),
  myServerPermissions: (serverId: string) => call('myServerPermissions', { serverId }),
  serverChannels: (serverId: string) => call('serverChannels', { serverId }),
  // Without a category the body says `"categoryId":null`, whereas a missing topic is not mentioned
  // at all.
  createChannel: (
    serverId: string,
    name: string,
    type: ChannelType,
    topic?: string,
    categoryId: string | null = null,
  ) => call('createChannel', { serverId }, { body: { name, type, topic, categoryId } }),
  updateChannel: (serverId: string, channelId: string, patch: BodyOf<'updateChannel'>) =>
    call('updateChannel', { serverId, channelId }, { body: patch }),
  setChannelBackground: (serverId: string, channelId: string, url: string | null) =>
    call('setChannelBackground', { serverId, channelId }, { body: { url } }),
  deleteChannel: (serverId: string, channelId: string) => call('deleteChannel', { serverId, channelId }),
  reorderChannels: (serverId: string, order: string[]) =>
    call('reorderChannels', { serverId }, { body: { order } }),
  // The new category and the order travel in one request, so the client never sends one without
  // the other. A null category is sent as null.
  moveChannel: (serverId: string, channelId: string, categoryId: string | null, order: string[]) =>
    call('moveChannel', { serverId, channelId }, { body: { categoryId, order } }),
  serverCategories: (serverId: string) => call('serverCategories', { serverId }),
  createCategory: (serverId: string, name: string) =>
    call('createCategory', { serverId }, { body: { name } }),
  renameCategory: (serverId: string, categoryId: string, name: string) =>
    call('renameCategory', { serverId, categoryId }, { body: { name } }),
  deleteCategory: (serverId: string, categoryId: string) => call('deleteCategory', { serverId, categoryId }),
  reorderCategories: (serverId: string, order: string[]) =>
    call('reorderCategories', { serverId }, { body: { order } }),
  serverMembers: (serverId: string) => call('serverMembers', { serverId }),
  serverRoles: (serverId: string) => call('serverRoles', { serverId }),
  createRole: (serverId: string, role: BodyOf<'createRole'>) =>
    call('createRole', { serverId }, { body: role }),
  updateRole: (serverId: string, roleId: string, patch: BodyOf<'updateRole'>) =>
    call('updateRole', { serverId, roleId }, { body: patch }),
  deleteRole: (serverId: string, roleId: string) => call('deleteRole', { serverId, roleId }),
  reorderRoles: (serverId: string, order: string[]) =>
    call('reorderRoles', { serverId }, { body: { order } }),
  // User and role both stand in the path, so there is no body. `unassignRole` takes the same
  // values and differs only in the endpoint it names.
  assignRole: (serverId: string, userId: string, roleId: string) =>
    call('assignRole', { serverId, userId, roleId }),
  unassignRole: (serverId: string, userId: string, roleId: string) =>
    call('unassignRole', { serverId, userId, roleId }),
  /** 0 minutes lift the time-out. */
  timeoutMember: (serverId: string, userId: string, minutes: number) =>
    call('timeoutMember', { serverId, userId }, { body: { minutes } }),
  // Without a reason the body is still the JSON text `{}`, so the request keeps its JSON content
  // type.
  banMember: (serverId: string, userId: string, reason?: string) =>
    call('banMember', { serverId, userId }, { body: { reason } }),
  unbanMember: (serverId: string, userId: string) => call('unbanMember', { serverId, userId }),
  bans: (serverId: string) => call('bans', { serverId }),
  setSlowmode: (serverId: string, channelId: string, seconds: number) =>
    call('setSlowmode', { serverId, channelId }, { body: { seconds } }),
  auditLog: (serverId: string) => call('auditLog', { serverId }),
  listStickers: (serverId: string) => call('listStickers', { serverId }),
  createSticker: (serverId: string, name: string, url: string, type: string) =>
    call('createSticker', { serverId }, { body: { name, url, type } }),
  // The sticker's id is enough here, while listing and creating also need the server's.
  deleteSticker: (stickerId: string) => call('deleteSticker', { stickerId }),
};
