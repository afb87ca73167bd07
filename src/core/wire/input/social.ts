/*
 * Checks what clients send about direct conversations, profiles and friends. Most direct calls
 * reuse the very tuples of messagesCalls, so both kinds of conversation accept the same arguments.
 * Those tuples are read while this module loads, so messages.ts must not import values from here,
 * or the cycle could leave them undefined at that moment. A theme song link is checked by asking
 * themeSongEmbedUrl for an embeddable address; an empty or null link skips that question.
 */
import * as v from 'valibot';
import { themeSongEmbedUrl } from '@/core/social/themeSong';
import type { SocialMethods } from '../social';
import { MAX_NOTE_LENGTH, NOTE_COLORS } from '../social';
import type { CallShapes } from './calls';
import { changes, id, oneOf, queryNumber, record, text, textOrNull, uploadUrlOrNull, whole } from './fields';
import { messageId, messagesCalls, place } from './messages';

/** Channels and direct conversations have the same methods under two names. */
export const socialCalls: CallShapes<SocialMethods> = {
  SendDirectMessage: messagesCalls.SendMessage,
  ForwardToDirect: messagesCalls.ForwardToChannel,
  EditDirectMessage: messagesCalls.EditMessage,
  DeleteDirectMessage: messagesCalls.DeleteMessage,
  AddDirectReaction: messagesCalls.AddReaction,
  RemoveDirectReaction: messagesCalls.RemoveReaction,
  PinDirectMessage: messagesCalls.PinMessage,
  DirectTyping: messagesCalls.Typing,
  BuzzDirect: [place],
  CreateDirectPoll: messagesCalls.CreatePoll,
  VoteDirectPoll: messagesCalls.VotePoll,
  AddDirectPollOption: messagesCalls.AddPollOption,
  EndDirectPoll: messagesCalls.EndPoll,
};

/** What people put on their own profiles, beyond the account itself. */
export const profileExtras = changes({
  bannerPreset: textOrNull('Banner', 40),
  themeSongUrl: v.pipe(
    textOrNull('Theme song link', 500),
    v.check(
      (link) => !link || themeSongEmbedUrl(link) !== null,
      'Use an https Spotify track/album/playlist or YouTube video link.',
    ),
  ),
  themeSongTitle: textOrNull('Theme song title', 80),
  nowType: v.nullable(oneOf('Type', ['reading', 'playing', 'watching', 'listening'])),
  nowText: textOrNull('Text', 80),
  mood: textOrNull('Mood', 40),
});

/**
 * Marking as unread demands an id of at least 1, so 0 is refused there, while marking as read uses
 * the shared messageId. The bodies for a kick and a role name no person.
 */
export const socialBodies = {
  saveProfileExtras: profileExtras,
  addProfileNote: record({
    text: text('The note', { min: 1, max: MAX_NOTE_LENGTH }),
    color: oneOf('Colour', NOTE_COLORS),
  }),
  kick: record({ serverId: id('Server') }),
  setRole: record({ role: text('Role', { max: 64 }) }),
  sendFriendRequest: record({ userName: text('Username', { min: 1, max: 64 }) }),
  openDm: record({ userId: id('Person') }),
  setDmBackground: record({ url: uploadUrlOrNull('Background') }),
  markDirectRead: record({ messageId }),
  markDirectUnread: record({ messageId: whole('Message id', 1) }),
};

export const socialQueries = {
  dmHistory: record({ before: queryNumber('before') }),
};
