import type { MessageRecord } from '@/core/wire/messages';

/** Buzzes and invitations mean something only in the conversation they were written to. */
export const canForward = ({ attachmentType }: Pick<MessageRecord, 'attachmentType'>): boolean =>
  !attachmentType?.startsWith('application/velmora.');
