/*
 * Holds the chosen kind of deal and derives from it both the messages to show and the bar with the
 * choice. The caller renders `shown` and `bar`, and can drop the choice through `showAll`.
 */
import { useMemo, useState } from 'react';
import type { ChatMessage } from '@/core/wire/messages';
import type { ConversationFilter } from './conversation/Conversation';
import { DealTabs } from './messages/DealTabs';
import { type DealFilter, passesFilter } from './messages/dealKinds';
import { useDealTabs } from './messages/useDealTabs';
import styles from './useDealFilter.module.css';

/**
 * One shared array, because a fresh `[]` as default would defeat the `useMemo` below on each
 * render.
 */
const NO_MESSAGES: ChatMessage[] = [];

/** Lets the reader of a deals channel choose the kind of posts to see. Other channels show no choice. */
export function useDealFilter(messages = NO_MESSAGES): ConversationFilter<ChatMessage> {
  const [filter, setFilter] = useState<DealFilter>('all');
  const tabs = useDealTabs(messages);
  // With 'all' the caller's own array is passed on, not a copy.
  const shown = useMemo(
    () => (filter === 'all' ? messages : messages.filter((message) => passesFilter(message, filter))),
    [messages, filter],
  );
  return {
    shown,
    showAll: () => setFilter('all'),
    bar: (
      <>
        {tabs.length > 0 && <DealTabs tabs={tabs} filter={filter} onChange={setFilter} />}
        {filter !== 'all' && shown.length === 0 && (
          <p className={styles.none}>No deals in this category right now.</p>
        )}
      </>
    ),
  };
}
