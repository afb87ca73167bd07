/*
 * Passes reading, scheduling and receipts on to `call`, while files go through `uploadFile`, which
 * can report progress and be aborted. Ids that name a thing become path values, filters become the
 * query and the rest the body. `history` turns null and 0 alike into undefined, so that no page
 * mark is sent and the newest page comes back; 41 becomes `before=41`.
 */
import type { ScheduleTarget } from '@/core/wire/messages';
import type { IsoTime } from '@/core/wire/values';
import { call } from './request';
import { type UploadProgress, uploadFile } from './upload';

type ReceiptScope = 'channel' | 'direct';

/** Channel messages, uploads and the small services around them. */
export const messagesApi = {
  savedMessages: () => call('savedMessages', {}),
  saveMessage: (messageId: number) => call('saveMessage', { messageId }),
  unsaveMessage: (messageId: number) => call('unsaveMessage', { messageId }),
  reminders: () => call('reminders', {}),
  addReminder: (messageId: number, minutes: number) =>
    call('addReminder', {}, { body: { messageId, minutes } }),
  deleteReminder: (reminderId: string) => call('deleteReminder', { reminderId }),
  // The target is itself the query here, whereas `schedule` spreads its fields into the body.
  scheduled: (target: ScheduleTarget) => call('scheduled', {}, { query: target }),
  // Text and time come after the spread, so they would win over fields of the same name in the
  // target.
  schedule: (target: ScheduleTarget, content: string, sendAt: IsoTime) =>
    call('schedule', {}, { body: { ...target, content, sendAt } }),
  editScheduled: (scheduledId: string, content: string) =>
    call('editScheduled', { scheduledId }, { body: { content } }),
  unschedule: (scheduledId: string) => call('unschedule', { scheduledId }),
  /** The newest page, or the page before a message. */
  history: (channelId: string, before?: number | null) =>
    call('history', { channelId }, { query: { before: before || undefined } }),
  channelPins: (channelId: string) => call('channelPins', { channelId }),
  thread: (channelId: string, messageId: number) => call('thread', { channelId, messageId }),
  markChannelRead: (channelId: string, messageId: number) =>
    call('markChannelRead', { channelId }, { body: { messageId } }),
  // Takes many messages of one channel or direct conversation at once; scope and its id form the
  // path, the message ids the body.
  getReceipts: (scope: ReceiptScope, scopeId: string, messageIds: number[]) =>
    call('getReceipts', { scope, scopeId }, { body: { messageIds } }),
  recordReceipts: (scope: ReceiptScope, scopeId: string, messageIds: number[]) =>
    call('recordReceipts', { scope, scopeId }, { body: { messageIds } }),
  // The undefined only holds the third place, so that the signal arrives as the fourth argument.
  upload: (file: File, onProgress?: UploadProgress, signal?: AbortSignal) =>
    uploadFile(file, onProgress, undefined, signal),
  unfurl: (url: string) => call('unfurl', {}, { query: { url } }),
  youtubePlaylist: (list: string) => call('youtubePlaylist', {}, { query: { list } }),
};
