import { useRef, useState } from 'react';
import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';
import { showOnPage } from '@/core/notifications/pageNotices';
import { useIsOpen } from './useIsOpen';

/** Words for what went wrong: a text for errors that bring none of their own, or the whole choice. */
type Failure = string | ((error: unknown) => string);

/**
 * On a slow line, people close the card or menu that they pressed something in, and go on elsewhere. What would then
 * lead them away, or begin a call, is for those whom `isOpen` still finds there.
 */
type Task = (isOpen: () => boolean) => unknown;

export interface Action {
  busy: boolean;
  /** Why the last one failed, worded for people. */
  error: string | null;
  /** Tries the one that failed again, while `error` says why; for the `onRetry` of an `ErrorNote`. */
  retry: (() => void) | undefined;
  /**
   * Runs a task unless another is running. Tells whether it was done. With `elsewhere`, a failure is said under that
   * title on the page when what would say it here is closed: for what somebody has made, and would believe saved.
   */
  run(task: Task, failure: Failure, elsewhere?: string): Promise<boolean>;
  /** Says what is wrong before anything is asked of the server, or takes back what was said. */
  setError(error: string | null): void;
}

/** By place. */
const useRunning = create<Record<string, boolean>>()(() => ({}));

/**
 * What a button does while people wait: one task at a time, whose failure is said where it happened.
 *
 * @param place what it is for, where a text outlives its card, as with `useKeptText`. Opened again, the card would
 * otherwise offer to send what is still on its way.
 */
export function useAction(place = ''): Action {
  const isRunning = useRunning((running) => !!running[place]);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const last = useRef({ running: false, again: () => {}, failure: '' });
  const isOpen = useIsOpen();

  async function run(task: Task, failure: Failure, elsewhere?: string): Promise<boolean> {
    // Not the state: two quick presses come before it is drawn anew.
    if (last.current.running || useRunning.getState()[place]) return false;
    last.current = { running: true, again: () => void run(task, failure, elsewhere), failure: '' };
    if (place) useRunning.setState({ [place]: true });
    setBusy(true);
    setError(null);
    try {
      await task(isOpen);
      return true;
    } catch (reason) {
      const text = typeof failure === 'string' ? failureText(reason, failure) : failure(reason);
      last.current.failure = text;
      setError(text);
      if (elsewhere && !isOpen()) showOnPage({ title: elsewhere, body: text });
      return false;
    } finally {
      last.current.running = false;
      if (place) useRunning.setState({ [place]: false });
      setBusy(false);
    }
  }

  const { failure, again } = last.current;
  return { busy: busy || isRunning, error, setError, run, retry: error === failure ? again : undefined };
}
