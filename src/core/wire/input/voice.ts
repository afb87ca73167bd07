/*
 * Checks what clients send for voice channels and direct calls. Both use the same signalling, talk
 * flags and streams, the one addressed by channel and the other by conversation. A signal is
 * parsed by the schema for its part, then tested to hold exactly one part, and only then typed as
 * SignalPayload.
 */
import * as v from 'valibot';
import type { VoiceMethods } from '../voice';
import type { CallShapes } from './calls';
import { flag, id, oneOf, record, text, textOrNull, whole } from './fields';

/**
 * Counted in characters, and far above the other limits because a session description lists every
 * codec and stream.
 */
const MAX_SDP_LENGTH = 500_000;

/**
 * The text stays untrimmed because SDP lines end in a line break, and the last one belongs to the
 * description. It may be missing, as a rollback has none.
 */
const description = v.object(
  {
    type: oneOf('Type', ['offer', 'answer', 'pranswer', 'rollback']),
    sdp: v.optional(text('Description', { max: MAX_SDP_LENGTH, trim: false })),
  },
  'The description is not usable.',
);
/**
 * Fields that a browser leaves out are filled in, so the receiver gets the same four fields each
 * time.
 */
const candidate = v.object(
  {
    candidate: v.optional(text('Candidate', { max: 2000, trim: false }), ''),
    sdpMid: v.optional(textOrNull('Media id', 100), null),
    sdpMLineIndex: v.optional(v.nullable(whole('Media index', 0, 1000)), null),
    usernameFragment: v.optional(textOrNull('Fragment', 300), null),
  },
  'The candidate is not usable.',
);

/**
 * What one peer relays to another through the hub: exactly one of a session description, an ICE candidate,
 * and the request to throw the connection away and build a new one.
 */
export type SignalPayload =
  | { description: v.InferInput<typeof description> }
  | { candidate: v.InferInput<typeof candidate> }
  | { reset: true };

/**
 * v.object drops unknown keys before the count, so { reset: true, other: 1 } passes as a plain
 * reset, while { reset: true, candidate: {} } holds two and is refused. None of the three may be
 * given a default here: it would appear in each signal and spoil the count.
 */
const signal = v.pipe(
  v.object(
    {
      description: v.optional(description),
      candidate: v.optional(candidate),
      reset: v.optional(v.literal(true, 'A reset can only be true.')),
    },
    'The signal is not usable.',
  ),
  v.check((given) => Object.keys(given).length === 1, 'A signal carries exactly one thing.'),
  v.transform((given) => given as SignalPayload),
);

const channel = id('Channel');
const conversation = id('Conversation');
const connection = id('Connection');
const stream = (label: string) => textOrNull(label, 200);
/**
 * `as const` keeps this a tuple, so spreading it retains the number and order of arguments. The
 * order is part of the protocol for both VoiceState and CallState.
 */
const talkFlags = [flag('Muted'), flag('Deafened'), flag('Speaking')] as const;
const streams = [stream('Camera'), stream('Screen')] as const;

export const musicAction = oneOf('Action', ['resume', 'pause', 'skip', 'stop', 'leave']);

/**
 * Signal and CallSignal go to a single connection, not to a channel or conversation. Required
 * makes a forgotten method a type error.
 */
export const voiceCalls: Required<CallShapes<VoiceMethods>> = {
  JoinVoice: [channel],
  ResumeVoice: [channel, connection],
  LeaveVoice: [channel],
  Signal: [connection, signal],
  VoiceState: [channel, ...talkFlags],
  VideoKinds: [channel, ...streams],
  ScreenShare: [channel, flag('Sharing')],
  WatchScreen: [channel, id('Person'), flag('Watching')],
  PlaySound: [channel, id('Sound')],
  InviteToVoice: [channel, id('Person')],

  RequestMusicState: [channel],
  MusicControl: [channel, musicAction],

  StartCall: [conversation, flag('Video')],
  AcceptCall: [conversation],
  DeclineCall: [conversation],
  CancelCall: [conversation],
  JoinCall: [conversation],
  ResumeCall: [conversation, connection],
  LeaveCall: [conversation],
  CallSignal: [connection, signal],
  CallState: [conversation, ...talkFlags],
  CallVideoKinds: [conversation, ...streams],
  GetActiveCall: [],
};

export const voiceBodies = {
  createSound: record({
    name: text('Name', { min: 1, max: 64 }),
    emoji: text('Emoji', { min: 1, max: 64 }),
    url: text('Address', { min: 1, max: 500 }),
  }),
};
