import { type RefObject, useMemo } from 'react';
import { BUZZ_TYPE, type MessageRecord, type ReadReceipt } from '@/core/wire/messages';
import { useReadReceipts } from './useReadReceipts';
import type { ReceiptScope } from './watchReceipts';

const NOBODY: readonly ReadReceipt[] = [];

/** Who has read my newest message. Also records which of the others' are on screen. */
export function useNewestReaders(
  scope: ReceiptScope,
  placeId: string,
  currentUserId: string,
  messages: readonly MessageRecord[],
  scroller: RefObject<HTMLElement | null>,
  seenEvenIfCovered?: boolean,
): { newestOwnId: number | undefined; readers: readonly ReadReceipt[] } {
  const newestOwnId = useMemo(
    () =>
      // Those without a row of their own have no place for readers.
      messages.findLast(
        ({ authorId, systemType, attachmentType }) =>
          authorId === currentUserId && !systemType && attachmentType !== BUZZ_TYPE,
      )?.id,
    [messages, currentUserId],
  );
  // Readers are shown for one message alone, so nobody need ask about thousands of others.
  const receipts = useReadReceipts(
    scope,
    placeId,
    currentUserId,
    messages,
    scroller,
    true,
    undefined,
    seenEvenIfCovered,
    newestOwnId ?? null,
  );
  return { newestOwnId, readers: (newestOwnId && receipts.get(newestOwnId)) || NOBODY };
}
