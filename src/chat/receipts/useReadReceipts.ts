import type { RefObject } from 'react';
import type { ReadReceipt } from '@/core/wire/records';

export type ReceiptScope = 'channel' | 'direct' | 'room';

const NONE: ReadonlyMap<number, ReadReceipt[]> = new Map();

/** Who has read my messages, by message id; and tells the server which of the others' are on screen. */
export function useReadReceipts(
  _scope: ReceiptScope,
  _scopeId: string,
  _currentUserId: string,
  _messages: readonly { id: number; authorId: string }[],
  _list: RefObject<HTMLElement | null>,
): ReadonlyMap<number, ReadReceipt[]> {
  return NONE;
}
