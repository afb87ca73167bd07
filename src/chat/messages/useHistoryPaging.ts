import { useEffect, useRef, useState } from 'react';

export type HistoryPagingState = 'ready' | 'loading' | 'error';

interface HistoryPagingOptions {
  /** The oldest message is loaded. */
  complete: boolean;
  /** Something is loaded that older messages can join on to. */
  hasMessages: boolean;
  /** Gives the number of messages added. */
  loadOlder: () => Promise<number>;
}

/** Pages back through a history, one page at a time. */
export function useHistoryPaging({ complete, hasMessages, loadOlder }: HistoryPagingOptions) {
  const [state, setState] = useState<HistoryPagingState>('ready');
  const running = useRef<Promise<number> | null>(null);
  const gone = useRef(false);
  useEffect(() => {
    gone.current = false;
    return () => {
      gone.current = true;
    };
  }, []);

  async function loadOnce(): Promise<number> {
    setState('loading');
    try {
      const added = await loadOlder();
      // One that added nothing need not be the beginning: others may have deleted the message before which it looked.
      if (!gone.current) setState('ready');
      return added;
    } catch (error) {
      if (!gone.current) setState('error');
      throw error;
    } finally {
      running.current = null;
    }
  }

  /** Gives the number of messages added, 0 also when there was nothing to do. Rejects when loading fails. */
  async function loadPage(): Promise<number> {
    if (running.current) return running.current;
    if (complete || !hasMessages) return 0;
    running.current = loadOnce();
    return running.current;
  }

  return { state, loadPage };
}
