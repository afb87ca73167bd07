/*
 * Flattens message content to a single line of bounded length, with a stock phrase when no text
 * remains.
 */
import { plainWords } from '../messages/marks';

const PREVIEW_MAX_LENGTH = 140;

/** What a notification says of a message. */
export function previewText(content: string | null | undefined, hasAttachment: boolean): string {
  const text = plainWords(content ?? '')
    .replace(/\s+/g, ' ')
    .trim();
  if (!text) return hasAttachment ? '📎 Sent an attachment' : 'New message';
  // The ellipsis counts too: 141 characters become 139 and the mark.
  return text.length > PREVIEW_MAX_LENGTH ? `${text.slice(0, PREVIEW_MAX_LENGTH - 1)}…` : text;
}
