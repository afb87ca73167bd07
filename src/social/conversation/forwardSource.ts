/*
 * Reduces a direct message to what the forward dialog needs. Without an attachment address there
 * is no attachment, and missing details get plain defaults; a missing type counts as no image.
 */
import type { ForwardSource } from '@/chat/forward/ShareForwardDialog';
import type { DirectMessage } from '@/core/wire/records';

export function forwardSource(message: DirectMessage): ForwardSource {
  const { attachmentUrl: url, attachmentName, attachmentType, attachmentSize } = message;
  const type = attachmentType ?? '';
  return {
    content: message.content,
    attachment: url ? { url, name: attachmentName ?? 'attachment', type, size: attachmentSize ?? 0 } : null,
    authorName: message.authorDisplayName,
    isImage: type.startsWith('image/'),
  };
}
