/*
 * Gives the tabs for the deals among the messages. The last result stays in a ref, so messages
 * added at the end are counted onto it instead of counting all again.
 */
import { useRef } from 'react';
import type { MessageRecord } from '@/core/wire/messages';
import { countDeals, type DealCounts, dealTabs } from './dealKinds';
import { addedAtEnd } from './list/addedAtEnd';

interface Counted {
  messages: readonly MessageRecord[];
  counts: DealCounts;
  tabs: ReturnType<typeof dealTabs>;
}

const NOTHING: Counted = { messages: [], counts: new Map(), tabs: [] };

/** The kinds of deals in a channel. */
export function useDealTabs(messages: readonly MessageRecord[]) {
  const last = useRef(NOTHING);
  // Compares by identity: a list changed in place would keep its old tabs.
  if (messages !== last.current.messages) {
    const { messages: before, counts, tabs } = last.current;
    const added = before.length > 0 && addedAtEnd(before, messages);
    const newCounts = added ? countDeals(added, counts) : countDeals(messages);
    last.current = {
      messages,
      counts: newCounts,
      tabs: newCounts === counts ? tabs : dealTabs(newCounts),
    };
  }
  return last.current.tabs;
}
