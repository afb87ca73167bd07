import { useEffect, useRef, useState } from 'react';
import { create } from 'zustand';
import { failureText } from '@/core/api/failureText';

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
  /** Tries the one that failed again; for the `onRetry` of an `ErrorNote`. */
  retry: () => void;
  /** Runs a task unless another is running. Tells whether it was done. */
  run(task: Task, failure: Failure): Promise<boolean>;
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
  const last = useRef({ running: false, again: () => {} });
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  async function run(task: Task, failure: Failure): Promise<boolean> {
    // Not the state: two quick presses come before it is drawn anew.
    if (last.current.running || useRunning.getState()[place]) return false;
    last.current = { running: true, again: () => void run(task, failure) };
    if (place) useRunning.setState({ [place]: true });
    setBusy(true);
    setError(null);
    try {
      await task(() => isOpen.current);
      return true;
    } catch (reason) {
      setError(typeof failure === 'string' ? failureText(reason, failure) : failure(reason));
      return false;
    } finally {
      last.current.running = false;
      if (place) useRunning.setState({ [place]: false });
      setBusy(false);
    }
  }

  return { busy: busy || isRunning, error, setError, run, retry: () => last.current.again() };
}
