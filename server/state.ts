/**
 * Everything the server knows, held in memory. Each table is a map by id, and a feature adds its own here.
 * Records are changed in place: the tables notice it, and storage.ts stores it before anybody is told.
 */
import { type JsonWebKey, randomBytes, randomUUID } from 'node:crypto';
import type { ActivitySharing, SpotifyActivity, WatchActivityRecord } from '@/core/wire/activity';
import type { Appearance } from '@/core/wire/characters';
import type { DenLayout } from '@/core/wire/den';
import type { ServerEvent } from '@/core/wire/events';
import type { GameTable, RoomChatMessage, TableGameId, TableResult } from '@/core/wire/lounge';
import type { Attachment, BotEmbed, Poll, Reaction, RoleMention } from '@/core/wire/messages';
import type { CurrentUser, Presence } from '@/core/wire/people';
import type { AuditEntry, Channel, ChannelCategory, Role, Server, Sticker } from '@/core/wire/servers';
import type { Conversation, OwnExtras, ProfileNote } from '@/core/wire/social';
import type { Suggestion } from '@/core/wire/suggestions';
import type { ChannelTableConfig, ChannelTableEntry } from '@/core/wire/tables';
import type { IsoTime } from '@/core/wire/values';
import type { Sound } from '@/core/wire/voice';
import type { WatchEntry } from '@/core/wire/watch';
import { MessageLog } from './messageLog';
import { type Store, Table } from './table';

/** What a viewer is in there follows from rights. */
export type ServerRecord = Omit<Server, 'role'>;

export interface MfaRecord {
  secret: string;
  /** False between the start of the set-up and its first correct code. */
  enabled: boolean;
  recoveryHashes: string[];
  /** The time step of the last accepted code: a code works once. */
  lastStep: number;
}

export interface UserRecord extends CurrentUser {
  /** Null for people who live only in the demo world and can't sign in. */
  passwordHash: string | null;
  createdAt: IsoTime;
  mfa: MfaRecord | null;
  trustedDevices: { hash: string; expiresAt: number }[];
  mutedIds: string[];
  savedMessageIds: number[];
  extras: OwnExtras;
  /** Missing until the person first chooses. */
  activitySharing?: ActivitySharing;
  character: Appearance | null;
  pushTokens: { token: string; platform: 'web' | 'android' }[];
  isBot?: boolean;
  /** What a person of the demo world is always seen doing. */
  scene?: { presence: Presence; game?: string; music?: SpotifyActivity };
}

export interface SessionRecord {
  id: string;
  userId: string;
  /** Refresh tokens, newest last; see sessions.ts for when an older one still counts. */
  tokens: { hash: string; previous: string | null; retiredAt: number | null; expiresAt: number }[];
}

export interface MemberRecord {
  /** `{serverId}:{userId}` */
  id: string;
  serverId: string;
  userId: string;
  roleIds: string[];
  joinedAt: IsoTime;
  /** In milliseconds; missing for members who may speak. */
  timeoutUntil?: number;
  /** Stores of whose free games the member wants to hear there. */
  alertSources?: string[];
}

export type ChannelRecord = Channel;
export type CategoryRecord = ChannelCategory & { serverId: string };
export type RoleRecord = Omit<Role, 'memberCount'> & { serverId: string };

/** A text channel's table, by the channel's id. Kept while the channel shows its chat. */
export interface ChannelTableRecord extends ChannelTableConfig {
  id: string;
  serverId: string;
  revision: number;
  /** Oldest first. */
  rows: ChannelTableEntry[];
}

interface BanRecord {
  /** `{serverId}:{userId}` */
  id: string;
  serverId: string;
  userId: string;
  reason: string;
}

interface AuditRecord extends AuditEntry {
  serverId: string;
}

interface InviteRecord {
  /** The code itself. */
  id: string;
  /** Null for an invite to the platform. */
  serverId: string | null;
  reusable: boolean;
}

export interface FriendshipRecord {
  /** Both user ids, sorted, joined by a colon. */
  id: string;
  requesterId: string;
  targetId: string;
  accepted: boolean;
}

export interface ConversationRecord extends Pick<Conversation, 'id' | 'backgroundUrl'> {
  userIds: [string, string];
}

interface ReadMarkRecord {
  /** `{userId}:{channel or conversation id}` */
  id: string;
  messageId: number;
  /** When the person last looked: the entries of a table have no ids that follow time. */
  lookedAt?: IsoTime;
}

