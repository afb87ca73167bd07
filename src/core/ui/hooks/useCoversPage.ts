import { useLayoutEffect, useSyncExternalStore } from 'react';

const listeners = new Set<() => void>();
/** A notification that is clicked may open the ideas over the settings. */
let windowCount = 0;

export const isPageCovered = () => document.body.dataset.covered !== undefined;

/** Hears of each window over the page that opens or closes. */
export function onPageCovered(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * For windows over the whole client. Their panels are glass: what lies under them would show through.
 * Told by an attribute: a `:has()` on the body would have every change in a chat restyle the whole page.
 */
export function useCoversPage(): void {
  useLayoutEffect(() => {
    windowCount++;
    document.body.dataset.covered = '';
    for (const tell of listeners) tell();
    return () => {
      if (--windowCount > 0) return;
      delete document.body.dataset.covered;
      for (const tell of listeners) tell();
    };
  }, []);
}

/** Where each of the other windows that fill the screen does so, as media queries. */
const filled: string[] = [];

/** Nobody can read what friends write on the page. */
export const isPageHidden = () => isPageCovered() || filled.some((query) => matchMedia(query).matches);

/** For windows that hide the page without being glass, on phones or, with `all`, on every screen. */
export function useHidesPage(query: string | false): void {
  useLayoutEffect(() => {
    if (!query) return;
    filled.push(query);
    for (const tell of listeners) tell();
    return () => {
      filled.splice(filled.indexOf(query), 1);
      for (const tell of listeners) tell();
    };
  }, [query]);
}

/** For what lies under glass windows and is costly to draw. */
export const usePageCovered = (): boolean => useSyncExternalStore(onPageCovered, isPageCovered);
