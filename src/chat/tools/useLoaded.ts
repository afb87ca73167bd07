/*
 * Runs a promise-returning function in an effect and reports its progress as one of three states.
 * Callers must pass a stable `load`: one created on each render would restart the request after
 * each state change.
 */
import { useEffect, useState } from 'react';
import { failureText } from '@/core/api/failureText';

export type Loaded<T> =
  { state: 'loading' } | { state: 'ready'; value: T } | { state: 'failed'; error: string; retry: () => void };

/** Loads whenever `load` is another function, and again on request. */
export function useLoaded<T>(load: () => Promise<T>): Loaded<T> {
  const [attempt, setAttempt] = useState(0);
  const [loaded, setLoaded] = useState<Loaded<T>>({ state: 'loading' });

  // Another attempt is a reason of its own.
  useEffect(() => {
    // Set by the cleanup, so a late answer from a superseded load cannot overwrite the newer one.
    let gone = false;
    setLoaded({ state: 'loading' });
    load().then(
      (value) => gone || setLoaded({ state: 'ready', value }),
      (error) => {
        if (gone) return;
        const retry = () => setAttempt((count) => count + 1);
        setLoaded({ state: 'failed', error: failureText(error, 'This could not be loaded.'), retry });
      },
    );
    return () => {
      gone = true;
    };
  }, [load, attempt]);

  return loaded;
}
