/*
 * Describes servers with their channels, roles, members, stickers and moderation records as they
 * travel over the wire, and pairs REST paths with the types of their answers. The change signals
 * carry no data, so they work together with the endpoints: a signal tells that something is out of
 * date, and a read such as `serverChannels` or `serverMembers` brings the new state. Nothing here
 * runs beyond building the endpoint table, and no state is kept.
 */
import type { InferOutput } from 'valibot';
import type { Appearance } from './characters';
import { get, send } from './endpoint';
import type { channelType, roomTheme } from './input/servers';
import type { ChatMessage } from './messages';
import type { PersonSummary } from './people';
import type { IsoTime } from './values';

/** What the viewer is in a server, shown as it stands. */
export type ServerRole = 'Owner' | 'Admin' | 'Member';

/**
 * Depends on who asks, because `role` is the viewer's own standing: a record read for one account
 * must not be reused for another.
 */
export interface Server {
  id: string;
  name: string;
  iconUrl: string | null;
  iconColor: string | null;
  bannerUrl: string | null;
  ownerId: string;
  role: ServerRole;
}

export interface ChannelCategory {
  id: string;
  name: string;
  position: number;
  isBots: boolean;
}

/**
 * Derived from the input schema, so a value added there widens this type too. The import is
 * type-only and does not pull the schema into the running code.
 */
export type ChannelType = InferOutput<typeof channelType>;

export type RoomTheme = InferOutput<typeof roomTheme>;

export interface Channel {
  id: string;
  serverId: string;
  name: string;
  type: ChannelType;
  topic: string | null;
  /**
   * Null when the channel stands under no category.
   */
  categoryId: string | null;
  position: number;
  roomTheme: RoomTheme;
  backgroundUrl: string | null;
  slowmodeSeconds: number;
  /** Shows a shared table in place of its chat. */
  isTable?: boolean;
}

export interface Role {
  id: string;
  name: string;
  color: string | null;
  position: number;
  hoist: boolean;
  mentionable: boolean;
  /**
   * Bit mask over the numbers in `Permission`, to be tested with `hasPermissionBit` and not with
   * `&` on plain numbers. Connect is bit 32, so its mask is 4294967296; 32-bit operators cut that
   * to 0, and `1 << 32` gives 1, which is the bit of ViewChannels.
   */
  permissions: number;
  /** The one role that every member has. */
  isDefault: boolean;
  memberCount: number;
}

/**
 * Two kinds of role meet here: the inherited `role` is platform-wide and grants nothing by this
 * type, while `roles` belong to the server.
 */
export interface ServerMember extends PersonSummary {
  isOwner: boolean;
  isBot: boolean;
  /** Bit mask of at most 49 bits: read it with arbitrary-precision integers. */
  permissions: number;
  /**
   * Whole records and not ids, so a member list fetched before a role was renamed or recoloured
   * still shows the old look until it is read again.
   */
  roles: Role[];
  /** Until then the member only reads. Told to the member and to those who give time-outs. */
  timeoutUntil?: IsoTime;
  /** What they changed about the usual figure. Its other fields are filled in by `normaliseAppearance`. */
  characterAppearance: Partial<Appearance> | null;
}

/**
 * The id alone is enough to delete one: the path of `deleteSticker` names no server.
 */
export interface Sticker {
  id: string;
  name: string;
  url: string;
  type: string;
  createdById: string;
}

/**
 * Holds its own `name` in place of a `PersonSummary`, so a list of bans can be shown without
 * looking anyone up among the members. `userId` is what `unbanMember` takes in its path.
 */
export interface Ban {
  userId: string;
  name: string;
  reason: string;
}

/** What a moderator has done; the words of `actor` and `target` are shown as they stand. */
export interface AuditEntry {
  id: string;
  actor: string;
  action: 'timeout' | 'timeout_clear' | 'kick' | 'ban' | 'unban' | 'slowmode' | 'message_delete';
  target?: string;
  detail?: string;
  createdAt: IsoTime;
}

/**
 * No signal has an argument, not even a server id, so a listener cannot tell from it what changed
 * or where, and has to read again whatever it shows.
 */
