/*
 * Checks what clients send about messages, polls, reminders and scheduled messages. Single values
 * are defined first, then combined into hub argument tuples, request bodies and queries. Other
 * input modules import some of these values, and the social one takes over whole tuples of
 * messagesCalls, so a limit changed here also changes for direct conversations.
 */
import * as v from 'valibot';
import type { MessagesMethods } from '../messages';
import { BUZZ_TYPE, DEN_INVITE_MIME, MAX_MESSAGE_LENGTH, VOICE_INVITE_MIME } from '../messages';
import type { CallShapes } from './calls';
import {
  flag,
  id,
  list,
  messageIds,
  optionalText,
  queryNumber,
  record,
  text,
  textOrNull,
  whole,
} from './fields';

/** Well above what the editors offer, because people may add options to an open poll. */
export const MAX_POLL_OPTIONS = 100;
/**
 * 10,080 minutes, which is one week.
 */
const MAX_POLL_MINUTES = 7 * 24 * 60;
/**
 * 527,040 minutes, so that a full leap year fits.
 */
const MAX_REMINDER_MINUTES = 366 * 24 * 60;

/**
 * Labelled neutrally because it stands for a channel in some calls and for a direct conversation
 * in others.
 */
export const place = id('Place');
export const messageId = whole('Message id');
/**
 * Sets no minimum, unlike scheduledText: SendMessage can carry an attachment beside the text,
 * while a scheduled message has no field for one.
 */
export const messageText = text('The message', { max: MAX_MESSAGE_LENGTH });
export const emoji = text('Emoji', { min: 1, max: 64 });

/** A path on this server, or a secure address elsewhere, which clients load only when asked. */
const FILE_ADDRESS = /^(\/(?![/\\])|https:\/\/)[^\s"'<>\\]+$/i;
const DEN_ADDRESS = /^den:[\w-]{1,100}$/;

/**
 * The record fills in its defaults before the checks run, so a missing type is judged as an
 * ordinary file. The address then depends on the type: `den:abc` passes for a Den invitation and
 * nowhere else, while other types need FILE_ADDRESS. That accepts `/uploads/a.png` but refuses
 * `//host/a.png` and `/\host`, which browsers would resolve to another host, as well as plain
 * http.
 */
export const attachment = v.pipe(
  record({
    url: text('Attachment address', { min: 1, max: 2000 }),
    name: text('Attachment name', { max: 255 }),
    type: v.nullish(text('Attachment type', { max: 127 }), ''),
    size: v.nullish(whole('Attachment size'), 0),
    alt: optionalText('Description', 1000),
    spoiler: v.optional(flag('Spoiler')),
  }),
  v.check(({ type }) => type !== VOICE_INVITE_MIME, 'Invitations to voice can’t be attached.'),
  v.check(({ type }) => type !== BUZZ_TYPE, 'A buzz can’t be attached.'),
  v.check(({ type, url }) => type !== DEN_INVITE_MIME || DEN_ADDRESS.test(url), 'That is no Den.'),
  v.check(
    ({ type, url }) => type === DEN_INVITE_MIME || FILE_ADDRESS.test(url),
    'Attachment address is not a usable address.',
  ),
);
const attachmentOrNull = v.nullish(attachment, null);

const poll = id('Poll');
const question = text('The question', { min: 1, max: 300 });
const optionText = text('The option', { min: 1, max: 150 });
const allowAdd = flag('Adding options');

/** An option as an editor sends it: a null id makes a new one. */
export const pollOptionEdit = record({ id: v.optional(textOrNull('Option', 100), null), text: optionText });

/**
 * Trailing arguments wrapped in nullish may be null or left out. Most then get a default, such as
 * null for a poll without a time limit; the last one of ForwardToChannel has no default and stays
 * as it came.
 */
export const messagesCalls: CallShapes<MessagesMethods> = {
  JoinChannel: [place],
  LeaveChannel: [place],
  SendMessage: [place, messageText, attachmentOrNull, v.nullish(whole('Reply'), null)],
  ForwardToChannel: [
    place,
    messageText,
    attachmentOrNull,
    v.nullish(text('Author', { max: 64 }), ''),
    v.nullish(messageId),
  ],
  EditMessage: [messageId, messageText],
  DeleteMessage: [place, messageId],
  AddReaction: [messageId, emoji],
  RemoveReaction: [messageId, emoji],
  PinMessage: [messageId, flag('Pinned')],
  Typing: [place],
  CreatePoll: [
    place,
    question,
    list('Options', MAX_POLL_OPTIONS, optionText),
    allowAdd,
    v.nullish(whole('Poll length', 1, MAX_POLL_MINUTES), null),
  ],
  VotePoll: [poll, id('Option')],
  AddPollOption: [poll, optionText],
  EditPoll: [poll, question, allowAdd, list('Options', MAX_POLL_OPTIONS, pollOptionEdit)],
  EndPoll: [poll],
};

const scheduledText = text('The message', { min: 1, max: MAX_MESSAGE_LENGTH });
/**
 * Spread into the `schedule` body and used whole for the `scheduled` query, so both name the
 * destination by the same fields.
 */
const target = { channelId: v.nullish(place), conversationId: v.nullish(place) };

/**
 * Shorthand properties such as messageId take their field name from the constant, so renaming the
 * constant would rename the field that clients have to send. sendAt is checked here as short text,
 * not as a date.
 */
export const messagesBodies = {
  addReminder: record({ messageId, minutes: whole('Minutes', 1, MAX_REMINDER_MINUTES) }),
  schedule: record({ ...target, content: scheduledText, sendAt: text('Time', { min: 1, max: 40 }) }),
  editScheduled: record({ content: scheduledText }),
  markChannelRead: record({ messageId }),
  getReceipts: record({ messageIds }),
  recordReceipts: record({ messageIds }),
};

export const messagesQueries = {
  scheduled: record(target),
  history: record({ before: queryNumber('before') }),
  unfurl: record({ url: text('Link', { min: 1, max: 2000 }) }),
  youtubePlaylist: record({
    list: v.pipe(v.string('That is no playlist.'), v.regex(/^[\w-]{10,64}$/, 'That is no playlist.')),
  }),
};
