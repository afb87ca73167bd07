import type { InferOutput } from 'valibot';
import type { WatchActivityRecord } from './activity';
import { get, send } from './endpoint';
import type { profileExtras } from './input/social';
import type { Attachment, ForwardAttachment, MessageRecord, Poll, Reaction } from './messages';
import type { PersonSummary } from './people';
import type { IsoTime } from './values';

export interface DirectMessage extends MessageRecord {
  conversationId: string;
  callDurationSeconds?: number | null;
}

/** What both people see alike of their conversation. */
export interface ConversationState {
  /** The newest message in one line of text. */
  lastMessage: string;
  lastAt: IsoTime | null;
  lastIsMissedCall: boolean;
  backgroundUrl: string | null;
}

export interface Conversation extends ConversationState {
  id: string;
  user: PersonSummary;
}

export interface FriendRequest {
  user: PersonSummary;
  direction: 'incoming' | 'outgoing';
}

/** Characters of a sticky note. */
export const MAX_NOTE_LENGTH = 140;
export const NOTE_COLORS = ['yellow', 'pink', 'mint', 'sky', 'peach'] as const;
export type NoteColor = (typeof NOTE_COLORS)[number];

/** A few words that somebody has stuck on a person's profile. */
export interface ProfileNote {
  id: string;
  text: string;
  color: NoteColor;
  authorId: string;
  authorName: string;
}

/** What people put on their own profiles, beyond the account itself. */
export type OwnExtras = Required<InferOutput<typeof profileExtras>>;

export interface ProfileExtras extends OwnExtras {
  notes: ProfileNote[];
  /** The signed-in person may stick a note there. */
  canNote: boolean;
  /** The signed-in person may remove anybody's notes. */
  canModerate: boolean;
}

/** Something a friend did lately. */
export interface Highlight {
  kind: 'room' | 'watch' | 'game';
  userId: string;
  at: IsoTime;
  game?: string;
  watch?: WatchActivityRecord;
}

/** A nudge in a direct conversation. */
export interface Buzz {
  from: PersonSummary;
  conversationId: string;
}

export interface SocialMethods {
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
    originalId?: number | null,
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
}

export interface SocialEvents {
  FriendsChanged(): void;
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
  /** Comes before the message that is the newest from then on. */
  ConversationUpdated(change: { conversationId: string } & ConversationState): void;
  /** What is unread has become more or less other than by a new message: on another device, or by a deletion. */
  DirectUnreadChanged(change: { conversationId: string; count: number }): void;
}

export const socialEndpoints = {
  /** `visitors` are the people inside one's own Den. */
  highlights: get<{ items: Highlight[]; visitors: string[] }>()('/api/me/highlights'),
  profileExtras: get<ProfileExtras>()('/api/profiles/{userId}'),
  saveProfileExtras: send<ProfileExtras>()('PUT', '/api/profiles/me'),
  friendsNow:
    get<{ userId: string; mood: string | null; nowType: string | null; nowText: string | null }[]>()(
      '/api/profiles/friends-now',
    ),
  addProfileNote: send()('POST', '/api/profiles/{userId}/notes'),
  deleteProfileNote: send()('DELETE', '/api/profiles/{userId}/notes/{noteId}'),
  /** Removes a member from one server. */
  kick: send()('POST', '/api/users/{userId}/kick'),
  setRole: send()('POST', '/api/users/{userId}/role'),
  resetPassword: send()('POST', '/api/users/{userId}/reset-password'),
  friends: get<PersonSummary[]>()('/api/friends'),
  pendingFriends: get<FriendRequest[]>()('/api/friends/pending'),
  sendFriendRequest: send()('POST', '/api/friends/request'),
  acceptFriend: send()('POST', '/api/friends/{userId}/accept'),
  declineFriend: send()('POST', '/api/friends/{userId}/decline'),
  removeFriend: send()('DELETE', '/api/friends/{userId}'),
  conversations: get<Conversation[]>()('/api/dms'),
  openDm: send<Conversation>()('POST', '/api/dms'),
  dmHistory: get<DirectMessage[]>()('/api/dms/{conversationId}/messages'),
  dmPins: get<DirectMessage[]>()('/api/dms/{conversationId}/pins'),
  setDmBackground: send<{ backgroundUrl: string | null }>()('PATCH', '/api/dms/{conversationId}/background'),
  markDirectRead: send()('POST', '/api/dms/{conversationId}/read'),
  markDirectUnread: send()('POST', '/api/dms/{conversationId}/unread'),
} as const;
