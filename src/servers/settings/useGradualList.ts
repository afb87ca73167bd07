import { useDeferredValue } from 'react';

/** Enough to fill a window. */
const FIRST_ROWS = 40;

/** A long list of which the first rows show at once, and the others as soon as there is time for them. */
export function useGradualList<T>(list: T[]): T[] {
  return useDeferredValue(list, list.slice(0, FIRST_ROWS));
}
