/*
 * Maps profiles, friendships and direct messages onto endpoints through `call`, which builds the
 * address, sends the request and types the answer. Most methods name a user or a conversation in
 * the path and put what changes into the body. Nothing is stored here, so lists such as friends or
 * pins must be fetched again or adjusted by the caller.
 */
import type { NoteColor, OwnExtras } from '@/core/wire/social';
import { call } from './request';

/** Profiles, friends and direct messages. */
export const socialApi = {
  highlights: () => call('highlights', {}),
  profileExtras: (userId: string) => call('profileExtras', { userId }),
  // A partial object is enough: fields left out or undefined don't appear in the JSON.
  saveProfileExtras: (extras: Partial<OwnExtras>) => call('saveProfileExtras', {}, { body: extras }),
  friendsNow: () => call('friendsNow', {}),
  addProfileNote: (userId: string, note: { text: string; color: NoteColor }) =>
    call('addProfileNote', { userId }, { body: note }),
  deleteProfileNote: (userId: string, noteId: string) => call('deleteProfileNote', { userId, noteId }),
  // The server's id goes in the body, as the path names only the user.
  kick: (userId: string, serverId: string) => call('kick', { userId }, { body: { serverId } }),
  // No server is named here, unlike in `kick`.
  setRole: (userId: string, role: string) => call('setRole', { userId }, { body: { role } }),
  resetPassword: (userId: string) => call('resetPassword', { userId }),
  friends: () => call('friends', {}),
  pendingFriends: () => call('pendingFriends', {}),
  sendFriendRequest: (userName: string) => call('sendFriendRequest', {}, { body: { userName } }),
  acceptFriend: (userId: string) => call('acceptFriend', { userId }),
  /** Also takes back one's own request. */
  declineFriend: (userId: string) => call('declineFriend', { userId }),
  removeFriend: (userId: string) => call('removeFriend', { userId }),
  conversations: () => call('conversations', {}),
  // The user's id goes in the body, because the path has no place for it.
  openDm: (userId: string) => call('openDm', {}, { body: { userId } }),
  /** The newest page, or the page before a message. */
  dmHistory: (conversationId: string, before?: number | null) =>
    call('dmHistory', { conversationId }, { query: { before: before || undefined } }),
  dmPins: (conversationId: string) => call('dmPins', { conversationId }),
  // Null is sent as a value of its own, not left out.
  setDmBackground: (conversationId: string, url: string | null) =>
    call('setDmBackground', { conversationId }, { body: { url } }),
  markDirectRead: (conversationId: string, messageId: number) =>
    call('markDirectRead', { conversationId }, { body: { messageId } }),
  markDirectUnread: (conversationId: string, messageId: number) =>
    call('markDirectUnread', { conversationId }, { body: { messageId } }),
};
