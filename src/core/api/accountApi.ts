import type {
  Appearance,
  ChannelTableConfig,
  ChannelTableEntry,
  CurrentUser,
  IsoTime,
  ProfileExtras,
  ScheduleTarget,
  TableRevision,
} from '@/core/wire/records';
import { call } from './request';
import { type UploadProgress, uploadFile } from './upload';

type ReceiptScope = 'channel' | 'direct';

/** The signed-in account, other people, conversations, channel messages and the small services. */
export const accountApi = {
  // The signed-in account
  me: () => call('me', {}),
  updateProfile: (patch: Partial<CurrentUser>) => call('updateProfile', {}, { body: patch }),
  character: () => call('character', {}),
  saveCharacter: (appearance: Appearance) => call('saveCharacter', {}, { body: appearance }),
  sendVerification: () => call('sendVerification', {}),
  requestEmailChange: (email: string) => call('requestEmailChange', {}, { body: { email } }),
  confirmEmailChange: (code: string) => call('confirmEmailChange', {}, { body: { code } }),
  verifyEmail: (code: string) => call('verifyEmail', {}, { body: { code } }),
  changePassword: (currentPassword: string, newPassword: string) =>
    call('changePassword', {}, { body: { currentPassword, newPassword } }),
  getMfaSettings: () => call('getMfaSettings', {}),
  beginMfaSetup: () => call('beginMfaSetup', {}),
  completeMfaSetup: (code: string) => call('completeMfaSetup', {}, { body: { code } }),
  regenerateMfaRecoveryCodes: (code: string) => call('regenerateMfaRecoveryCodes', {}, { body: { code } }),
  disableMfa: (code: string) => call('disableMfa', {}, { body: { code } }),
  registerPushToken: (token: string, platform: 'web' | 'android') =>
    call('registerPushToken', {}, { body: { token, platform } }),
  removePushToken: (token: string) => call('removePushToken', {}, { body: { token } }),
  webPushKey: () => call('webPushKey', {}),
  sendPushTest: () => call('sendPushTest', {}),
  muted: () => call('muted', {}),
  setMuted: (ids: string[]) => call('setMuted', {}, { body: { ids } }),
  getUnread: () => call('getUnread', {}),
  savedMessages: () => call('savedMessages', {}),
  saveMessage: (messageId: number) => call('saveMessage', { messageId }),
  unsaveMessage: (messageId: number) => call('unsaveMessage', { messageId }),
  reminders: () => call('reminders', {}),
  addReminder: (messageId: number, minutes: number) =>
    call('addReminder', {}, { body: { messageId, minutes } }),
  deleteReminder: (reminderId: string) => call('deleteReminder', { reminderId }),
  scheduled: (target: ScheduleTarget) => call('scheduled', {}, { query: target }),
  schedule: (target: ScheduleTarget, content: string, sendAt: IsoTime) =>
    call('schedule', {}, { body: { ...target, content, sendAt } }),
  editScheduled: (scheduledId: string, content: string) =>
    call('editScheduled', { scheduledId }, { body: { content } }),
  unschedule: (scheduledId: string) => call('unschedule', { scheduledId }),
  friendActivity: () => call('friendActivity', {}),
  highlights: () => call('highlights', {}),

  // Profiles, other users, friends
  profileExtras: (userId: string) => call('profileExtras', { userId }),
  saveProfileExtras: (extras: Partial<ProfileExtras>) => call('saveProfileExtras', {}, { body: extras }),
  friendsNow: () => call('friendsNow', {}),
  addProfileNote: (userId: string, note: { text: string; color: string }) =>
    call('addProfileNote', { userId }, { body: note }),
  deleteProfileNote: (userId: string, noteId: string) => call('deleteProfileNote', { userId, noteId }),
  userActivity: (userId: string) => call('userActivity', { userId }),
  userWatchActivity: (userId: string) => call('userWatchActivity', { userId }),
  kick: (userId: string, serverId: string) => call('kick', { userId }, { body: { serverId } }),
  setRole: (userId: string, role: string) => call('setRole', { userId }, { body: { role } }),
  resetPassword: (userId: string) => call('resetPassword', { userId }),
  friends: () => call('friends', {}),
  pendingFriends: () => call('pendingFriends', {}),
  sendFriendRequest: (userName: string) => call('sendFriendRequest', {}, { body: { userName } }),
  acceptFriend: (userId: string) => call('acceptFriend', { userId }),
  /** Also takes back one's own request. */
  declineFriend: (userId: string) => call('declineFriend', { userId }),
  removeFriend: (userId: string) => call('removeFriend', { userId }),

  // Direct messages
  conversations: () => call('conversations', {}),
  openDm: (userId: string) => call('openDm', {}, { body: { userId } }),
  /** The newest page, or the page before a message. */
  dmHistory: (conversationId: string, before?: number | null) =>
    call('dmHistory', { conversationId }, { query: { before: before || undefined } }),
  dmPins: (conversationId: string) => call('dmPins', { conversationId }),
  setDmBackground: (conversationId: string, url: string | null) =>
    call('setDmBackground', { conversationId }, { body: { url } }),
  markDirectRead: (conversationId: string, messageId: number) =>
    call('markDirectRead', { conversationId }, { body: { messageId } }),
  markDirectUnread: (conversationId: string, messageId: number) =>
    call('markDirectUnread', { conversationId }, { body: { messageId } }),

  // Channel messages and receipts
  /** The newest page, or the page before a message. */
  history: (channelId: string, before?: number | null) =>
    call('history', { channelId }, { query: { before: before || undefined } }),
  channelPins: (channelId: string) => call('channelPins', { channelId }),
  thread: (channelId: string, messageId: number) => call('thread', { channelId, messageId }),
  markChannelRead: (channelId: string, messageId: number) =>
    call('markChannelRead', { channelId }, { body: { messageId } }),
  getReceipts: (scope: ReceiptScope, scopeId: string, messageIds: number[]) =>
    call('getReceipts', { scope, scopeId }, { body: { messageIds } }),
  recordReceipts: (scope: ReceiptScope, scopeId: string, messageIds: number[]) =>
    call('recordReceipts', { scope, scopeId }, { body: { messageIds } }),

  // Channel tables
  /** Status 404 means a plain chat channel. */
  channelTable: (channelId: string) => call('channelTable', { channelId }),
  configureChannelTable: (channelId: string, config: ChannelTableConfig) =>
    call('configureChannelTable', { channelId }, { body: config }),
  saveTableRow: (
    channelId: string,
    schemaRevision: TableRevision,
    cells: Record<string, string>,
    row?: Pick<ChannelTableEntry, 'id' | 'revision'> | null,
  ) =>
    row
      ? call(
          'updateTableRow',
          { channelId, rowId: row.id },
          { body: { schemaRevision, revision: row.revision, cells } },
        )
      : call('addTableRow', { channelId }, { body: { schemaRevision, cells } }),
  deleteTableRow: (channelId: string, row: Pick<ChannelTableEntry, 'id' | 'revision'>) =>
    call('deleteTableRow', { channelId, rowId: row.id }, { query: { revision: row.revision ?? undefined } }),
  setTableRowReaction: (channelId: string, rowId: string, emoji: string, selected: boolean) =>
    call('setTableRowReaction', { channelId, rowId }, { body: { emoji, selected } }),

  // Uploads and services
  upload: (file: File, onProgress?: UploadProgress) => uploadFile(file, onProgress),
  unfurl: (url: string) => call('unfurl', {}, { query: { url } }),
  ice: () => call('ice', {}),
  youtubePlaylist: (list: string) => call('youtubePlaylist', {}, { query: { list } }),
};
