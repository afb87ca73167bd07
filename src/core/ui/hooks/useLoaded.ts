import { useCallback, useEffect, useState } from 'react';
import { failureText } from '@/core/api/failureText';

type Progress<T> = { state: 'loading' } | { state: 'ready'; value: T } | { state: 'failed'; error: string };

export type Loaded<T> = Progress<T> & {
  /** What is shown already stays until the new answer is there. */
  reload: () => void;
};

const LOADING = { state: 'loading' } as const;

/**
 * What `load` gives. Another function is another question: the answer to the one before no longer counts. The failure
 * is what people read when the server has no words of its own.
 */
export function useLoaded<T>(load: () => Promise<T>, failure = 'This could not be loaded.'): Loaded<T> {
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<{ load: typeof load; progress: Progress<T> }>();
  const progress = answer?.load === load ? answer.progress : LOADING;

  // Another attempt is a reason of its own.
  useEffect(() => {
    let gone = false;
    const settle = (next: Progress<T>) => gone || setAnswer({ load, progress: next });
    load().then(
      (value) => settle({ state: 'ready', value }),
      (error) => settle({ state: 'failed', error: failureText(error, failure) }),
    );
    return () => {
      gone = true;
    };
  }, [load, attempt, failure]);

  const reload = useCallback(() => {
    setAnswer((last) => (last?.progress.state === 'failed' ? undefined : last));
    setAttempt((count) => count + 1);
  }, []);

  return { ...progress, reload };
}
