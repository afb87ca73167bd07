/*
 * Decides which entries a message's menu offers, and in what order. Both exported functions write
 * down pairs of an action and whether it applies, and `offered` keeps the names of those that do,
 * so the order of the pairs is the order of the menu.
 */
import type { MessageRecord } from '@/core/wire/messages';
import { canForward } from './canForward';

export type MessageAction =
  | 'react'
  | 'reply'
  | 'forward'
  | 'openThread'
  | 'save'
  | 'remind'
  | 'copyText'
  | 'copyId'
  | 'copyImage'
  | 'saveImage'
  | 'edit'
  | 'pin'
  | 'markUnread'
  | 'delete';

type Offer = [MessageAction, boolean];

const offered = (offers: Offer[]) => offers.filter(([, isOffered]) => isOffered).map(([action]) => action);

/** The entries of a direct message's menu, in their order. */
export function messageActions(
  message: Pick<MessageRecord, 'content' | 'attachmentType'>,
  isOwn: boolean,
): MessageAction[] {
  const hasText = !!message.content;
  // Without an attachment the chain gives undefined, which `!!` turns into the boolean that an
  // `Offer` needs.
  const isImage = !!message.attachmentType?.startsWith('image/');
  return offered([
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
  ]);
}

/** The same of a message in a channel, where not everybody may do everything. */
export function channelMessageActions(
  message: Pick<MessageRecord, 'poll' | 'attachmentType'>,
  isOwn: boolean,
  may: { openThread: boolean; remind: boolean; pin: boolean },
): MessageAction[] {
  // `save` and `remind` hang on the same permission, and a poll cannot be edited even by its
  // author.
  return offered([
    ['reply', true],
    ['forward', canForward(message)],
    ['openThread', may.openThread],
    ['save', may.remind],
    ['remind', may.remind],
    ['copyText', true],
    ['pin', may.pin],
    ['edit', isOwn && !message.poll],
    ['delete', isOwn],
  ]);
}
