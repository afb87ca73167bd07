/**
 * Every REST endpoint once: method, path, and the types of its body, query and answer.
 * The client calls them and the local server answers them through this table,
 * so that neither can drift from the other without a type error.
 */
import type {
  Appearance,
  AuditEntry,
  AuthSession,
  Ban,
  BotsOverview,
  Channel,
  ChannelCategory,
  ChannelTable,
  ChannelTableConfig,
  ChannelType,
  ChatMessage,
  Conversation,
  CurrentUser,
  DenLayout,
  DirectMessage,
  EventPlan,
  FriendRequest,
  GameActivityRecord,
  GameCard,
  GoogleNeedsInvite,
  IsoTime,
  LinkPreview,
  MfaChallenge,
  MfaSettings,
  PendingRegistration,
  PersonSummary,
  ProfileExtras,
  Reaction,
  ReadReceipt,
  Reminder,
  Role,
  ScheduledMessage,
  Server,
  ServerEvent,
  ServerMember,
  Sound,
  Sticker,
  Suggestion,
  SuggestionStatus,
  TableRevision,
  UnreadCounts,
  Untyped,
  UploadedFile,
  WatchActivityRecord,
} from './records';

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** `Nothing` as an answer is a 204, or JSON that no one reads. */
export type Nothing = undefined;
type NoQuery = Record<string, never>;

export interface Endpoint<Path extends string = string, Body = unknown, Answer = unknown, Query = unknown> {
  readonly method: Method;
  readonly path: Path;
  /** Types only; never present at run time. */
  readonly types?: { body: Body; answer: Answer; query: Query };
}

/** The names in braces of a path. */
export type PathNames<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathNames<Rest>
  : never;

const get =
  <Answer, Query = NoQuery>() =>
  <P extends string>(path: P): Endpoint<P, undefined, Answer, Query> => ({ method: 'GET', path });
const send =
  <Body = undefined, Answer = Nothing, Query = NoQuery>() =>
  <P extends string>(method: Exclude<Method, 'GET'>, path: P): Endpoint<P, Body, Answer, Query> => ({
    method,
    path,
  });

type Code = { code: string };
type Order = { order: string[] };
type Region = { region: string };