export interface UploadRecord {
  /** The file's name in the uploads folder. */
  id: string;
  name: string;
  type: string;
  size: number;
  ownerId: string | null;
}

export interface EventRecord
  extends Omit<ServerEvent, 'interested' | 'interestedCount' | 'isInterested' | 'creator'> {
  serverId: string;
  creatorId: string;
  interestedIds: string[];
  /** The members were told that it starts soon. */
  announced: boolean;
  /** In milliseconds, while it is live. */
  liveSince?: number;
  /** The day for which a monthly event was planned, which short months lack. */
  monthDay?: number;
}

export interface SuggestionRecord extends Omit<Suggestion, 'votes' | 'voted' | 'authorName'> {
  voterIds: string[];
}

export interface SoundRecord extends Sound {
  serverId: string;
}

interface StickerRecord extends Sticker {
  serverId: string;
}

/** A message that waits for its time. */
export interface ScheduledRecord {
  id: string;
  userId: string;
  /** The channel or conversation it is for. */
  placeId: string;
  direct: boolean;
  content: string;
  sendAt: IsoTime;
  /** Why it could not be posted when its time came. */
  error?: string;
}

/** An answered call between two people, as long as it runs. */
export interface CallRecord {
  /** The conversation's id. */
  id: string;
  callerId: string;
  video: boolean;
  /** In milliseconds. */
  answeredAt: number;
}

interface ProfileNoteRecord extends Omit<ProfileNote, 'authorName'> {
  /** Whose profile it is on. */
  ownerId: string;
}

/** A day's time with a game. */
interface PlayedGameRecord {
  /** `{userId}:{day}:{game}` */
  id: string;
  userId: string;
  game: string;
  /** Like `2026-03-01`. */
  day: string;
  ms: number;
  lastPlayedAt: IsoTime;
}

/** What others think of a person's Den. */
export interface DenFameRecord {
  /** The owner's id. */
  id: string;
  likedBy: string[];
  visits: number;
}

export interface RoomMessageRecord extends RoomChatMessage {
  /** The voice channel or Den that it was written in. */
  roomId: string;
  seenBy: string[];
}

/** A photo on a room's wall or a note in its guestbook. */
export interface MemoryRecord {
  id: number;
  /** The voice channel, or the Den's owner. */
  roomId: string;
  authorId: string;
  /** The photo's caption, or the note. */
  text: string;
  /** Null for notes. */
  imageUrl: string | null;
  /** An emoji left with a note. */
  gift: string | null;
  createdAt: IsoTime;
}

/** What the owner brought into a Den. */
export interface DenRecord {
  /** The owner's id. */
  id: string;
  /** Null until the owner has furnished it. */
  layout: DenLayout | null;
  /** When the owner last changed the layout. */
  furnishedAt?: IsoTime;
  /** `seconds` is missing until the song was read once. */
  tracks: { title: string; url: string; seconds?: number }[];
}

/** Somebody who waits at a Den's door or is inside. */
export interface DenVisitRecord {
  id: string;
  ownerId: string;
  visitorId: string;
  status: 'pending' | 'approved';
  expiresAt: IsoTime;
  hasEntered: boolean;
}

/** A table of a 3D room, with the game that was last set up there. */
interface GameTableRecord {
  /** `{roomId}:{number of the table}` */
  id: string;
  /** The voice channel or Den that it stands in. */
  roomId: string;
  table: GameTable;
}

/** A finished table game that counts. */
interface RankedGameRecord {
  id: string;
  game: TableGameId;
  playerUserIds: string[];
  result: TableResult;
  endedAt: IsoTime;
}

interface RoomLinkRecord {
  /** The link's secret. */
  id: string;
  ownerId: string;
  expiresAt: number;
}

export interface WatchListRecord {
  id: string;
  userId: string;
  name: string;
  description: string;
  /** Opens it for others; null while it is private. */
  shareToken: string | null;
  /** Holds what the person has watched, apart from their collections. */
  history: boolean;
  /** Without posters, whose addresses depend on who asks. */
  entries: WatchEntry[];
}

interface WatchBookmarkRecord {
  id: string;
  userId: string;
  token: string;
  /** As they were when it was last open. */
  name: string;
  ownerName: string;
  count: number;
}

export interface ReminderRecord {
  id: string;
  userId: string;
  messageId: number;
  remindAt: IsoTime;
  /** It came due while nobody was there, and was sent to the person's devices. */
  pushed?: boolean;
}

