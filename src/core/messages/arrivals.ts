import { useEffect } from 'react';
import { keepTexts, keptText } from '@/core/state/keptTexts';

interface Listed {
  id: string | number;
}

/** By place: the ids of what stood in a list before something was sent there that is still on its way. */
const underway = new Map<string, string>();
keepTexts(() => underway);
const arrivalAt = (place: string) => `arrival at ${place}`;

/** Adds words to a list so that `useArrivedWords` can tell after a reload whether they have arrived. */
export async function addTraced<Answer>(
  place: string,
  known: readonly Listed[] | undefined,
  add: () => Promise<Answer>,
): Promise<Answer> {
  underway.set(arrivalAt(place), known ? JSON.stringify(known.map(({ id }) => id)) : '');
  try {
    return await add();
  } finally {
    underway.set(arrivalAt(place), '');
  }
}

/**
 * Whoever reloads the page before the answer comes finds the words in their field again, and would send them twice:
 * they are taken out if the list has them as it is loaded.
 *
 * @param list undefined until it is loaded
 * @param isThis whether it says what stands in the field
 */
export function useArrivedWords<One extends Listed>(
  place: string,
  list: readonly One[] | undefined,
  isThis: (one: One) => boolean,
  takeOut: () => void,
): void {
  useEffect(() => {
    // Only what an earlier page has left: this one hears the answer itself.
    const left = underway.has(arrivalAt(place)) ? '' : keptText(arrivalAt(place));
    if (!left || !list) return;
    // Once: whatever is written there from now on, or brought back, is meant to stay, even if it says the same.
    underway.set(arrivalAt(place), '');
    const known: unknown[] = JSON.parse(left);
    if (list.some((one) => !known.includes(one.id) && isThis(one))) takeOut();
  });
}