export const endpoints = {
  // Sign-in
  login: send<
    { userName: string; password: string; trustedDeviceToken: string | null },
    AuthSession | MfaChallenge
  >()('POST', '/api/auth/login'),
  completeMfaLogin: send<{ challengeToken: string; code: string; trustDevice: boolean }, AuthSession>()(
    'POST',
    '/api/auth/mfa/verify',
  ),
  register: send<
    { inviteCode: string; userName: string; password: string; displayName?: string; email?: string },
    PendingRegistration
  >()('POST', '/api/auth/register'),
  verifyRegistration: send<{ token: string; code: string }, AuthSession>()(
    'POST',
    '/api/auth/verify-registration',
  ),
  resendRegistration: send<{ token: string }, { message: string }>()('POST', '/api/auth/resend-registration'),
  googleConfig: get<{ enabled: boolean }>()('/api/auth/google/config'),
  googleComplete: send<
    { state: string; code: string; trustedDeviceToken: string | null },
    AuthSession | MfaChallenge | GoogleNeedsInvite
  >()('POST', '/api/auth/google/complete'),
  googleSignup: send<
    { state: string; inviteCode: string; userName: string; displayName?: string },
    AuthSession
  >()('POST', '/api/auth/google/signup'),
  refresh: send<{ refreshToken: string }, AuthSession>()('POST', '/api/auth/refresh'),
  logout: send<{ refreshToken: string }>()('POST', '/api/auth/logout'),
  forgotPassword: send<{ userName: string }, { message: string }>()('POST', '/api/auth/forgot'),
  resetWithOtp: send<{ userName: string; code: string; newPassword: string }>()(
    'POST',
    '/api/auth/reset-otp',
  ),

  // The signed-in account
  me: get<CurrentUser>()('/api/me'),
  updateProfile: send<Partial<CurrentUser>, CurrentUser>()('PATCH', '/api/me'),
  character: get<Appearance>()('/api/me/character'),
  saveCharacter: send<Appearance, Appearance>()('PUT', '/api/me/character'),
  sendVerification: send()('POST', '/api/me/send-verification'),
  requestEmailChange: send<{ email: string }>()('POST', '/api/me/email-change'),
  confirmEmailChange: send<Code, CurrentUser>()('POST', '/api/me/email-change/confirm'),
  verifyEmail: send<Code>()('POST', '/api/me/verify-email'),
  changePassword: send<{ currentPassword: string; newPassword: string }>()('POST', '/api/me/password'),
  getMfaSettings: get<MfaSettings>()('/api/me/mfa'),
  beginMfaSetup: send<undefined, { otpauthUri: string; secret: string }>()('POST', '/api/me/mfa/setup'),
  completeMfaSetup: send<Code, { recoveryCodes: string[] }>()('POST', '/api/me/mfa/setup/verify'),
  regenerateMfaRecoveryCodes: send<Code, { recoveryCodes: string[] }>()('POST', '/api/me/mfa/recovery-codes'),
  disableMfa: send<Code>()('POST', '/api/me/mfa/disable'),
  registerPushToken: send<{ token: string; platform: 'web' | 'android' }>()('POST', '/api/me/push-tokens'),
  removePushToken: send<{ token: string }>()('DELETE', '/api/me/push-tokens'),
  webPushKey: get<{ publicKey: string }>()('/api/me/web-push-key'),
  sendPushTest: send<undefined, { sent?: number; subscriptions?: number; error?: string }>()(
    'POST',
    '/api/me/push-test',
  ),
  muted: get<string[]>()('/api/me/muted'),
  setMuted: send<{ ids: string[] }>()('PUT', '/api/me/muted'),
  getUnread: get<UnreadCounts>()('/api/me/unread'),
  savedMessages: get<ChatMessage[]>()('/api/me/saved'),
  saveMessage: send()('PUT', '/api/me/saved/{messageId}'),
  unsaveMessage: send()('DELETE', '/api/me/saved/{messageId}'),
  reminders: get<Reminder[]>()('/api/me/reminders'),
  addReminder: send<{ messageId: number; minutes: number }>()('POST', '/api/me/reminders'),
  deleteReminder: send()('DELETE', '/api/me/reminders/{reminderId}'),
  scheduled: get<ScheduledMessage[], { channelId?: string; conversationId?: string }>()('/api/me/scheduled'),
  schedule: send<{ channelId?: string; conversationId?: string; content: string; sendAt: IsoTime }>()(
    'POST',
    '/api/me/scheduled',
  ),
  editScheduled: send<{ content: string }>()('PATCH', '/api/me/scheduled/{scheduledId}'),
  unschedule: send()('DELETE', '/api/me/scheduled/{scheduledId}'),
  friendActivity: get<{ games: GameActivityRecord[]; watched: WatchActivityRecord[] }>()(
    '/api/me/friend-activity',
  ),
  highlights: get<Untyped>()('/api/me/highlights'),

  // Profiles, other users, friends
  profileExtras: get<ProfileExtras>()('/api/profiles/{userId}'),
  saveProfileExtras: send<Partial<ProfileExtras>, ProfileExtras>()('PUT', '/api/profiles/me'),
  friendsNow:
    get<{ userId: string; mood: string | null; nowType: string | null; nowText: string | null }[]>()(
      '/api/profiles/friends-now',
    ),
  addProfileNote: send<{ text: string; color: string }>()('POST', '/api/profiles/{userId}/notes'),
  deleteProfileNote: send()('DELETE', '/api/profiles/{userId}/notes/{noteId}'),
  userActivity: get<GameActivityRecord[]>()('/api/users/{userId}/activity'),
  userWatchActivity: get<WatchActivityRecord[]>()('/api/users/{userId}/watch-activity'),
  /** Removes a member from one server. */
  kick: send<{ serverId: string }>()('POST', '/api/users/{userId}/kick'),
  setRole: send<{ role: string }>()('POST', '/api/users/{userId}/role'),
  resetPassword: send()('POST', '/api/users/{userId}/reset-password'),
  friends: get<PersonSummary[]>()('/api/friends'),
  pendingFriends: get<FriendRequest[]>()('/api/friends/pending'),
  sendFriendRequest: send<{ userName: string }>()('POST', '/api/friends/request'),
  acceptFriend: send()('POST', '/api/friends/{userId}/accept'),
  declineFriend: send()('POST', '/api/friends/{userId}/decline'),
  removeFriend: send()('DELETE', '/api/friends/{userId}'),

  // Direct messages
  conversations: get<Conversation[]>()('/api/dms'),
  openDm: send<{ userId: string }, Conversation>()('POST', '/api/dms'),
  dmHistory: get<DirectMessage[], { before?: number }>()('/api/dms/{conversationId}/messages'),
  dmPins: get<DirectMessage[]>()('/api/dms/{conversationId}/pins'),
  setDmBackground: send<{ url: string | null }, { backgroundUrl: string | null }>()(
    'PATCH',
    '/api/dms/{conversationId}/background',
  ),
  markDirectRead: send<{ messageId: number }>()('POST', '/api/dms/{conversationId}/read'),
  markDirectUnread: send<{ messageId: number }>()('POST', '/api/dms/{conversationId}/unread'),

  // Channels, messages, receipts, tables
  history: get<ChatMessage[], { before?: number }>()('/api/channels/{channelId}/messages'),
  channelPins: get<ChatMessage[]>()('/api/channels/{channelId}/pins'),
  thread: get<ChatMessage[]>()('/api/channels/{channelId}/messages/{messageId}/thread'),
  markChannelRead: send<{ messageId: number }>()('POST', '/api/channels/{channelId}/read'),
  getReceipts: send<{ messageIds: number[] }, ReadReceipt[]>()(
    'POST',
    '/api/receipts/{scope}/{scopeId}/query',
  ),
  recordReceipts: send<{ messageIds: number[] }>()('POST', '/api/receipts/{scope}/{scopeId}/read'),
  channelTable: get<ChannelTable>()('/api/channels/{channelId}/table/'),
  configureChannelTable: send<ChannelTableConfig>()('PUT', '/api/channels/{channelId}/table/'),
  addTableRow: send<{ schemaRevision: TableRevision; cells: Record<string, string> }>()(
    'POST',
    '/api/channels/{channelId}/table/rows',
  ),
  updateTableRow: send<{
    schemaRevision: TableRevision;
    revision: TableRevision;
    cells: Record<string, string>;
  }>()('PUT', '/api/channels/{channelId}/table/rows/{rowId}'),
  deleteTableRow: send<undefined, Nothing, { revision?: string | number }>()(
    'DELETE',
    '/api/channels/{channelId}/table/rows/{rowId}',
  ),
  setTableRowReaction: send<{ emoji: string; selected: boolean }, Reaction[]>()(
    'PUT',
    '/api/channels/{channelId}/table/rows/{rowId}/reactions',
  ),

  // Uploads and services
  /** Multipart, one field `file`. */
  upload: send<undefined, UploadedFile>()('POST', '/api/uploads'),
  unfurl: get<LinkPreview, { url: string }>()('/api/unfurl'),
  ice: get<{ iceServers: { urls: string | string[]; username?: string; credential?: string }[] }>()(
    '/api/ice',
  ),
  youtubePlaylist: get<{ videoIds: string[] }, { list: string }>()('/api/youtube/playlist'),

  // Servers
  servers: get<Server[]>()('/api/servers'),
  createServer: send<{ name: string; iconColor?: string }, Server>()('POST', '/api/servers'),
  updateServer: send<Partial<Server>, Server>()('PATCH', '/api/servers/{serverId}'),
  deleteServer: send()('DELETE', '/api/servers/{serverId}'),
  joinServer: send<Code, Server>()('POST', '/api/servers/join'),
  createServerInvite: send<undefined, Code>()('POST', '/api/servers/{serverId}/invites'),
  searchMessages: get<
    ChatMessage[],
    { q?: string; channelId?: string; from?: string; hasAttachment?: 'true' }
  >()('/api/servers/{serverId}/search'),
  serverActivity: get<GameActivityRecord[]>()('/api/servers/{serverId}/activity'),
  serverWatchActivity: get<WatchActivityRecord[]>()('/api/servers/{serverId}/watch-activity'),
  myServerPermissions: get<{ permissions: number }>()('/api/servers/{serverId}/me/permissions'),
  serverChannels: get<Channel[]>()('/api/servers/{serverId}/channels'),
  createChannel: send<
    { name: string; type: ChannelType; topic?: string; categoryId: string | null },
    Channel
  >()('POST', '/api/servers/{serverId}/channels'),
  updateChannel: send<Partial<Pick<Channel, 'name' | 'topic' | 'roomTheme'>>, Channel>()(
    'PATCH',
    '/api/servers/{serverId}/channels/{channelId}',
  ),
  setChannelBackground: send<{ url: string | null }, Channel>()(
    'PATCH',
    '/api/servers/{serverId}/channels/{channelId}/background',
  ),
  deleteChannel: send()('DELETE', '/api/servers/{serverId}/channels/{channelId}'),
  reorderChannels: send<Order>()('PATCH', '/api/servers/{serverId}/channels/order'),
  moveChannel: send<Order & { categoryId: string | null }>()(
    'PATCH',
    '/api/servers/{serverId}/channels/{channelId}/move',
  ),
  serverCategories: get<ChannelCategory[]>()('/api/servers/{serverId}/categories'),
  createCategory: send<{ name: string }>()('POST', '/api/servers/{serverId}/categories'),
  renameCategory: send<{ name: string }>()('PATCH', '/api/servers/{serverId}/categories/{categoryId}'),
  deleteCategory: send()('DELETE', '/api/servers/{serverId}/categories/{categoryId}'),
  reorderCategories: send<Order>()('PATCH', '/api/servers/{serverId}/categories/order'),

  // Members, roles, moderation
  serverMembers: get<ServerMember[]>()('/api/servers/{serverId}/members'),
  serverRoles: get<Role[]>()('/api/servers/{serverId}/roles'),
  createRole: send<Pick<Role, 'name' | 'color' | 'permissions'>, Role>()(
    'POST',
    '/api/servers/{serverId}/roles',
  ),
  updateRole: send<Partial<Role>>()('PATCH', '/api/servers/{serverId}/roles/{roleId}'),
  deleteRole: send()('DELETE', '/api/servers/{serverId}/roles/{roleId}'),
  reorderRoles: send<Order>()('PATCH', '/api/servers/{serverId}/roles/order'),
  assignRole: send()('POST', '/api/servers/{serverId}/members/{userId}/roles/{roleId}'),
  unassignRole: send()('DELETE', '/api/servers/{serverId}/members/{userId}/roles/{roleId}'),
  timeoutMember: send<{ minutes: number }>()(
    'PUT',
    '/api/servers/{serverId}/moderation/members/{userId}/timeout',
  ),
  banMember: send<{ reason?: string }>()('POST', '/api/servers/{serverId}/moderation/members/{userId}/ban'),
  unbanMember: send()('DELETE', '/api/servers/{serverId}/moderation/bans/{userId}'),
  bans: get<Ban[]>()('/api/servers/{serverId}/moderation/bans'),
  setSlowmode: send<{ seconds: number }>()(
    'PUT',
    '/api/servers/{serverId}/moderation/channels/{channelId}/slowmode',
  ),
  auditLog: get<AuditEntry[]>()('/api/servers/{serverId}/moderation/audit-log'),

  // Events, stickers, sounds
  serverEvents: get<ServerEvent[]>()('/api/servers/{serverId}/events'),
  createEvent: send<EventPlan, ServerEvent>()('POST', '/api/servers/{serverId}/events'),
  getEvent: get<ServerEvent>()('/api/events/{eventId}'),
  updateEvent: send<EventPlan, ServerEvent>()('PATCH', '/api/events/{eventId}'),
  deleteEvent: send()('DELETE', '/api/events/{eventId}'),
  setEventInterest: send<{ interested: boolean }, ServerEvent>()('POST', '/api/events/{eventId}/interest'),
  startEvent: send<undefined, ServerEvent>()('POST', '/api/events/{eventId}/start'),
  endEvent: send<undefined, ServerEvent>()('POST', '/api/events/{eventId}/end'),
  listStickers: get<Sticker[]>()('/api/servers/{serverId}/stickers'),
  createSticker: send<{ name: string; url: string; type: string }>()(
    'POST',
    '/api/servers/{serverId}/stickers',
  ),
  deleteSticker: send()('DELETE', '/api/stickers/{stickerId}'),
  listSounds: get<Sound[]>()('/api/servers/{serverId}/sounds'),
  createSound: send<{ name: string; emoji: string; url: string }>()('POST', '/api/servers/{serverId}/sounds'),
  deleteSound: send()('DELETE', '/api/sounds/{soundId}'),

  // Bots
  bots: get<BotsOverview>()('/api/bots'),
  addBotToServer: send()('POST', '/api/bots/{botId}/servers/{serverId}'),
  removeBotFromServer: send()('DELETE', '/api/bots/{botId}/servers/{serverId}'),
  botAlertRoles: get<Untyped[]>()('/api/bots/servers/{serverId}/free-games/alerts'),
  setBotAlertRole: send<{ subscribed: boolean }>()(
    'PUT',
    '/api/bots/servers/{serverId}/free-games/alerts/{source}',
  ),

  // Dens and 3D rooms
  den: get<DenLayout>()('/api/dens/{ownerId}'),
  saveDen: send<DenLayout, DenLayout>()('PUT', '/api/dens/me'),
  denTracks: get<Untyped[]>()('/api/dens/{ownerId}/tracks'),
  deleteDenTrack: send()('DELETE', '/api/dens/me/tracks/{index}'),
  denPhotos: get<{ canModerate: boolean; photos: Untyped[] }>()('/api/dens/{ownerId}/photos'),
  addDenPhoto: send<{ imageUrl: string; caption: string }>()('POST', '/api/dens/{ownerId}/photos'),
  updateDenPhoto: send<{ caption: string }>()('PUT', '/api/dens/{ownerId}/photos/{photoId}'),
  deleteDenPhoto: send()('DELETE', '/api/dens/{ownerId}/photos/{photoId}'),
  denNotes: get<Untyped>()('/api/dens/{ownerId}/notes'),
  addDenNote: send<{ text: string; gift: string | null }>()('POST', '/api/dens/{ownerId}/notes'),
  deleteDenNote: send()('DELETE', '/api/dens/{ownerId}/notes/{noteId}'),
  denStats: get<Untyped>()('/api/dens/{ownerId}/stats'),
  likeDen: send<undefined, Untyped>()('POST', '/api/dens/{ownerId}/like'),
  denInviteLink: send<undefined, { token: string }>()('POST', '/api/dens/me/invite-link'),
  joinRoomLink: send<{ token: string }, { ownerId: string; ownerName: string }>()(
    'POST',
    '/api/dens/join-link',
  ),
  memories: get<Untyped>()('/api/rooms/{roomId}/memories'),
  addMemory: send<{ imageUrl?: string; text: string }>()('POST', '/api/rooms/{roomId}/memories'),
  updateMemory: send<{ text: string }>()('PUT', '/api/rooms/{roomId}/memories/{memoryId}'),
  deleteMemory: send()('DELETE', '/api/rooms/{roomId}/memories/{memoryId}'),

  // Ideas board
  suggestions: get<{ items: Suggestion[]; canModerate: boolean }>()('/api/suggestions'),
  createSuggestion: send<{ title: string; body: string; images: string[] }>()('POST', '/api/suggestions'),
  voteSuggestion: send()('POST', '/api/suggestions/{suggestionId}/vote'),
  setSuggestionStatus: send<{ status: SuggestionStatus; note: string }>()(
    'PUT',
    '/api/suggestions/{suggestionId}/status',
  ),
  deleteSuggestion: send()('DELETE', '/api/suggestions/{suggestionId}'),

  // Games and administration (the watch area passes its own sub-paths through)
  gameArt: get<{ appId: string | null; image: string | null }, { name: string }>()('/api/game-art'),
  gameSearch: get<GameCard[], { q: string } & Region>()('/api/game-search'),
  gameFeatured: get<Record<string, GameCard[]>, Region>()('/api/game-featured'),
  gameBrowse: get<GameCard[], { q: string; genre: string; price: string; sort: string } & Region>()(
    '/api/game-browse',
  ),
  gameDetails: get<Untyped, { appId: string } & Region>()('/api/game-details'),
  storageStatus: get<Untyped>()('/api/admin/storage'),
  storageCleanup: send<{ retentionDays: number }>()('POST', '/api/admin/storage/cleanup'),
  createInvite: send<undefined, Code>()('POST', '/api/invites'),
} as const;

export type Endpoints = typeof endpoints;
export type EndpointName = keyof Endpoints;

type TypesOf<E> =
  E extends Endpoint<infer P, infer B, infer A, infer Q> ? { path: P; body: B; answer: A; query: Q } : never;
export type BodyOf<N extends EndpointName> = TypesOf<Endpoints[N]>['body'];
export type AnswerOf<N extends EndpointName> = TypesOf<Endpoints[N]>['answer'];
export type QueryOf<N extends EndpointName> = TypesOf<Endpoints[N]>['query'];
export type ParamsOf<N extends EndpointName> = Record<PathNames<TypesOf<Endpoints[N]>['path']>, string>;
