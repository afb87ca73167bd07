import { type RefObject, useEffect, useRef, useState } from 'react';
import type { ReadReceipt } from '@/core/wire/messages';
import { type ListedMessage, type ReceiptScope, type ReceiptSession, watchReceipts } from './watchReceipts';

type Receipts = ReadonlyMap<number, ReadReceipt[]>;
const NONE: Receipts = new Map();

/**
 * Who has read my messages, by message id; and tells the server which of the others' are on screen. Rows inside
 * the list carry their id in `data-mid`, those of a room in `data-room-message`.
 */
export function useReadReceipts(
  scope: ReceiptScope,
  scopeId: string,
  currentUserId: string,
  messages: readonly ListedMessage[],
  list: RefObject<HTMLElement | null>,
  enabled = true,
  session?: RefObject<ReceiptSession | null>,
  seenEvenIfCovered = false,
  /** The one message of mine whose readers are wanted, if any; by default those of all are. */
  askedId?: number | null,
): Receipts {
  const place = `${scope} ${scopeId} ${currentUserId}`;
  const [loaded, setLoaded] = useState({ place, receipts: NONE });
  const watcher = useRef<ReturnType<typeof watchReceipts>>(undefined);

  useEffect(() => {
    if (!enabled || !scopeId) return;
    let last = '';
    const current = watchReceipts({
      scope,
      scopeId,
      currentUserId,
      list: () => list.current,
      session: () => session?.current,
      seenEvenIfCovered,
      onReceipts: (receipts) => {
        // Most answers bring nothing new, and must not draw the whole chat again.
        const text = JSON.stringify(receipts);
        if (text === last) return;
        last = text;
        setLoaded({ place: `${scope} ${scopeId} ${currentUserId}`, receipts: byMessage(receipts) });
      },
    });
    watcher.current = current;
    return () => {
      current.stop();
      watcher.current = undefined;
    };
  }, [scope, scopeId, currentUserId, list, enabled, session, seenEvenIfCovered]);

  // After every drawing: a watcher that has just begun needs the list as well, and the same list costs it nothing.
  useEffect(() => watcher.current?.follow(messages, askedId));

  return loaded.place === place ? loaded.receipts : NONE;
}

function byMessage(receipts: ReadReceipt[]): Receipts {
  const map = new Map<number, ReadReceipt[]>();
  for (const receipt of receipts) {
    const readers = map.get(receipt.messageId);
    if (readers) readers.push(receipt);
    else map.set(receipt.messageId, [receipt]);
  }
  return map;
}
