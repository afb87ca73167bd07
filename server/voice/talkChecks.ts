/** Checks what people send into a voice channel or call. */
import type { PeerState, SignalPayload, VideoKinds } from '@/core/wire/voice';
import { flag, oneOf, optionalText, text, whole } from '../checks';
import { badRequest } from '../refusal';

/**
 * Turns unknown values from a device into the ids, flags, stream ids and signals that a talk works
 * with, or throws a refusal. Nothing is stored between calls. Flags, video kinds and signals are
 * built anew from named fields, so whatever else a sender adds is not relayed.
 */
const MAX_SDP_LENGTH = 500_000;

type Fields = Readonly<Record<string, unknown>>;

/**
 * The null test is needed because typeof null is also 'object'. Arrays pass, and the fields stay
 * unknown until each is checked.
 */
const fields = (value: unknown, label: string): Fields => {
  if (typeof value !== 'object' || value === null) throw badRequest(`${label} is not usable.`);
  return value as Fields;
};

export const idOf = (value: unknown): string => text(value, 'Id', { min: 1, max: 100 });

export const talkFlags = (
  muted: unknown,
  deafened: unknown,
  speaking: unknown,
): Pick<PeerState, 'muted' | 'deafened' | 'speaking'> => ({
  muted: flag(muted, 'Muted'),
  deafened: flag(deafened, 'Deafened'),
  speaking: flag(speaking, 'Speaking'),
});

export const videoKinds = (userId: string, camera: unknown, screen: unknown): VideoKinds => ({
  userId,
  cameraStreamId: optionalText(camera, 'Camera', 200),
  screenStreamId: optionalText(screen, 'Screen', 200),
});

/** What peers relay to each other: exactly one of the known kinds, without anything beside it. */
export function signalPayload(value: unknown): SignalPayload {
  const { description, candidate, reset } = fields(value, 'The signal');
  // Only undefined counts as absent. A null description is therefore counted here and refused by
  // fields() afterwards.
  const given = [description, candidate, reset].filter((one) => one !== undefined);
  if (given.length !== 1) throw badRequest('A signal carries exactly one thing.');
  if (description !== undefined) {
    const { type, sdp } = fields(description, 'The description');
    // The sdp key is left out when absent, as a rollback needs none. The text isn't trimmed,
    // because the line break that ends an SDP belongs to it.
    return {
      description: {
        type: oneOf(type, 'Type', ['offer', 'answer', 'pranswer', 'rollback']),
        ...(sdp === undefined ? {} : { sdp: text(sdp, 'Description', { max: MAX_SDP_LENGTH, trim: false }) }),
      },
    };
  }
  if (candidate !== undefined) {
    const { candidate: line, sdpMid, sdpMLineIndex, usernameFragment } = fields(candidate, 'The candidate');
    // A missing candidate line is checked as an empty one. The index is compared with null, so
    // that 0 stays a valid index.
    return {
      candidate: {
        candidate: text(line ?? '', 'Candidate', { max: 2000, trim: false }),
        sdpMid: optionalText(sdpMid, 'Media id', 100),
        sdpMLineIndex: sdpMLineIndex == null ? null : whole(sdpMLineIndex, 'Media index', 0, 1000),
        usernameFragment: optionalText(usernameFragment, 'Fragment', 300),
      },
    };
  }
  // Here reset is the one thing given, so false is refused instead of being relayed.
  if (!flag(reset, 'Reset')) throw badRequest('A reset can only be true.');
  return { reset: true };
}
