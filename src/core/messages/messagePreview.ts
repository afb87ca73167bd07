/*
 * Boils a message down to one short text. An invitation comes before whatever else the message
 * holds; otherwise the first non-empty one of content, poll question, embed title, attachment name
 * and call outcome wins, down to an empty string.
 */
import { DEN_INVITE_MIME, type MessageRecord, VOICE_INVITE_MIME } from '@/core/wire/messages';
import { callOutcome } from './callLines';

const PREVIEW_LENGTH = 200;
const CALLS = { answered: 'Call', declined: 'Declined call', missed: 'Missed call' };

type Previewed = Pick<MessageRecord, 'content' | 'poll' | 'embed' | 'attachmentName' | 'attachmentType'> &
  Parameters<typeof callOutcome>[0];

/** A message in one line of text. */
export function messagePreview(message: Previewed): string {
  const { content, poll, embed, attachmentName, attachmentType } = message;
  if (attachmentType === VOICE_INVITE_MIME || attachmentType === DEN_INVITE_MIME)
    return `Invitation to ${attachmentName}`;
  const outcome = callOutcome(message);
  const text =
    content || poll?.question || embed?.title || attachmentName || (outcome && CALLS[outcome]) || '';
  // The ellipsis counts towards the limit: 201 characters become 199 and the sign.
  return text.length > PREVIEW_LENGTH ? `${text.slice(0, PREVIEW_LENGTH - 1)}…` : text;
}
