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

/** For what lies under such windows and is costly to draw. */
export const usePageCovered = (): boolean => useSyncExternalStore(onPageCovered, isPageCovered);
