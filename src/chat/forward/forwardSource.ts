import { messageWords } from '@/core/messages/messageWords';
import type { MessageRecord } from '@/core/wire/messages';
import type { ForwardSource } from './ShareForwardDialog';

/** What goes along when a message is forwarded. */
export function forwardSource(message: MessageRecord, authorName: string): ForwardSource {
  const { attachmentUrl: url, attachmentName, attachmentType, attachmentSize } = message;
  const type = attachmentType ?? '';
  return {
    content: messageWords(message),
    attachment: url ? { url, name: attachmentName ?? 'attachment', type, size: attachmentSize ?? 0 } : null,
    authorName,
    messageId: message.id,
    isImage: type.startsWith('image/'),
  };
}
