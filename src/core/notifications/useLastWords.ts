import { useEffect, useRef } from 'react';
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
