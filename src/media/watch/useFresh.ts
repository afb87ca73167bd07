import { useCallback, useEffect, useRef, useState } from 'react';
import { onWatchChange } from './onWatchChange';
import { watchErrorText } from './watchApi';

export interface Fresh<T> {
  value: T;
  /** Until the first answer or failure. */
  loading: boolean;
  /** Why the last attempt failed; empty when it did not. What is shown stays. */
  error: string;
  /** Done when the newest answer is there, also one that was asked for later. */
  reload: () => Promise<void>;
  /** Puts in what the server has just answered to a change. Earlier questions no longer count. */
  put: (value: T) => void;
}

/** What `ask` gives, asked for again whenever something of the Watch area changes. */
export function useFresh<T>(ask: () => Promise<T>, empty: T, enabled = true): Fresh<T> {
  const [state, setState] = useState({ value: empty, loading: true, error: '' });
  const newest = useRef<Promise<void>>(undefined);

  const reload = useCallback(async () => {
    if (!enabled) return;
    const isNewest = () => newest.current === attempt;
    const attempt: Promise<void> = ask().then(
      (value) => {
        if (isNewest()) setState({ value, loading: false, error: '' });
      },
      (error) => {
        if (isNewest()) setState((last) => ({ ...last, loading: false, error: watchErrorText(error) }));
      },
    );
    newest.current = attempt;
    for (let seen = attempt; ; seen = newest.current) {
      await seen;
      if (!newest.current || newest.current === seen) return;
    }
  }, [ask, enabled]);

  const put = useCallback((value: T) => {
    newest.current = undefined;
    setState({ value, loading: false, error: '' });
  }, []);

  useEffect(() => {
    if (!enabled) return;
    void reload();
    const stop = onWatchChange(() => void reload());
    return () => {
      stop();
      // Answers still on their way are dropped.
      newest.current = undefined;
    };
  }, [reload, enabled]);

  return { ...state, loading: enabled && state.loading, reload, put };
}
