/** Records as they travel between client and server, over REST and the hub alike. */

/** ISO-8601 text. */
export type IsoTime = string;

export type UserStatus = 'online' | 'idle' | 'dnd';
/** What others see of a person: a chosen status, or offline. */
export type Presence = UserStatus | 'offline';

interface ProfileLook {
  avatarUrl: string | null;
  bannerUrl: string | null;
  bannerColor: string | null;
  accentColor: string | null;
  customStatus: string | null;
  badgeText: string | null;
  badgeIcon: string | null;
  badgeColor: string | null;
  nameplateUrl: string | null;
}

export interface PersonSummary extends ProfileLook {
  id: string;
  userName: string;
  displayName: string;
  /** Platform-wide role: `Owner` and `Admin` mark platform staff. */
  role: string | null;
}

export interface CurrentUser extends PersonSummary {
  email: string | null;
  emailVerified: boolean;
  status: UserStatus;
}

export interface AuthSession {
  accessToken: string;
  accessTokenExpiresAt: IsoTime;
  refreshToken: string;
  user: CurrentUser;
  trustedDeviceToken?: string;
}

export interface MfaChallenge {
  mfaRequired: true;
  challengeToken: string;
}

export interface PendingRegistration {
  pendingToken: string;
  email: string;
}

export interface GoogleNeedsInvite {
  needsInvite: true;
  email: string;
  suggestedUserName: string;
  displayName?: string;
}

export interface Server {
  id: string;
  name: string;
  iconUrl: string | null;
  iconColor: string | null;
  bannerUrl: string | null;
  ownerId: string;
}

export interface ChannelCategory {
  id: string;
  name: string;
  position: number;
  isBots: boolean;
}

export type ChannelType = 'Text' | 'Voice';
export type RoomTheme = 'None' | 'Lounge' | 'NightLounge' | 'Campfire' | 'GameRoom' | 'Cinema' | 'Den';

export interface Channel {
  id: string;
  serverId: string;
  name: string;
  type: ChannelType;
  topic: string | null;
  categoryId: string | null;
  position: number;
  roomTheme: RoomTheme;
  backgroundUrl: string | null;
  slowmodeSeconds: number;
}

export interface Role {
  id: string;
  name: string;
  color: string | null;
  position: number;
  hoist: boolean;
  mentionable: boolean;
  permissions: number;
  /** The one role that every member has. */
  isDefault: boolean;
  memberCount: number;
}

export interface ServerMember extends PersonSummary {
  isOwner: boolean;
  isBot: boolean;
  /** Bit mask of at most 49 bits: read it with arbitrary-precision integers. */
  permissions: number;
  roles: Role[];
}

export interface Attachment {
  url: string;
  name: string;
  type: string;
  size: number;
  alt?: string;
  spoiler?: boolean;
}

export interface ForwardAttachment {
  url: string;
  name: string;
  type: string;
  size: number;
}

export interface Reaction {
  emoji: string;
  userIds: string[];
}

export interface PollOption {
  id: string;
  text: string;
  voterIds: string[];
}

export interface Poll {
  id: string;
  question: string;
  options: PollOption[];
  totalVotes: number;
  allowAdd: boolean;
  closed: boolean;
  closesAt: IsoTime | null;
  creatorId: string;
}

/** An option as an editor sends it: a null id makes a new one. */
export interface PollOptionEdit {
  id: string | null;
  text: string;
}

/** The structured card of a bot's message. */
export interface BotEmbed {
  color?: string;
  authorName?: string;
  title?: string;
  url?: string;
  description?: string;
  fields?: { name: string; value: string; inline?: boolean }[];
  tags?: string[];
  imageUrl?: string;
  ctaUrl?: string;
  ctaText?: string;
  footerText?: string;
  category?: string;
}

/** What channel messages and direct messages have in common. */
export interface MessageRecord {
  /** Grows with time, so ids order messages. */
  id: number;
  authorId: string;
  authorName: string;
  authorDisplayName: string;
  authorAccentColor: string | null;
  content: string;
  createdAt: IsoTime;
  editedAt: IsoTime | null;
  systemType: string | null;
  attachmentUrl: string | null;
  attachmentName: string | null;
  attachmentType: string | null;
  attachmentSize: number | null;
  attachmentAlt: string | null;
  attachmentSpoiler: boolean;
  replyToId: number | null;
  replyToAuthor: string | null;
  replyToContent: string | null;
  replyCount: number;
  forwardedFromName: string | null;
  reactions: Reaction[];
  isPinned: boolean;
  poll: Poll | null;
  embed: BotEmbed | null;
}

export interface ChatMessage extends MessageRecord {
  channelId: string;
}

export interface DirectMessage extends MessageRecord {
  conversationId: string;
  callDurationSeconds?: number | null;
}

export interface Conversation {
  id: string;
  user: PersonSummary;
  lastMessage: string;
  lastAt: IsoTime | null;
  backgroundUrl: string | null;
}

export interface FriendRequest {
  user: PersonSummary;
  direction: 'incoming' | 'outgoing';
}

export interface UnreadCounts {
  channels?: Record<string, number>;
  conversations?: Record<string, number>;
}

export interface ReadReceipt {
  messageId: number;
  userId: string;
  displayName: string;
}

export interface Reminder {
  id: string;
  remindAt: IsoTime;
  message: ChatMessage;
}

