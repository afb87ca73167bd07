import { useEffect, useRef } from 'react';
import './keptNotices';
import { showOnPage } from './pageNotices';

interface Written {
  title: string;
  words: string;
  /** Asked as the form goes: whether others have taken away what it belongs to. */
  isLost: () => boolean | Promise<boolean>;
}

async function tell({ title, words, isLost }: Written): Promise<void> {
  if (words && (await isLost())) showOnPage({ title, body: `You were writing: “${words}”`, stays: true });
}

/** For a form that goes with its place: nothing leads back to what was written in it, so that is shown then. */
export function useLastWords(written: Written): void {
  const latest = useRef(written);
  latest.current = written;
  useEffect(() => () => void tell(latest.current), []);
}

interface WrittenInWindow extends Pick<Written, 'title' | 'words'> {
  /** Settles with what is being sent from there, which closes the window when it succeeds. */
  outcome?: Promise<void> | undefined;
}

/**
 * The same for a window, which also goes with the view that it stands over, as when others end a call beside whose chat
 * somebody writes. Returns the window's own way out: whoever takes that loses nothing.
 */
export function useLastWordsInWindow(onClose: () => void, { outcome, ...written }: WrittenInWindow) {
  const isClosed = useRef(false);
  useLastWords({
    ...written,
    async isLost() {
      await outcome;
      return !isClosed.current;
    },
  });
  return () => {
    isClosed.current = true;
    onClose();
  };
}
