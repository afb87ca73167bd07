/*
 * Turns a message record into the plain data a forward dialog takes: its words, its author's name,
 * its id, and its attachment, or null when there is no address.
 */
import { messageWords } from '@/core/messages/messageWords';
import type { MessageRecord } from '@/core/wire/messages';
import type { ForwardSource } from './ShareForwardDialog';

/** What goes along when a message is forwarded. */
export function forwardSource(message: MessageRecord, authorName: string): ForwardSource {
  const { attachmentUrl: url, attachmentName: name, attachmentSize: size, attachmentAlt: alt } = message;
  // Without a type this is an empty string, so startsWith can still be called and isImage comes
  // out false.
  const type = message.attachmentType ?? '';
  return {
    content: messageWords(message),
    attachment: url
      ? {
          url,
          name: name ?? 'attachment',
          type,
          size: size ?? 0,
          ...(alt && { alt }),
          spoiler: message.attachmentSpoiler,
        }
      : null,
    authorName,
    messageId: message.id,
    isImage: type.startsWith('image/'),
  };
}