export interface ServersEvents {
  DirectoryChanged(): void;
  ChannelsChanged(): void;
  MembersChanged(): void;
  RolesChanged(): void;
  ServersChanged(): void;
}

type Code = { code: string };

/**
 * The empty first call takes the answer's type by hand and leaves the second call free to infer
 * from its arguments, since TypeScript cannot do both in one call. A bare `send()` names no answer
 * type: `createRole` is typed to return the new role, but after `updateRole` the caller has to get
 * the new state elsewhere, for example from `serverRoles`. Names in braces are the parts of the
 * path that vary with each request.
 */
export const serversEndpoints = {
  servers: get<Server[]>()('/api/servers'),
  createServer: send<Server>()('POST', '/api/servers'),
  updateServer: send<Server>()('PATCH', '/api/servers/{serverId}'),
  deleteServer: send()('DELETE', '/api/servers/{serverId}'),
  joinServer: send<Server>()('POST', '/api/servers/join'),
  createServerInvite: send<Code>()('POST', '/api/servers/{serverId}/invites'),
  searchMessages: get<ChatMessage[]>()('/api/servers/{serverId}/search'),
  myServerPermissions: get<{ permissions: number }>()('/api/servers/{serverId}/me/permissions'),
  serverChannels: get<Channel[]>()('/api/servers/{serverId}/channels'),
  createChannel: send<Channel>()('POST', '/api/servers/{serverId}/channels'),
  updateChannel: send<Channel>()('PATCH', '/api/servers/{serverId}/channels/{channelId}'),
  setChannelBackground: send<Channel>()('PATCH', '/api/servers/{serverId}/channels/{channelId}/background'),
  deleteChannel: send()('DELETE', '/api/servers/{serverId}/channels/{channelId}'),
  reorderChannels: send()('PATCH', '/api/servers/{serverId}/channels/order'),
  moveChannel: send()('PATCH', '/api/servers/{serverId}/channels/{channelId}/move'),
  serverCategories: get<ChannelCategory[]>()('/api/servers/{serverId}/categories'),
  createCategory: send()('POST', '/api/servers/{serverId}/categories'),
  renameCategory: send()('PATCH', '/api/servers/{serverId}/categories/{categoryId}'),
  deleteCategory: send()('DELETE', '/api/servers/{serverId}/categories/{categoryId}'),
  reorderCategories: send()('PATCH', '/api/servers/{serverId}/categories/order'),
  serverMembers: get<ServerMember[]>()('/api/servers/{serverId}/members'),
  serverRoles: get<Role[]>()('/api/servers/{serverId}/roles'),
  createRole: send<Role>()('POST', '/api/servers/{serverId}/roles'),
  updateRole: send()('PATCH', '/api/servers/{serverId}/roles/{roleId}'),
  deleteRole: send()('DELETE', '/api/servers/{serverId}/roles/{roleId}'),
  reorderRoles: send()('PATCH', '/api/servers/{serverId}/roles/order'),
  assignRole: send()('POST', '/api/servers/{serverId}/members/{userId}/roles/{roleId}'),
  unassignRole: send()('DELETE', '/api/servers/{serverId}/members/{userId}/roles/{roleId}'),
  timeoutMember: send()('PUT', '/api/servers/{serverId}/moderation/members/{userId}/timeout'),
  banMember: send()('POST', '/api/servers/{serverId}/moderation/members/{userId}/ban'),
  unbanMember: send()('DELETE', '/api/servers/{serverId}/moderation/bans/{userId}'),
  bans: get<Ban[]>()('/api/servers/{serverId}/moderation/bans'),
  setSlowmode: send()('PUT', '/api/servers/{serverId}/moderation/channels/{channelId}/slowmode'),
  auditLog: get<AuditEntry[]>()('/api/servers/{serverId}/moderation/audit-log'),
  listStickers: get<Sticker[]>()('/api/servers/{serverId}/stickers'),
  createSticker: send()('POST', '/api/servers/{serverId}/stickers'),
  deleteSticker: send()('DELETE', '/api/stickers/{stickerId}'),
} as const;
