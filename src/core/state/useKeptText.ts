import { useCallback } from 'react';
import { create } from 'zustand';
import { keepTexts, keptText, store } from './keptTexts';

/** By place. */
const useTexts = create<Record<string, string>>()(() => ({}));
keepTexts(() => Object.entries(useTexts.getState()));

type Write = (text: string | ((now: string) => string)) => void;

/**
 * Like `useState` for a field that people write in: the words outlive the card or panel around it, which may close at
 * any press beside it.
 *
 * @param place what it is for, such as "note u1"
 */
export function useKeptText(place: string): [text: string, write: Write] {
  const text = useTexts((texts) => texts[place] ?? keptText(place));
  const write = useCallback<Write>(
    (next) => {
      const now = useTexts.getState()[place] ?? keptText(place);
      const then = typeof next === 'string' ? next : next(now);
      useTexts.setState({ [place]: then });
      // Sent or dropped: a copy of this tab, or the page after a crash, would go on with it.
      if (now && !then) store();
    },
    [place],
  );
  return [text, write];
}
