import { useDeferredValue } from 'react';
import type { Suggestion } from '@/core/wire/suggestions';

/** Enough to fill the height of a window. */
const FIRST_CARDS = 14;

/** What a long list shows at first; the rest follows as soon as there is time, and from then on every change at once. */
export function useFirstIdeas(ideas: Suggestion[]): Suggestion[] {
  const isSettled = useDeferredValue(true, false);
  return isSettled ? ideas : ideas.slice(0, FIRST_CARDS);
}
