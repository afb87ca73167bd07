/**
 * The chat hub's vocabulary: what a client may invoke and what the server sends.
 * Features add their methods and events here when they are built.
 */
import type {
  ActivitySharing,
  Attachment,
  Buzz,
  CallInfo,
  ChatMessage,
  DirectMessage,
  ForwardAttachment,
  Poll,
  PollOptionEdit,
  Reaction,
  SpotifyActivity,
  SuggestionStatus,
  UserStatus,
} from './records';

export const CHAT_HUB_PATH = '/hubs/chat';

export interface ChatHubMethods {
  // Presence
  SetStatus(status: UserStatus): void;
  SetAway(away: boolean): void;
  RequestPresence(): void;
  RequestDenPresence(): void;
  RequestMusicState(channelId: string): void;
  GetActiveCall(): CallInfo | null;
  GetActivitySharing(): ActivitySharing;
  /** Answers the record as it was saved. */
  SetActivitySharing(sharing: ActivitySharing): ActivitySharing;
  /** The game being played, or null for none. */
  SetActivity(game: string | null): void;
  SetSpotifyActivity(track: SpotifyActivity | null): void;

  // Channels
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

  // Direct messages
  SendDirectMessage(
    conversationId: string,
    content: string,
    attachment: Attachment | null,
    replyToId: number | null,
  ): void;
  ForwardToDirect(
    conversationId: string,
    content: string,
    attachment: ForwardAttachment | null,
    authorName: string,
  ): void;
  EditDirectMessage(messageId: number, content: string): void;
  DeleteDirectMessage(conversationId: string, messageId: number): void;
  AddDirectReaction(messageId: number, emoji: string): void;
  RemoveDirectReaction(messageId: number, emoji: string): void;
  PinDirectMessage(messageId: number, pinned: boolean): void;
  DirectTyping(conversationId: string): void;
  BuzzDirect(conversationId: string): void;
  CreateDirectPoll(
    conversationId: string,
    question: string,
    options: string[],
    allowAdd: boolean,
    minutes: number | null,
  ): void;
  VoteDirectPoll(pollId: string, optionId: string): void;
  AddDirectPollOption(pollId: string, text: string): void;
  EndDirectPoll(pollId: string): void;
  ShareWatchMessage(kind: 'dm' | 'channel', id: string, text: string): void;
}

export interface ChannelRoomPresence {
  channelId: string;
  userIds: string[];
}

export interface ChatHubEvents {
  // Channels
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
  ServerActivity(activity: { serverId: string; channelId: string }): void;
  ChannelTableChanged(change: { channelId: string }): void;
  ChannelTableEntryAdded(entry: {
    serverId: string;
    channelId: string;
    channelName: string;
    serverName: string;
    authorName: string;
    entryTitle: string;
  }): void;
  ScheduledSent(result: { id: string }): void;
  ScheduledFailed(result: { id: string; error: string }): void;

  // Presence
  PresenceChanged(userIds: string[]): void;
  AwayChanged(userIds: string[]): void;
  DndChanged(userIds: string[]): void;
  DenPresenceState(userIds: string[]): void;
  DenPresenceChanged(change: { userId: string; inMyRoom: boolean }): void;
  ActivityChanged(games: Record<string, string> | null): void;
  SpotifyActivityChanged(music: Record<string, SpotifyActivity> | null): void;
  ActivitySharingChanged(sharing: ActivitySharing): void;
  LoungePresenceState(channels: ChannelRoomPresence[]): void;
  LoungePresenceChanged(channel: ChannelRoomPresence): void;

  // Lists to reload
  DirectoryChanged(): void;
  ChannelsChanged(): void;
  MembersChanged(): void;
  RolesChanged(): void;
  CharacterChanged(userId: string): void;
  ServersChanged(): void;
  FriendsChanged(): void;

  // Events and ideas
  EventsChanged(change: { serverId: string }): void;
  EventAlert(alert: {
    serverId: string;
    kind: 'created' | 'startingSoon' | 'started';
    name: string;
    locationName: string | null;
  }): void;
  SuggestionsChanged(): void;
  SuggestionAdded(idea: { authorId: string; authorName: string; title: string }): void;
  SuggestionStatusChanged(idea: { status: SuggestionStatus; title: string; note: string | null }): void;
  SuggestionDeleted(idea: { title: string }): void;

  // Friends and direct messages
  FriendRequestReceived(request: { displayName: string }): void;
  DirectMessageReceived(message: DirectMessage): void;
  DirectMessageEdited(message: DirectMessage): void;
  DirectMessageDeleted(change: { conversationId: string; messageId: number }): void;
  DirectReactionsUpdated(change: { conversationId: string; messageId: number; reactions: Reaction[] }): void;
  DirectPollUpdated(change: { conversationId: string; messageId: number; poll: Poll }): void;
  DirectPinChanged(change: { conversationId: string; messageId: number; isPinned: boolean }): void;
  DirectTyping(typing: { conversationId: string }): void;
  DirectBuzzReceived(buzz: Buzz): void;
  DirectMessageReactionNotification(reaction: {
    conversationId: string;
    reactorName: string;
    emoji: string;
    preview: string;
  }): void;
  ConversationUpdated(change: { conversationId: string; backgroundUrl: string | null }): void;
}

export type HubMethodName = keyof ChatHubMethods;
export type HubEventName = keyof ChatHubEvents;