export interface ScheduledMessage {
  id: string;
  content: string;
  sendAt: IsoTime;
  /** Why it could not be posted when its time came; it then waits for its author to take the text back. */
  error?: string;
}

export type ScheduleTarget = { channelId: string } | { conversationId: string };

export interface LinkPreview {
  url?: string;
  siteName?: string;
  title?: string;
  authorName?: string;
  description?: string;
  image?: string;
  kind?: string;
}

export interface Sticker {
  id: string;
  name: string;
  url: string;
  type: string;
  createdById: string;
}

export interface UploadedFile {
  url: string;
  name: string;
  type: string;
  size: number;
}

export type TableFieldType = 'text' | 'select' | 'checkbox' | 'date' | 'number' | 'rating';
/** Compared only for equality and sent back unchanged. */
export type TableRevision = string | number | null | undefined;

export interface ChannelTableColumn {
  id: string;
  name: string;
  type: TableFieldType;
  options: string[];
}

export interface ChannelTableEntry {
  id: string;
  authorId: string;
  createdAt: IsoTime;
  revision: TableRevision;
  /** Column id to the cell's text; missing or empty means not set. */
  cells: Record<string, string>;
  reactions: Reaction[];
}

export interface ChannelTableConfig {
  enabled: boolean;
  revision?: TableRevision;
  maxRows: number;
  columns: ChannelTableColumn[];
}

export interface ChannelTable extends ChannelTableConfig {
  rows: ChannelTableEntry[];
  rowCount?: number;
  canAdd: boolean;
  canModerate: boolean;
  canManage: boolean;
}

export interface SpotifyActivity {
  title: string;
  artist?: string;
  albumArtUrl?: string;
}

/** Who may see what a person plays and hears. */
export interface ActivitySharing {
  enabled: boolean;
  friends: boolean;
  serverIds: string[];
}

/** How much of a game a person has played lately. */
export interface GameActivityRecord {
  userId: string;
  game: string;
  minutes: number;
  lastPlayedAt: IsoTime;
}

export interface WatchActivityRecord {
  userId: string;
  kind: 'movie' | 'tv';
  titleId: number;
  title: string;
  watchedAt: IsoTime;
}

export interface ProfileExtras {
  bannerPreset: string | null;
  themeSongUrl: string | null;
  themeSongTitle: string | null;
  nowType: 'reading' | 'playing' | 'watching' | 'listening' | null;
  nowText: string | null;
  mood: string | null;
}

export interface MfaSettings {
  enabled: boolean;
  recoveryCodesRemaining: number;
}

/** A nudge in a direct conversation. */
export interface Buzz {
  from: PersonSummary;
  conversationId: string;
}

/** A place to open: carried by notifications, pushes and in-app events. */
export interface NavigationTarget {
  type: 'channel' | 'voice' | 'dm' | 'call' | 'friend-request';
  serverId?: string;
  channelId?: string;
  conversationId?: string;
}

/** A direct call of this user that runs on another device. */
export interface CallInfo {
  callId: string;
  conversationId: string;
  startedAt: IsoTime;
}

export interface Ban {
  userId: string;
  name: string;
  reason: string;
}

/** What a moderator has done; the words of `actor` and `target` are shown as they stand. */
export interface AuditEntry {
  id: string;
  actor: string;
  action: 'timeout' | 'timeout_clear' | 'ban' | 'unban' | 'slowmode' | 'message_delete';
  target?: string;
  detail?: string;
  createdAt: IsoTime;
}

export type EventLocationType = 'Voice' | 'External';
export type EventFrequency = 'DoesNotRepeat' | 'Weekly' | 'Biweekly' | 'Monthly';
export type EventPerson = Pick<PersonSummary, 'id' | 'displayName' | 'avatarUrl' | 'accentColor'>;

/** What the planner of an event decides. */
export interface EventPlan {
  name: string;
  description: string | null;
  locationType: EventLocationType;
  /** The voice channel of a `Voice` event. */
  channelId: string | null;
  /** The place, link or text of an `External` event. */
  externalLocation: string | null;
  startTime: IsoTime;
  frequency: EventFrequency;
  coverImageUrl: string | null;
}

export interface ServerEvent extends EventPlan {
  id: string;
  channelName: string | null;
  status: 'Scheduled' | 'Active' | 'Ended';
  interestedCount: number;
  isInterested: boolean;
  interested: EventPerson[];
  creator: EventPerson;
  createdAt: IsoTime;
}

/** Suggested, planned, in progress, done, declined. */
export type SuggestionStatus = 0 | 1 | 2 | 3 | 4;

/** An idea on the platform's board. */
export interface Suggestion {
  id: string;
  title: string;
  body: string;
  images: string[];
  status: SuggestionStatus;
  /** A moderator's word on it, for everyone. */
  statusNote: string | null;
  votes: number;
  voted: boolean;
  authorId: string;
  authorName: string;
  createdAt: IsoTime;
  updatedAt: IsoTime;
}

/**
 * Records of features whose screens are still to come. They travel untouched;
 * the feature that first reads one gives it its fields here.
 */
export type Untyped = Record<string, unknown>;
export type Appearance = Untyped;
export type DenLayout = Untyped;
export type BotsOverview = Untyped;
export type Sound = Untyped;
export type GameCard = Untyped;
