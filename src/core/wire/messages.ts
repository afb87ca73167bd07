import type { InferOutput } from 'valibot';
import { get, send } from './endpoint';
import type { attachment, pollOptionEdit } from './input/messages';
import type { IsoTime } from './values';

export type Attachment = InferOutput<typeof attachment>;

/** A copy stays covered and described. */
export type ForwardAttachment = Attachment;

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
export type PollOptionEdit = InferOutput<typeof pollOptionEdit>;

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

/** A role that a message calls, under the name that its text uses, with those who held it then. */
export interface RoleMention {
  name: string;
  userIds: string[];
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
  /** Its links stay words: the author may not show what they lead to. */
  plainLinks?: boolean;
  /** Its "@everyone" stays a word: the author may not call everyone. */
  plainEveryone?: boolean;
  roleMentions?: RoleMention[];
}

export interface ChatMessage extends MessageRecord {
  channelId: string;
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

export interface UploadedFile {
  url: string;
  name: string;
  type: string;
  size: number;
}

/** Characters of a message. */
export const MAX_MESSAGE_LENGTH = 4000;
/** By its attachment's name, a recording counts as a voice message and not as a file. */
export const VOICE_MESSAGE_NAME = 'Voice message';
/** The attachment type of the line that a buzz leaves in its conversation. */
export const BUZZ_TYPE = 'application/velmora.buzz';
/** The attachment type of an invitation to voice, which only the server writes. Its address is `voice:{server id}:{channel id}`. */
export const VOICE_INVITE_MIME = 'application/velmora.voice-invite';
/** The attachment type of an invitation to a Den. Its address is `den:{owner id}`. */
export const DEN_INVITE_MIME = 'application/velmora.den-invite';
/** Messages of a full page of history; a shorter one reaches the beginning. */
export const HISTORY_PAGE_SIZE = 50;

export interface MessagesMethods {
  JoinChannel(channelId: string): void;
  LeaveChannel(channelId: string): void;
  SendMessage(
    channelId: string,
    content: string,
    attachment: Attachment | null,
    replyToId: number | null,
  ): void;
  ForwardToChannel(
    channelId: string,
    content: string,
    attachment: ForwardAttachment | null,
    authorName: string,
    /** Without it, or when it says something else, the copy names no author. */
    originalId?: number | null,
  ): void;
  EditMessage(messageId: number, content: string): void;
  DeleteMessage(channelId: string, messageId: number): void;
  AddReaction(messageId: number, emoji: string): void;
  RemoveReaction(messageId: number, emoji: string): void;
  PinMessage(messageId: number, pinned: boolean): void;
  Typing(channelId: string): void;
  CreatePoll(
    channelId: string,
    question: string,
    options: string[],
    allowAdd: boolean,
    minutes: number | null,
  ): void;
  VotePoll(pollId: string, optionId: string): void;
  AddPollOption(pollId: string, text: string): void;
  EditPoll(pollId: string, question: string, allowAdd: boolean, options: PollOptionEdit[]): void;
  EndPoll(pollId: string): void;
}

export interface MessagesEvents {
  MessageReceived(message: ChatMessage): void;
  MessageRejected(refusal: { channelId: string; reason: string }): void;
  MessageEdited(message: ChatMessage): void;
  MessageDeleted(change: { channelId: string; messageId: number }): void;
  UserTyping(typing: { channelId: string; userId: string }): void;
  ReactionsUpdated(change: { channelId: string; messageId: number; reactions: Reaction[] }): void;
  MessagePinChanged(change: { channelId: string; messageId: number; isPinned: boolean }): void;
  PollUpdated(change: { channelId: string; messageId: number; poll: Poll }): void;
  MessageReactionNotification(reaction: {
    serverId: string;
    channelId: string;
    reactorName: string;
    emoji: string;
    preview: string;
  }): void;
  ReminderDue(reminder: { message: ChatMessage }): void;
  BotRoleMention(alert: {
    serverId: string;
    channelId: string;
    roleName: string;
    content: string;
    source: string;
  }): void;
  /** A new message in a channel that this connection has not joined. */
  ServerActivity(activity: { serverId: string; channelId: string; messageId: number }): void;
  /** What is unread has become more or less other than by a new message: on another device, or by a deletion. */
  ChannelUnreadChanged(change: { channelId: string; count: number }): void;
  ScheduledSent(result: { id: string }): void;
  ScheduledFailed(result: { id: string; error: string }): void;
}

export const messagesEndpoints = {
  savedMessages: get<ChatMessage[]>()('/api/me/saved'),
  saveMessage: send()('PUT', '/api/me/saved/{messageId}'),
  unsaveMessage: send()('DELETE', '/api/me/saved/{messageId}'),
  reminders: get<Reminder[]>()('/api/me/reminders'),
  addReminder: send()('POST', '/api/me/reminders'),
  deleteReminder: send()('DELETE', '/api/me/reminders/{reminderId}'),
  scheduled: get<ScheduledMessage[]>()('/api/me/scheduled'),
  schedule: send()('POST', '/api/me/scheduled'),
  editScheduled: send()('PATCH', '/api/me/scheduled/{scheduledId}'),
  unschedule: send()('DELETE', '/api/me/scheduled/{scheduledId}'),
  history: get<ChatMessage[]>()('/api/channels/{channelId}/messages'),
  channelPins: get<ChatMessage[]>()('/api/channels/{channelId}/pins'),
  thread: get<ChatMessage[]>()('/api/channels/{channelId}/messages/{messageId}/thread'),
  markChannelRead: send()('POST', '/api/channels/{channelId}/read'),
  getReceipts: send<ReadReceipt[]>()('POST', '/api/receipts/{scope}/{scopeId}/query'),
  recordReceipts: send()('POST', '/api/receipts/{scope}/{scopeId}/read'),
  /** Multipart, one field `file`. */
  upload: send<UploadedFile>()('POST', '/api/uploads'),
  unfurl: get<LinkPreview>()('/api/unfurl'),
  youtubePlaylist: get<{ videoIds: string[] }>()('/api/youtube/playlist'),
} as const;