/** A code that was mailed, waiting to be typed in. */
export interface MailedCodeRecord {
  /** `{purpose}:{whom it concerns}` */
  id: string;
  /** The code follows from it and the server's secret. */
  seed: string;
  expiresAt: number;
  attemptsLeft: number;
  /** Until then, the attempts at a code count for the next one too. */
  countedUntil: number;
  /** When codes for this were mailed lately. */
  sentAt: number[];
  email: string;
  registration?: { userName: string; displayName: string; passwordHash: string; inviteCode: string };
}

export interface MessageEntry {
  id: number;
  /** The channel or conversation it stands in. */
  placeId: string;
  direct: boolean;
  authorId: string;
  content: string;
  createdAt: IsoTime;
  editedAt: IsoTime | null;
  systemType: string | null;
  attachment: Attachment | null;
  replyToId: number | null;
  replyCount: number;
  forwardedFromName: string | null;
  reactions: Reaction[];
  isPinned: boolean;
  poll: Poll | null;
  embed: BotEmbed | null;
  /** Written by somebody who may not embed links. */
  plainLinks?: boolean;
  plainEveryone?: boolean;
  roleMentions?: RoleMention[];
  callDurationSeconds?: number | null;
  seenBy: string[];
}

interface Tables {
  users: UserRecord;
  sessions: SessionRecord;
  servers: ServerRecord;
  members: MemberRecord;
  channels: ChannelRecord;
  channelTables: ChannelTableRecord;
  categories: CategoryRecord;
  roles: RoleRecord;
  bans: BanRecord;
  auditLog: AuditRecord;
  invites: InviteRecord;
  friendships: FriendshipRecord;
  conversations: ConversationRecord;
  readMarks: ReadMarkRecord;
  uploads: UploadRecord;
  mailedCodes: MailedCodeRecord;
  events: EventRecord;
  suggestions: SuggestionRecord;
  stickers: StickerRecord;
  sounds: SoundRecord;
  scheduled: ScheduledRecord;
  reminders: ReminderRecord;
  calls: CallRecord;
  profileNotes: ProfileNoteRecord;
  playedGames: PlayedGameRecord;
  /** Only those that their people let others know of. */
  watchedTitles: WatchActivityRecord;
  watchLists: WatchListRecord;
  watchBookmarks: WatchBookmarkRecord;
  dens: DenRecord;
  denVisits: DenVisitRecord;
  denFame: DenFameRecord;
  roomLinks: RoomLinkRecord;
  roomMessages: RoomMessageRecord;
  memories: MemoryRecord;
  gameTables: GameTableRecord;
  rankedGames: RankedGameRecord;
}

const TABLE_NAMES: { [K in keyof Tables]: true } = {
  users: true,
  sessions: true,
  servers: true,
  members: true,
  channels: true,
  channelTables: true,
  categories: true,
  roles: true,
  bans: true,
  auditLog: true,
  invites: true,
  friendships: true,
  conversations: true,
  readMarks: true,
  uploads: true,
  mailedCodes: true,
  events: true,
  suggestions: true,
  stickers: true,
  sounds: true,
  scheduled: true,
  reminders: true,
  calls: true,
  profileNotes: true,
  playedGames: true,
  watchedTitles: true,
  watchLists: true,
  watchBookmarks: true,
  dens: true,
  denVisits: true,
  denFame: true,
  roomLinks: true,
  roomMessages: true,
  memories: true,
  gameTables: true,
  rankedGames: true,
};

interface Keys {
  id: 'keys';
  /** Signs access tokens. */
  tokenSecret: string;
  /** The server's web-push key pair, as a private JSON web key. */
  pushKey: JsonWebKey | null;
}

type TableMaps = { [K in keyof Tables]: Table<Tables[K]> };

export interface World extends TableMaps {
  messages: MessageLog;
  keys: Keys;
}

const FORGETFUL: Store = { read: () => [], write: () => undefined };

export function createWorld(store: Store = FORGETFUL): World {
  const names = Object.keys(TABLE_NAMES) as (keyof Tables)[];
  const tables = Object.fromEntries(names.map((name) => [name, new Table(name, store)]));
  const keys = new Table<Keys>('keys', store);
  return {
    ...(tables as unknown as TableMaps),
    messages: new MessageLog(new Table('messages', store), new Table('retiredIds', store)),
    keys:
      keys.get('keys') ??
      keys.add({ id: 'keys', tokenSecret: randomBytes(32).toString('base64url'), pushKey: null }),
  };
}

export const newId = (): string => randomUUID();
export const now = (): IsoTime => new Date().toISOString();
