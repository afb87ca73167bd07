import { useRef, useState } from 'react';
import { useSocialStore } from '@/core/social/socialStore';

const MAX_PAGES_BACK = 20;

/** Brings older messages, one page at a time. */
export function useOlderPages(conversationId: string) {
  const [state, setState] = useState<'ready' | 'loading' | 'error'>('ready');
  const running = useRef(false);

  /** Gives the number of messages added; a failure is shown, and counts as none. */
  async function loadOlder(): Promise<number> {
    if (running.current) return 0;
    running.current = true;
    setState('loading');
    try {
      const added = await useSocialStore.getState().loadOlderDm(conversationId);
      setState('ready');
      return added;
    } catch {
      setState('error');
      return 0;
    } finally {
      running.current = false;
    }
  }

  /** Loads back to a message; false when it is too far away, or gone. */
  async function loadBackTo(messageId: number): Promise<boolean> {
    const isThere = () =>
      useSocialStore.getState().dmMessages[conversationId]?.some(({ id }) => id === messageId) ?? false;
    for (let page = 0; page < MAX_PAGES_BACK && !isThere(); page++) {
      if ((await loadOlder()) === 0) break;
    }
    return isThere();
  }

  return { state, loadOlder, loadBackTo };
}
