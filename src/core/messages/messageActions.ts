import type { MessageRecord } from '@/core/wire/messages';
import { canForward } from './canForward';

export type MessageAction =
  | 'react'
  | 'reply'
  | 'forward'
  | 'copyText'
  | 'copyId'
  | 'copyImage'
  | 'saveImage'
  | 'edit'
  | 'pin'
  | 'markUnread'
  | 'delete';

/** The entries of a message's menu, in their order. */
export function messageActions(
  message: Pick<MessageRecord, 'content' | 'attachmentType'>,
  isOwn: boolean,
): MessageAction[] {
  const hasText = !!message.content;
  const isImage = !!message.attachmentType?.startsWith('image/');
  const offered: [MessageAction, boolean][] = [
    ['react', true],
    ['reply', true],
    ['forward', canForward(message)],
    ['copyText', hasText],
    ['copyId', true],
    ['copyImage', isImage],
    ['saveImage', isImage],
    ['edit', isOwn && hasText],
    ['pin', true],
    ['markUnread', !isOwn],
    ['delete', isOwn],
  ];
  return offered.filter(([, isOffered]) => isOffered).map(([action]) => action);
}
