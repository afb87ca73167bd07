import { type RefObject, useLayoutEffect, useState } from 'react';
import type { MessageListHandle } from './list/MessageList';

interface FirstPositionOptions {
  list: RefObject<MessageListHandle | null>;
  /** All that is loaded. */
  messages: readonly { id: number }[];
  /** The newest page is in. */
  ready: boolean;
  /** How many messages were unread when the person came. */
  unread: () => number;
}

/**
 * Opens a chat where the person left off, once it is known what has been written since; else at its end.
 * Gives the id of the first new message.
 */
export function useFirstPosition({ list, messages, ready, unread }: FirstPositionOptions): number | null {
  const [first, setFirst] = useState<{ newId: number | null } | null>(null);

  useLayoutEffect(() => {
    if (first || !ready || messages.length === 0) return;
    const count = unread();
    const newId = (count > 0 && messages[messages.length - count]?.id) || null;
    // When all that is loaded is new, the first new message is further back than anyone would want to start.
    const isKnown = newId !== null && newId !== messages[0]?.id;
    setFirst({ newId: isKnown ? newId : null });
    if (isKnown) list.current?.show(newId, 'top');
  }, [first, ready, messages, unread, list]);

  return first?.newId ?? null;
}
